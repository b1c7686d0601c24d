#include "tournamentDeck.h"
#include "frame/cSceneMgr.h"
#include "screens/deckmanager/scenedataDeckManager.h"
#include "smartfox/cConnectionMgr.h"

void editTournamentDeck() {
    const cTournament& tournament = cGlobals::ConnectionMgr->TournamentClient.Tournament;
    if (!tournament.TournamentDeck) return;             // it comes with the room
    cSceneMgr::GetInstance().ShowScene(SCENE_TYPE_DECK_MANAGER, scenedataDeckManager::CreateTournamentDeckmanager(
        std::make_shared<cDeckDef>(*tournament.TournamentDeck), tournament.TournamentDefId, tournament.TournamentCardPool));
}
