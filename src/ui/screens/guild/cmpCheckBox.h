#pragma once
#include "cKivoImage.h"

// A label and the box to its right that can be ticked.
class cmpCheckBox : public cKivoComponent {
public:
    static constexpr double WIDTH = 139, HEIGHT = 26;
    cmpCheckBox(const std::string& label, bool isChecked, std::function<void(cmpCheckBox&)> changedCB);
    std::string_view ClassName() const override { return "cmpCheckBox"; }
    double Width() const override { return Scale(WIDTH); }
    double Height() const override { return Scale(HEIGHT); }
    bool IsChecked() const { return mCheck->visible; }
    void NameBox(const std::string& boxName) { mBox->name = boxName; }

private:
    ui::Ref<cKivoComponent> mBox;
    ui::Ref<cKivoImage> mCheck;
};
