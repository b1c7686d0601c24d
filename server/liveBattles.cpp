#include "liveBattles.h"
#include "cBattleAction.h"
#include "decks.h"
#include "summaries.h"
#include "realtimeBattle.h"
#include <chrono>
#include <sodium.h>

namespace eCommand = eRealtimeBattleRoomCommands;
using namespace eRealtimeBattleRoomParameters;
using cClock = std::chrono::steady_clock;

namespace {
// Seconds. The first turn also has the coin toss. Whoever hangs has left; so has who does not begin his turn.
constexpr double FOR_THE_COIN = 8, AFTER_THE_CLOCK = 3, FOR_THE_END_OF_TURN = 20, FOR_THE_NEXT_TURN = 60, FOR_THE_OTHERS_CLAIM = 30, FOR_THE_WINNERS_CLAIM = 10;
constexpr int AFTER_AN_ACTION = 10, LONGEST_TURN = 120;             // no action is the last one, until the turn has lasted so long
constexpr const char* ROOM_GROUP = "Battles";

double secondsSince(cClock::time_point time) { return std::chrono::duration<double>(cClock::now() - time).count(); }

std::optional<cDeckDef> savedDeck(const cPlayerData& player, const cLiveBattles::cBattle& battle) {
    const auto deck = battle.Type == eBattleType::LADDER ? player.DeckData.GetLadderDeckForBattle(battle.Ladder) : player.GetSkirmishDeck();
    return deck ? std::optional(*deck) : std::nullopt;
}

eRealtimeBattleType messageType(eBattleType type) {
    return type == eBattleType::LADDER ? eRealtimeBattleType::LADDER : type == eBattleType::TOURNAMENT ? eRealtimeBattleType::TOURNAMENT
                                                                                                       : eRealtimeBattleType::SKIRMISH;
}
}

struct cLiveBattles::cRunning : cBattle {
    explicit cRunning(cBattle battle) : cBattle(std::move(battle)) {}
    int Room = 0;
    cLiveBattleLog Log;
    std::array<cJson, 2> Records;
    int Turn = 0;                                       // whose it is, or whose comes next
    bool IsTurnRunning = false;
    cClock::time_point TurnStarted, TurnEnds;
    std::array<double, 2> Seconds{};
    std::array<bool, 2> HasClaimed{}, HasLied{};        // that he is at the end; of the other's battle
    int Leaver = NOBODY;
    eEnding Ending = PLAYED;
    cWait Patience;

    int SideOf(int player) const { return Sides[0].Player == player ? 0 : Sides[1].Player == player ? 1 : NOBODY; }
    void StopClock() {
        if (std::exchange(IsTurnRunning, false)) Seconds[std::size_t(Turn)] += secondsSince(TurnStarted);
    }
};

cLiveBattles::cLiveBattles(cGameServer& game) : mGame(game) {
    Offer(eCommand::START_TURN, &cLiveBattles::StartTurn);
    Offer(eCommand::TURN, &cLiveBattles::Act);
    Offer(eCommand::END_TURN, &cLiveBattles::EndTurn);
    Offer(eCommand::WINNER, &cLiveBattles::Claim);
    Offer(eCommand::MISMATCH, &cLiveBattles::Report);
    game.Rooms.OnLeft.push_back([this](int player, const cRoom& room) {
        if (room.Group != ROOM_GROUP) return;
        const auto battle = mBattles.find(room.Id);
        if (battle != mBattles.end() && battle->second->SideOf(player) != NOBODY) Leave(*battle->second, battle->second->SideOf(player), LEFT);
        if (const cRoom* now = mGame.Rooms.Find(room.Id); now && now->People.empty()) mGame.Rooms.Close(room.Id);
    });
}
cLiveBattles::~cLiveBattles() = default;

// None of them is answered by itself.
void cLiveBattles::Offer(char command, cHandler handler) {
    mGame.Commands[std::string("g.") + command] = [this, handler](const cRequest& request) -> std::optional<cSfsObject> {
        const auto battle = mBattles.find(request.Room);
        const int side = battle == mBattles.end() ? NOBODY : battle->second->SideOf(request.Account.Id);
        if (side != NOBODY) (this->*handler)(*battle->second, side, request.Parameters);
        return {};                                      // else it has just ended
    };
}

bool cLiveBattles::IsFighting(int player) const {
    return std::ranges::any_of(mBattles, [player](const auto& entry) { return entry.second->SideOf(player) != NOBODY; });
}

std::array<double, 2> cLiveBattles::SecondsOf(int number) const {
    const auto battle = mBattles.find(number);
    if (battle == mBattles.end()) return {};
    std::array<double, 2> used = battle->second->Seconds;
    if (battle->second->IsTurnRunning) used[std::size_t(battle->second->Turn)] += secondsSince(battle->second->TurnStarted);
    return used;
}

