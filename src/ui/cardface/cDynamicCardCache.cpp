#include "cDynamicCardCache.h"
#include "cGameError.h"
#include "cResourceMgr.h"

void cDynamicCardCache::CreateCachedDynamicCards() {
    while (int(mCachedDynamicCardComponents.size()) < NUM_CACHED_DYNAMIC_CARD_COMPONENTS)
        mCachedDynamicCardComponents.push_back(ui::New<cmpDynamicCard>(false, eTeam::T0, eCardScale::CARD_SCALE_FULLSIZE));
}

ui::Ref<cmpDynamicCard> cDynamicCardCache::GetCachedDynamicCard(double scale) {
    if (mCachedDynamicCardComponents.empty()) throw cGameError("ERROR: Ran out of cached dynamic cards!");
    auto card = mCachedDynamicCardComponents.back();
    mCachedDynamicCardComponents.pop_back();
    card->ResizeDynamicCard(scale);
    return card;
}

void cDynamicCardCache::ReturnDynamicCardToCache(ui::Ref<cmpDynamicCard> card) {
    if (!card) return;
    card->Remove();
    card->ReturedToCache();
    mCachedDynamicCardComponents.push_back(std::move(card));
}

ui::BitmapRef cDynamicCardCache::GetScaledDynamicCard(const cCardDef& card, const std::string& state, const cCardCache::cLoadedCB& loadedCB) {
    const cCardCache::cArt art = cCardCache::FindArt(card, state);
    if (!art.Missing.empty() && loadedCB) cResourceMgr::GetInstance().LoadAssets({art.Missing}, loadedCB);
    return art.Image;
}
