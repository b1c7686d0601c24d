#pragma once
#include "frame/cmpPopup.h"

// How a battle is played, on two pages, one after the other.
class cmpHelpPopup : public cmpPopup {
public:
    explicit cmpHelpPopup(int page = 0);
    std::string_view ClassName() const override { return "cmpHelpPopup"; }

private:
    const int mPage;
};
