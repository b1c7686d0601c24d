#include "cGameServerTest.h"
#include "cConstants.h"

// Map 7 has a gate, from which two ways lead on: one over nodes 2 and 3, one to node 4.
static void addMap(cSmallGame& game) {
    cJson map = {{"DefId", 7}, {"Areas", cJson::array({{{"DefId", 1}, {"MapResourceName", "a"}, {"X", 0}, {"Y", 0}}})},
                 {"Nodes", cJson::array()}, {"Zones", cJson::object()}};
    for (const auto& [id, previous] : {std::pair(1, -1), {2, 1}, {3, 2}, {4, 1}})
        map["Nodes"].push_back({{"DefId", id}, {"AreaId", 1}, {"X", 0}, {"Y", 0}, {"PreviousNodeId", previous}, {"IconName", ""}, {"BattleNameId", 0}});
    map["Nodes"][0]["GateNode"] = {{"RequiresItems", {1}}};
    game["worldMap"]["Maps"] = cJson::array({map});
}
static void addTournament(cSmallGame& game) {
    cJson draft{{"DefId", 40}, {"DeckRuleDefId", 1}, {"MinPlayers", 4}, {"MaxPlayers", 8}, {"PackRules", {{"PackDefIds", {1}}}}};
    for (const char* phase : {"Register", "AcquireCards", "DeckBuilding", "PreMatch", "MaxBattleLength", "PostBattle"})
        draft[std::string(phase) + "DurationMinutes"] = 1;
    game["tournaments"]["DraftTournaments"] = cJson::array({draft});
}

cGameServerTest::cGameServerTest()
    : mScene([](cSmallGame& game) {
          addMap(game);
          addTournament(game);
          game.AddDeckRule({{"DefId", cConstants::SKIRMISH_DECK_RULE_DEF_ID}});
      }), mPlayer(mScene.SignInNew()) {
    cGlobals::OnlineScreen = this;
    cGlobals::AuthPlayerId = 12;
    cGlobals::AuthToken = "secret";
    cPortalMgr::GetInstance().Initialize(std::string(cPortalMgr::PORTAL_IPAD));
    mRealLink = std::exchange(cSfsConnection::MakeLink, [this] {
        auto link = std::make_unique<cLink>();
        mLink = link.get();
        return link;
    });
    mConnections = std::make_unique<cConnectionMgr>(*mApp.stage);
    cGlobals::ConnectionMgr = mConnections.get();
}

cGameServerTest::~cGameServerTest() {
    cGlobals::ConnectionMgr = nullptr;
    cGlobals::OnlineScreen = nullptr;
    cSfsConnection::MakeLink = mRealLink;
    cPortalMgr::End();
}

void cGameServerTest::Connect() {
    mConnections->SendConnect();
    mLink->OnConnected(true);
    Receive(handshakeReply());
    Receive(loginReply(Welcome()));
    mLink->Messages.clear();
}

std::string cGameServerTest::Commands() {
    std::string commands;
    for (const cSentMessage& message : Sent()) commands += message.Text + " ";
    return commands;
}

cSfsObject cGameServerTest::Welcome(int guild) {
    cSfsObject reply;
    for (const char* key : {"b", "g", "h", "i", "k", "l", "m", "n", "o", "p", "s"}) reply.PutInt(key, 100 + *key);
    return reply.PutInt("a", guild).PutText("f", R"([[[5,"Ada",1500,3,20,0,-1,1,0,0,0,0,0],true],[[9,"Bo"],false]])")
        .PutText("j", "[[[1,2]],[],3,40]");
}