void cLiveBattles::Tell(const cRunning& battle, int side, char command, cSfsObject data) {
    mGame.Push(battle.Sides[std::size_t(side)].Player, std::string("g.") + command, std::move(data), battle.Room);
}

// ------------------------------------------------------------------ the start
std::optional<int> cLiveBattles::Start(cBattle wanted) {
    auto battle = std::make_unique<cRunning>(std::move(wanted));
    battle->Log.Setup = {.Type = battle->Type, .Ladder = battle->Ladder, .Tournament = battle->Tournament,
                         .Seed = int(randombytes_uniform(std::uint32_t(1) << 31)), .Starting = eTeam(randombytes_uniform(2))};
    for (std::size_t side = 0; side < 2; ++side) {
        const int player = battle->Sides[side].Player;
        if (!mGame.IsOnline(player) || IsFighting(player)) return {};
        battle->Records[side] = mGame.Store.Record(player);
        std::optional<cDeckDef> deck = battle->Sides[side].Deck;
        if (!deck && battle->Records[side].is_array()) deck = savedDeck(savedPlayer(mGame.Store.Load(player), battle->Records[side]), *battle);
        if (!deck) return {};
        battle->Log.Decks[side] = std::move(*deck);
    }
    battle->Turn = int(battle->Log.Setup.Starting);
    battle->Room = mGame.Rooms.Open("Battle" + std::to_string(randombytes_random()), ROOM_GROUP, {}, 2);
    cRunning& started = *(mBattles[battle->Room] = std::move(battle));
    for (const int side : {0, 1}) {
        const int player = started.Sides[std::size_t(side)].Player;
        for (const cRoom* former : mGame.Rooms.OfGroup(ROOM_GROUP))
            if (former->Id != started.Room && former->Has(player)) mGame.Rooms.Leave(player, former->Id);
        mGame.Rooms.Enter(player, started.Room);
        TellOfStart(started, side);
    }
    Wait(started, FOR_THE_NEXT_TURN, [this](cRunning& late) { Leave(late, late.Turn, LEFT); });
    return started.Room;
}

void cLiveBattles::TellOfStart(const cRunning& battle, int side) {
    const std::size_t other = std::size_t(1 - side);
    const int opponent = battle.Sides[other].Player;
    cSfsObject message;
    message.PutInt(BATTLE_TYPE, int(messageType(battle.Type))).PutByte(eRealtimeBattleRoomParameters::TEAM, std::int8_t(side))
        .PutByte(TURN, std::int8_t(battle.Turn)).PutInt(RANDOM_SEED, battle.Log.Setup.Seed)
        .PutText(OPPONENT_DATA, battle.Records[other].dump()).PutText(OPPONENT_SERVER_INFO, summaryOf(mGame.Store, opponent).dump()).PutInt(OPPONENT_ID, opponent);
    if (battle.Type == eBattleType::LADDER) message.PutInt(LADDER_ID, battle.Ladder).PutInt(MY_RANK, -1).PutInt(OPPONENT_RANK, -1).PutInt(MY_RATING, -1);
    if (battle.Type == eBattleType::TOURNAMENT)
        message.PutText(OPPONENT_DECK, cJson(battle.Log.Decks[other].Deck).dump()).PutInt(OPPONENT_HERO_DEF_ID, battle.Log.Decks[other].HeroId);
    for (const auto& [key, value] : battle.Sides[std::size_t(side)].Told.Entries()) message.Put(key, value);
    Tell(battle, side, eCommand::GAME_READY, std::move(message));
}

// ------------------------------------------------------------------ turns
void cLiveBattles::StartTurn(cRunning& battle, int side, const cSfsObject& request) {
    if (battle.IsTurnRunning || side != battle.Turn || battle.Leaver != NOBODY) return;
    const bool isFirst = battle.Log.Steps.empty();
    const int seconds = battle.TurnSeconds + (isFirst ? int(FOR_THE_COIN) : 0);
    const std::string &before = request.GetText(INITIAL_HASH), &after = request.GetText(FINAL_HASH);
    battle.Log.Steps.push_back({eTeam(side), cStartTurnBattleAction(eTeam(side), seconds).ToLogString(), before, after});
    battle.IsTurnRunning = true;
    battle.TurnStarted = cClock::now();
    battle.TurnEnds = battle.TurnStarted + std::chrono::seconds(seconds);
    for (const int each : {0, 1})
        Tell(battle, each, eCommand::START_TURN, cSfsObject().PutInt(TIME, seconds).PutByte(TURN, std::int8_t(side))
            .PutText(INITIAL_HASH, before).PutText(FINAL_HASH, after));
    WaitForEndOfTurn(battle);
}

