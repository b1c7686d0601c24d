#pragma once
#include "cPackDef.h"
#include "cmpCardReveal.h"

struct cOpenedPackData {
    std::vector<int> CardDefIds;                        // in the order in which they come out. They are the player's already
    cPackDef Pack;                                      // NO_PACK: a single card without one
    cmpCardReveal::cClosedCB ClosedCB = nullptr;
    bool ShowEditDeckButton = true, ShowCloseButton = true;
    bool OfferAnother = true, IsFeatured = false;       // another one costs what the offer of the week says
    int PackNumber = 0, PackCount = 0;                  // of several that follow each other
    struct cWayOn { std::string Text, ImageName; };
    std::optional<cWayOn> WayOn{};                      // a button that closes it, in place of those that buy another one
    double CardScale = eCardScale::CARD_SCALE_MEDIUM;
};

// What a pack held: its cards, and what crafting gets. Each takes the next of the player's drops when it is made.
class cmpOpenedPack : public cmpCardReveal {
public:
    static constexpr int NO_PACK = -1;
    explicit cmpOpenedPack(cOpenedPackData data);
    std::string_view ClassName() const override { return "cmpOpenedPack"; }
    void StartPurchaseSilverPackSequence();             // a lesson: only the way to the deck is open

private:
    bool IsPack() const { return mData.Pack.DefId != NO_PACK; }
    double AddTiles();                                  // returns the height of all
    void AddBanner(double middle);
    void AddPanel(double middle);
    cKivoGroup::cElements CollectionRow();
    cKivoGroup::cElements BuyRow();
    void Show();
    void ShowControls();
    void EditDeck();

    const cOpenedPackData mData;
    bool mHasEpicOrBetterCard = false, mPurchasePackTutorial = false;
    ui::Ref<cKivoImage> mPackImage, mBuyMoreComponent, mEditDeckButton;         // the panel: none where it would be empty
};
