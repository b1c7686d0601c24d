#include "editDeck.h"
#include "cmpDeckSelectorPopup.h"
#include "frame/cSceneMgr.h"
#include "frame/shortcuts.h"
#include "screens/deckmanager/scenedataDeckManager.h"

void chooseDeckToEdit() {
    popups().ShowGenericKivoComponentPopup(ui::New<cmpDeckSelectorPopup>(cDeckSelectorPopupData{.DeckSelectedCB = [](const std::string& name) {
        const auto deck = player().GetDeckByIndex(player().GetDeckIndex(name));         // the first one of that name
        cSceneMgr::GetInstance().SwapCurrentScene(SCENE_TYPE_DECK_MANAGER, scenedataDeckManager::CreateGenericDeckManager(deck));
    }}));
}
