#pragma once
#include "cKivoTouchGrid.h"
#include "frame/cmpPopup.h"

class rdrPlayerIcon;

// All portraits by which a player can go. The chosen one is saved at once, and every way out leads back to the profile.
class cmpPlayerIconSelectorPopup : public cmpPopup {
public:
    cmpPlayerIconSelectorPopup();
    std::string_view ClassName() const override { return "cmpPlayerIconSelectorPopup"; }

private:
    void IconSelected(rdrPlayerIcon& icon);
    void Close();

    const ui::Ref<cKivoImage> mBackground;
    const cKivoRows mIcons;
    ui::Ref<cKivoTouchGrid> mGrid;
};
