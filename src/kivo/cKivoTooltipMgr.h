#pragma once
#include "cKivoContainer.h"
#include "cKivoLabel.h"

// Owns the layer above everything else on which the one tooltip of the moment lies.
class cKivoTooltipMgr {
public:
    static cKivoTooltipMgr& GetInstance();
    void Init(ui::Node& layer);
    ui::Ref<cKivoComponent> Tooltip() const { return mTooltip.Get(); }
    void SetTooltip(const ui::Ref<cKivoComponent>&);    // takes away the one before

    // How the factory makes a tooltip out of a text.
    std::function<ui::Ref<cKivoComponent>(const std::string& text)> CustomTooltipCreationFunction;
    cKivoNineSliceDef TooltipNineSliceImageDef;         // unless there is such a function
    cKivoLabelStyleDef TooltipLabelStyleDef;
    int TooltipFontSize = 20;
    double TooltipMaxWidth = 300;

private:
    cKivoTooltipMgr() = default;
    ui::Weak<cKivoContainer> mTooltipContainer;
    ui::Weak<cKivoComponent> mTooltip;
};
