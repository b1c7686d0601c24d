#include "editDeck.h"
#include "cmpDeckSelectorPopup.h"
#include "frame/cPopupMgr.h"
#include "frame/cSceneMgr.h"
#include "screens/deckmanager/scenedataDeckManager.h"

void chooseDeckToEdit() {
    cPopupMgr::GetInstance().ShowGenericKivoComponentPopup(ui::New<cmpDeckSelectorPopup>(cDeckSelectorPopupData{.DeckSelectedCB = [](const std::string& name) {
        const cPlayerDataMgr& player = *cGlobals::PlayerDataMgr;
        const auto deck = player.GetDeckByIndex(player.GetDeckIndex(name));         // the first one of that name
        cSceneMgr::GetInstance().SwapCurrentScene(SCENE_TYPE_DECK_MANAGER, scenedataDeckManager::CreateGenericDeckManager(deck));
    }}));
}
