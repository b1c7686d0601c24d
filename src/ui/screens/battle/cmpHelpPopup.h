#pragma once
#include "frame/cmpPopup.h"

// How a battle is played, on two pages, one after the other.
class cmpHelpPopup : public cmpPopup {
public:
    explicit cmpHelpPopup(int page = 0);
    std::string_view ClassName() const override { return "cmpHelpPopup"; }

private:
    void ClickedCB();

    const int mPage;
    ui::Ref<cKivoImage> mImage;
    double mMiddle = 0;                                 // where it stands
};