void cLiveBattles::WaitForEndOfTurn(cRunning& battle) {
    Wait(battle, AFTER_THE_CLOCK - secondsSince(battle.TurnEnds), [this](cRunning& late) {
        Tell(late, late.Turn, eCommand::TURN_TIMEOUT);
        Wait(late, FOR_THE_END_OF_TURN, [this](cRunning& hanging) { Leave(hanging, hanging.Turn, LEFT); });
    });
}

std::optional<int> cLiveBattles::ExtendTurn(cRunning& battle) {
    const int left = std::min(AFTER_AN_ACTION, LONGEST_TURN - int(secondsSince(battle.TurnStarted)));
    if (left <= -secondsSince(battle.TurnEnds)) return {};
    battle.TurnEnds = cClock::now() + std::chrono::seconds(left);
    WaitForEndOfTurn(battle);
    return left;
}

void cLiveBattles::Act(cRunning& battle, int side, const cSfsObject& request) {
    if (!battle.IsTurnRunning || side != battle.Turn || battle.Leaver != NOBODY) return;
    cActionPtr action;
    try {
        action = cBattleAction::CreateFromSFSObject(readActionMessage(request));
    } catch (const cGameError&) {
        return Leave(battle, side, DRIFTED);            // no client says such things
    }
    if (action->Team != eTeam(side) || action->Type == cBattleAction::END_TURN || action->Type == cBattleAction::START_TURN) return;
    battle.Log.Steps.push_back({eTeam(side), action->ToLogString(), action->InitialHash, action->FinalHash});
    cSfsObject relayed = actionMessage(action->ToSFSObject()), acknowledgement;
    if (action->Type != cBattleAction::FORFEIT)
        if (const std::optional<int> seconds = ExtendTurn(battle)) {
            relayed.PutInt(eTurnExtension::SECONDS, *seconds);
            acknowledgement.PutInt(eTurnExtension::SECONDS, *seconds).PutByte(eTurnExtension::TEAM, std::int8_t(side));
        }
    Tell(battle, 1 - side, eCommand::TURN, std::move(relayed));
    Tell(battle, side, eCommand::PLAY_TURN_ACK, std::move(acknowledgement));
    if (action->Type == cBattleAction::FORFEIT) Leave(battle, side, LEFT);
}

// Who comes next is his word. The judge finds out if it is not true.
void cLiveBattles::EndTurn(cRunning& battle, int side, const cSfsObject& request) {
    const int next = request.GetInt(NEXT_TURN);
    if (!battle.IsTurnRunning || side != battle.Turn || battle.Leaver != NOBODY || (next != 0 && next != 1)) return;
    const std::string &before = request.GetText(INITIAL_HASH), &after = request.GetText(FINAL_HASH);
    battle.Log.Steps.push_back({eTeam(side), cEndTurnBattleAction(eTeam(side)).ToLogString(), before, after});
    battle.StopClock();
    battle.Turn = next;
    for (const int each : {0, 1})
        Tell(battle, each, eCommand::END_TURN, cSfsObject().PutByte(NEXT_TURN, std::int8_t(next)).PutByte(PREVIOUS_TURN, std::int8_t(side))
            .PutText(INITIAL_HASH, before).PutText(FINAL_HASH, after));
    Wait(battle, FOR_THE_NEXT_TURN, [this](cRunning& late) { Leave(late, late.Turn, LEFT); });
}

void cLiveBattles::Wait(cRunning& battle, double seconds, std::function<void(cRunning&)> step) {
    battle.Patience = mGame.AfterExactly(seconds, [this, room = battle.Room, step = std::move(step)] {
        if (const auto late = mBattles.find(room); late != mBattles.end()) step(*late->second);
    });
}

// ------------------------------------------------------------------ the end
// He has finished. Who has won is for the judge, who waits for both.
void cLiveBattles::Claim(cRunning& battle, int side, const cSfsObject&) {
    const bool isFirst = !battle.HasClaimed[0] && !battle.HasClaimed[1];
    battle.HasClaimed[std::size_t(side)] = true;
    battle.StopClock();
    if (battle.HasClaimed[std::size_t(1 - side)] || (battle.Leaver != NOBODY && side != battle.Leaver)) Judge(battle);
    else if (isFirst && battle.Leaver == NOBODY) Wait(battle, FOR_THE_OTHERS_CLAIM / mGame.Settings().Hurry, [this](cRunning& late) { Judge(late); });
}

