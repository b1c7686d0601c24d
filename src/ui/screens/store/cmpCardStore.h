#pragma once
#include "frame/cQuorvansKivoFactory.h"

struct cCardStoreDef;

// Cards that are sold to those who have earned them, by the page.
class cmpCardStore : public cKivoContainer {
public:
    explicit cmpCardStore(const std::vector<cCardStoreDef>& cards, std::function<void()> purchaseCB = nullptr);
    std::string_view ClassName() const override { return "cmpCardStore"; }
    void UpdateCardGrid();                              // the player has bought something, or tried to

    struct cCount { int Unlocked = 0, All = 0; };
    static cCount CountUnlocked(const std::vector<cCardStoreDef>& cards);           // of those that are offered

private:
    const std::function<void()> mPurchaseCB;
    ui::Ref<cKivoSwapGrid> mGrid;
};
