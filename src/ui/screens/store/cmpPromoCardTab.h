#pragma once
#include "cmpStorePage.h"

// Cards that players earn, and may buy from then on.
class cmpPromoCardTab : public cmpStorePage {
public:
    cmpPromoCardTab();
    std::string_view ClassName() const override { return "cmpPromoCardTab"; }
private:
    void Shown() override { FadeToBackground("forest_background"); }
};
