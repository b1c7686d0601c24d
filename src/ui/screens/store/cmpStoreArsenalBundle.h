#pragma once
#include "cBundleDef.h"
#include "cmpSalePage.h"

// Sells a chest of the armoury: five cards in their limited edition, for gems.
class cmpStoreArsenalBundle : public cmpSalePage {
public:
    explicit cmpStoreArsenalBundle(const cBundleDef& bundle);
    std::string_view ClassName() const override { return "cmpStoreArsenalBundle"; }

private:
    void Shown() override;
    void CreateCards();
    void Purchase();
    const cBundleDef& mBundle;
};
