#include "cmpPromoCardTab.h"
#include "cDefDataMgr.h"
#include "cmpCardStore.h"
#include "frame/shortcuts.h"
#include "storeNote.h"

cmpPromoCardTab::cmpPromoCardTab() {
    const auto& cards = game().PromoCardStoreDefs();
    mUiFactory.AddComponent(0, 0, ui::New<cmpCardStore>(cards));
    const auto [unlocked, all] = cmpCardStore::CountUnlocked(cards);
    createStoreNote(mUiFactory, L("store_promo_cards_unlocked"), std::to_string(unlocked) + "/" + std::to_string(all));
}
