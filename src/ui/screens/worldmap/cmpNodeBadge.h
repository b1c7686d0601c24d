#pragma once
#include "cKivoContainer.h"
#include "cKivoImage.h"
#include "cKivoLabel.h"

// A sign on the corner of a map's node. What it has to say slides out from behind it while the pointer rests on the node.
class cmpNodeBadge : public cKivoContainer {
public:
    explicit cmpNodeBadge(ui::Ref<cKivoImage> icon);
    std::string_view ClassName() const override { return "cmpNodeBadge"; }
    void SetText(const std::string& text) { mText->SetText(text); }
    void ShowText(bool show);

private:
    ui::Ref<cKivoLabel> mText;
};