// Two digests differ: his own, and that of a step which the other has named.
void cLiveBattles::Report(cRunning& battle, int side, const cSfsObject& request) {
    if (battle.Leaver != NOBODY) return;
    const std::string &theirs = request.GetText(THEIR_HASH), &mine = request.GetText(MY_HASH);
    const bool isBefore = request.GetBool(IS_INITIAL_CHECK);
    const cLiveBattleVerdict verdict = judge(battle.Log);
    const auto& steps = battle.Log.Steps;
    for (std::size_t i = std::min(steps.size(), verdict.Digests.size()); i-- > 0;)
        if ((isBefore ? steps[i].Before : steps[i].After) == theirs) {
            battle.HasLied[std::size_t(side)] = mine != (isBefore ? verdict.Digests[i].Before : verdict.Digests[i].After);
            break;
        }
    Judge(battle);
}

// Also whoever says that he is at the end of a battle that goes on has lost it.
void cLiveBattles::Judge(cRunning& battle) {
    const cLiveBattleVerdict verdict = judge(battle.Log);
    std::array<bool, 2> isWrong{};
    for (std::size_t side = 0; side < 2; ++side)
        isWrong[side] = verdict.WrongStep[side] >= 0 || battle.HasLied[side] || (battle.HasClaimed[side] && !verdict.IsOver && battle.Leaver == NOBODY);
    if (isWrong[0] || isWrong[1]) {
        cJson log = battle.Log.ToJson();
        log["players"] = {battle.Sides[0].Player, battle.Sides[1].Player};
        log["wrongSteps"] = verdict.WrongStep;
        log["lost"] = isWrong;
        mGame.Store.Log("LiveBattle", log);
    }
    if (battle.Leaver != NOBODY) return Finish(battle, verdict, verdict.IsOver ? int(verdict.Winner) : 1 - battle.Leaver);
    for (const int side : {0, 1})
        if (isWrong[std::size_t(side)]) Tell(battle, side, eCommand::ERROR, cSfsObject().PutByte(ERROR, std::int8_t(eRealtimeBattleError::OUT_OF_SYNC)));
    if (isWrong[0] != isWrong[1]) {
        battle.Ending = DRIFTED;
        return Finish(battle, verdict, isWrong[0] ? 1 : 0);
    }
    if (isWrong[0]) return Finish(battle, verdict, NOBODY);
    if (verdict.IsOver) Finish(battle, verdict, int(verdict.Winner));
}

// The other hears of it and claims his victory, unless the battle has been decided already.
void cLiveBattles::Leave(cRunning& battle, int side, eEnding how) {
    if (battle.Leaver != NOBODY) return side == battle.Leaver ? void() : Judge(battle);        // now both are gone
    battle.StopClock();
    battle.Leaver = side;
    battle.Ending = how;
    if (how == DRIFTED) {
        Tell(battle, side, eCommand::ERROR, cSfsObject().PutByte(ERROR, std::int8_t(eRealtimeBattleError::OUT_OF_SYNC)));
        return Finish(battle, judge(battle.Log), 1 - side);
    }
    Tell(battle, 1 - side, eCommand::NOTIFY_OTHER_PLAYER_LEFT);
    Wait(battle, FOR_THE_WINNERS_CLAIM / mGame.Settings().Hurry, [this](cRunning& late) { Judge(late); });
}

void cLiveBattles::End(int number, int winningSide) {
    const auto battle = mBattles.find(number);
    if (battle == mBattles.end()) return;
    battle->second->StopClock();
    battle->second->Ending = STOPPED;
    Finish(*battle->second, judge(battle->second->Log), winningSide);
}

// What the battle has brought both is one change, and each is told of it once that is on the disk.
void cLiveBattles::Finish(cRunning& running, const cLiveBattleVerdict& verdict, int winner) {
    const std::unique_ptr<cRunning> battle = std::move(mBattles.at(running.Room));
    mBattles.erase(battle->Room);
    battle->Patience.Cancel();
    if (battle->Ending == LEFT && verdict.IsOver) battle->Ending = PLAYED;              // he has only not waited for the result
    const bool wasForfeit = battle->Ending == LEFT || battle->Ending == DRIFTED;
    cResult result{.Battle = battle->Room, .Winner = winner, .Ending = battle->Ending, .Sides = {}};
    for (std::size_t side = 0; side < 2; ++side)
        result.Sides[side] = {.Player = battle->Sides[side].Player, .Stats = verdict.Stats[side], .Seconds = battle->Seconds[side]};
    mGame.Store.Together([&] {
        if (battle->Ended) battle->Ended(result);
        if (winner == NOBODY) return;
        for (const int side : {0, 1}) {
            cSfsObject message;
            message.PutByte(WINNING_TEAM, std::int8_t(winner)).PutBool(WAS_FORFEIT, wasForfeit)
                .PutBool(WAS_TIMEOUT, wasForfeit || !battle->HasClaimed[std::size_t(side)]);
            for (const auto& [key, value] : result.Sides[std::size_t(side)].Told.Entries()) message.Put(key, value);
            Tell(*battle, side, eCommand::GAME_OVER, std::move(message));
        }
    });
}
