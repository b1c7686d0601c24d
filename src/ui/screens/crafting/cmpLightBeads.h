#pragma once
#include "cardface/cSwfCache.h"
#include "frame/cQuorvansKivoFactory.h"

// A row of lights at the foot of whatever has been chosen.
class cmpLightBeads : public cKivoContainer {
public:
    cmpLightBeads(double scaleX, double scaleY, std::uint32_t colour);
    std::string_view ClassName() const override { return "cmpLightBeads"; }
    void CleanUp() override;
    void SetLight(std::uint32_t colour);
private:
    ui::Ref<cKivoSwf> mClip;
};
