#pragma once
#include "cmpDynamicCard.h"
#include <vector>

// Lends live card faces to lists and popups outside of battles. Whoever has one gives it back before his own clean-up.
class cDynamicCardCache {
public:
    static constexpr int NUM_CACHED_DYNAMIC_CARD_COMPONENTS = 100;

    void CreateCachedDynamicCards();                    // once, at the start
    ui::Ref<cmpDynamicCard> GetCachedDynamicCard(double scale);         // in per cent. Throws when all are out
    void ReturnDynamicCardToCache(ui::Ref<cmpDynamicCard> card);        // none is fine

    // The art of a card by itself, as live faces show it, or for the time being a placeholder, as for whole cards.
    static ui::BitmapRef GetScaledDynamicCard(const cCardDef& card, const std::string& state = "", const cCardCache::cLoadedCB& loadedCB = nullptr);

private:
    std::vector<ui::Ref<cmpDynamicCard>> mCachedDynamicCardComponents;  // the last returned is lent first
};
