#pragma once
#include "frame/cQuorvansKivoFactory.h"

// The factions of a deck, in a row.
class cmpQuorvansInDeck : public cKivoContainer {
public:
    cmpQuorvansInDeck();                                // all of them, at first
    std::string_view ClassName() const override { return "cmpQuorvansInDeck"; }
    void updateDisplay(const std::vector<std::string>& quorvans);      // names in lower case

private:
    cQuorvansKivoFactory mUiFactory{*this};
    std::vector<std::string> mQuorvans;
    ui::Ref<cKivoHGroup> mIcons;
};
