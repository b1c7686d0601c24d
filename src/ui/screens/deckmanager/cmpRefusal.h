#pragma once
#include "frame/cQuorvansKivoFactory.h"

// Lies over a card or hero that a deck cannot take, and says why.
class cmpRefusal : public cKivoContainer {
public:
    cmpRefusal();
    std::string_view ClassName() const override { return "cmpRefusal"; }
    void Show(const std::string& reason);               // a text's key; "" hides it

private:
    std::string mReason;
    cQuorvansKivoFactory mUiFactory{*this};
    ui::Ref<cKivoLabel> mLabel;
};
