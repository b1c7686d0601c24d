// A small game with a signed-in player, a server that answers when it is told to, and a screen that takes notes.
#pragma once
#include "cPlayerDataMgr.h"
#include "cSmallGame.h"
#include "cTimeMgr.h"
#include "json.h"
#include <deque>

class cPlayerScene : iPlayerServices, iPlayerScreen {
public:
    static constexpr std::int64_t NOW = 1'400'000'000;

    // Cards 1 to 200, heroes 0 to 86 and opponent 100. A test may change the documents before they load.
    explicit cPlayerScene(const std::function<void(cSmallGame&)>& change = {});
    ~cPlayerScene();

    cPlayerDataMgr& SignIn(cPlayerData record, const cJson& currency = {100, 10, {5, 10, NOW}, 2, 0});
    cPlayerDataMgr& SignInNew() { return SignIn(cPlayerData::ConstructInitialPlayer("Mira", {.LoginTime = NOW})); }
    void Pass(int seconds) { mScheduler.Advance(seconds); }

    struct cSave {
        cJson Record;
        std::optional<std::vector<int>> ProcessedMail;
        cAnswered Answered;
    };
    std::deque<cSave> Saves;                            // not answered yet
    cSave Answer(const cServiceResult& result = {});    // the oldest one
    cServiceResult RotatingHeroesResult;
    std::vector<std::string> Errors, Stats;
    std::string Shown;                                  // everything, in order
    std::optional<std::int64_t> FullEnergyTime;
    std::map<int, cNodeFacts> Nodes;
    std::optional<int> Points;
    bool AgainstSelf = false, IsBusy = false;           // with a battle or a popup

private:
    void SetPlayerData(cJson record, std::optional<std::vector<int>> mail, cAnswered answered) override;
    void GetRotatingHeroes(cAnswered answered) override {
        Shown += "rotate ";
        answered(RotatingHeroesResult);
    }
    void ChangeLanguage(std::string_view, cAnswered answered) override { answered({}); }
    void LogError(std::string_view message, const cJson&) override { Errors.emplace_back(message); }
    void SubmitStat(std::string_view name, int value) override {
        Stats.push_back(std::string(name) + " " + std::to_string(value));
    }
    cNodeFacts NodeFacts(int, int node) const override { return Nodes.contains(node) ? Nodes.at(node) : cNodeFacts(); }
    std::optional<int> GuildPoints() const override { return Points; }

    void RemindOfFullEnergy(std::optional<std::int64_t> time) override { FullEnergyTime = time; }
    bool IsBattleAgainstSelf() const override { return AgainstSelf; }
    void AnnounceUnlockedCard(int card) override { Note("unlocked", card); }
    bool AnnounceRotatedOutHero(int hero) override {
        if (!IsBusy) Note("gone", hero);
        return !IsBusy;
    }
    void QueueOpenedPack(int pack, std::vector<int> cards) override { Note("pack", {pack, cards}); }
    void QueueSingleCard(int card) override { Note("single", card); }
    void QueueTournamentReward(cTournamentReward reward) override {
        Note("tournament",
             {reward.TournamentDefId, reward.PlayerRank, reward.Packs ? reward.Packs->Multipack.PackDefIds.size() : 0});
    }
    void QueueFriendsReward(const cFriendRewardDef&) override { Note("friends", nullptr); }
    void QueueTutorialReward(int pack, std::vector<int> cards) override { Note("lesson", {pack, cards}); }
    void QueueLoginAward(std::string kind, int card, int amount) override { Note("login", {kind, card, amount}); }
    void RevealPacks(cPackReveal reveal) override { Note("reveal", reveal.Cards); }
    void ShowNextPopup() override { Shown += "next "; }
    void Note(const char* what, const cJson& details) { Shown += what + details.dump() + " "; }

    cSmallGame mGame;
    cPumpedScheduler mScheduler;
    cTimeMgr mClock{mScheduler};
};
