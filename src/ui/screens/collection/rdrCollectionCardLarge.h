// The collection's cards: to be looked through, and to be bought.
#pragma once
#include "cardface/cmpDynamicCard.h"
#include "cardface/rdrCard.h"

struct rCollectionCardData : rCardData {
    explicit rCollectionCardData(int cardDefId, bool isFoil = false, bool isLimitedEdition = false, bool isOwned = false)
        : rCardData(cardDefId, isFoil, isLimitedEdition), IsOwned(isOwned) {}
    bool IsOwned;                                       // when the list was made
    bool Selected = false;
};

struct rCollectionStoreCardData : rKivoBase {
    rCollectionStoreCardData(int defId, eCurrencyType currency, int cost, std::function<void(const rCollectionStoreCardData&)> purchaseCB,
                             std::function<void(const rCollectionStoreCardData&)> mouseOverCB)
        : DefId(defId), CurrenyType(currency), Cost(cost), PurchaseCB(std::move(purchaseCB)), MouseOverCB(std::move(mouseOverCB)) {}
    int DefId;
    eCurrencyType CurrenyType;
    int Cost;
    std::function<void(const rCollectionStoreCardData&)> PurchaseCB, MouseOverCB;
};

// What both kinds of tiles have: a card's live face, borrowed for as long as the tile lives, and where it is touched.
class rdrCollectionCard : public rdrKivoBase {
public:
    void CleanUp() override;
    void UpdateData(const cKivoRow&) override;

protected:
    rdrCollectionCard(cRendererArgs args, double width, double height);
    virtual void Update() = 0;
    void ShowCard(int cardDefId, bool drawsAnew = false);

    cQuorvansKivoFactory mUiFactory{*this};
    ui::Ref<cKivoContainer> mCardArea;
    ui::Ref<cmpDynamicCard> mCard;
};

// A card of a set. Those that the player has can be chosen, the others are dark.
class rdrCollectionCardLarge : public rdrCollectionCard {
public:
    static constexpr double RDR_WIDTH = 138, RDR_HEIGHT = 193;
    explicit rdrCollectionCardLarge(cRendererArgs args);
    std::string_view ClassName() const override { return "rdrCollectionCardLarge"; }
    double Width() const override { return Scale(RDR_WIDTH); }
    double Height() const override { return Scale(RDR_HEIGHT); }
    void UpdateData(const cKivoRow&) override;
    void Redraw() override;                             // also the card: it may have become a foil
    void Update() override;
    std::shared_ptr<rCollectionCardData> Row() const { return std::dynamic_pointer_cast<rCollectionCardData>(Data()); }

private:
    ui::Ref<cKivoLabel> mCopies;
};

// A card on the market, with its price. Who lacks the coins finds it grey, but may still ask.
class rdrCollectionStoreCardLarge : public rdrCollectionCard {
public:
    static constexpr double RDR_WIDTH = 138, RDR_HEIGHT = 262;
    explicit rdrCollectionStoreCardLarge(cRendererArgs args);
    std::string_view ClassName() const override { return "rdrCollectionStoreCardLarge"; }
    double Width() const override { return Scale(RDR_WIDTH); }
    double Height() const override { return Scale(RDR_HEIGHT); }

private:
    void Update() override;
    void Tell(std::function<void(const rCollectionStoreCardData&)> rCollectionStoreCardData::*callback);
    ui::Ref<cKivoImage> mPrice;
};
