#include "cPlayerScene.h"

cPlayerScene::cPlayerScene(const std::function<void(cSmallGame&)>& change) {
    for (int id = 1; id <= 200; ++id) mGame.AddCard("Creature", {{"DefId", id}, {"Token", id == 199}, {"Enabled", id != 200}});
    for (int id = 0; id < 87; ++id)
        mGame.AddHero({{"DefId", id}, {"HeroTier", id < 20 ? 1 : 2}, {"Quorvan", id == 9 ? "DARK" : "LIGHT"}});
    mGame.AddHero({{"DefId", 100}, {"IsMob", 1}});
    mGame["unlockData"]["DeckSlotStarRequirement"] = {0, 0, 1, 2, 3, 10, 20, 30};
    if (change) change(mGame);
    mGame.Load();
    cGlobals::EngLocData["default_deck_name"] = "Deck [index]";
    cGlobals::TimeMgr = &mClock;
    cGlobals::PlayerServices = this;
    cGlobals::PlayerScreen = this;
    mClock.InitializeWithServerTime(NOW);
}

cPlayerScene::~cPlayerScene() {
    Saves.clear();                                      // they keep the player alive
    cGlobals::PlayerDataMgr = nullptr;
    cGlobals::TimeMgr = nullptr;
    cGlobals::PlayerServices = nullptr;
    cGlobals::PlayerScreen = nullptr;
}

cPlayerDataMgr& cPlayerScene::SignIn(cPlayerData record, const cJson& currency) {
    cPlayerDataMgr::SignIn(
        {.Record = std::make_shared<cPlayerData>(std::move(record)), .Currency = cCurrencyData(currency), .ListenToClock = true});
    return *cGlobals::PlayerDataMgr;
}

void cPlayerScene::SetPlayerData(cJson record, std::optional<std::vector<int>> mail, cAnswered answered) {
    Saves.push_back({std::move(record), std::move(mail), std::move(answered)});
}

cPlayerScene::cSave cPlayerScene::Answer(const cServiceResult& result) {
    cSave save = std::move(Saves.front());
    Saves.pop_front();
    save.Answered(result);
    return save;
}
