#pragma once
#include "cBundleDef.h"
#include "cmpOpenedPack.h"

// Shows packs one after the other. It draws nothing itself. The pack that is shown keeps it, also when a battle has come between.
class cmpPackSequence : public cKivoComponent {
protected:
    cmpPackSequence(std::vector<cOpenedPackData> packs, bool mayWait, std::function<void()> closedCB);
private:
    void ShowNextOpenPack();
    void Close();

    std::vector<cOpenedPackData> mPacks;
    std::size_t mCurrentPack = 0;
    const bool mMayWait;                                // the first one, where a popup is showing
    std::function<void()> mClosedCB;
};

// The packs of a multipack, with the cards of each. Whoever wants to hear of their end goes on himself; else the last pack
// leads to the decks.
class cmpOpenedMultipack : public cmpPackSequence {
public:
    cmpOpenedMultipack(const std::vector<std::vector<int>>& cardsFromPacks, const cMultipackDef& multipack, std::function<void()> closedCB = nullptr);
    std::string_view ClassName() const override { return "cmpOpenedMultipack"; }
};

// The packs of a bundle, and at the end the card that only it has. The contents are what the server says of the purchase.
class cmpOpenedBundle : public cmpPackSequence {
public:
    cmpOpenedBundle(const cBundleDef& bundle, const cJson& contents, std::function<void()> closedCB = nullptr);
    std::string_view ClassName() const override { return "cmpOpenedBundle"; }
};
