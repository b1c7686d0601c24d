#include "tournaments.h"
#include "cDefDataMgr.h"
#include "cLadders.h"
#include "cPackDef.h"
#include "cTournamentDef.h"
#include "clock.h"
#include "decks.h"
#include "rewards.h"
#include "summaries.h"
#include "tournamentDecks.h"

using enum cServerErrors::eError;
using enum eTournamentPhase;
using namespace eTournamentRoomCommands;
namespace eList = eTournamentPrepRoomParameters;
namespace eRoom = eTournamentRoomParameters;

namespace {
constexpr int NOTHING = -1;

cSfsObject roomVariables(const cTournamentState& tournament) {
    using namespace eTournamentRoomVars;
    return cSfsObject().PutInt(TOURNAMENT_ID, tournament.Id).PutInt(TOURNAMENT_DEF_ID, tournament.Definition).PutText(SCHEDULE_DATA, tournament.Schedule.dump())
        .PutInt(NUMBER_OF_ROUNDS, roundsOf(tournament));
}
cJson scheduleData(const cJson& entry) {
    cJson data{0, 0};
    for (const char* key : {"TournamentDefId", "EntryCostCredits", "EntryCostCoins", "PayoutDefId", "PayoutMultiplier", "RewardTop50PercentWithCreditAmount",
                            "StartWhenFull", "IsSatellite"}) data.push_back(member(entry, key));
    return data;
}
}

cTournaments::cTournaments(cGameServer& game, cLiveBattles& battles, cNotices& notices)
    : mGame(game), mStore(game.Store), mBattles(battles), mNotices(notices), mList(game.Rooms.Open("TourneyPrep", "TourneyPrep")) {
    mStore.Run(R"(
        CREATE TABLE IF NOT EXISTS tournaments (id INTEGER PRIMARY KEY AUTOINCREMENT, state TEXT NOT NULL, ended INTEGER NOT NULL DEFAULT 0);
        CREATE TABLE IF NOT EXISTS tournament_ratings (
            player INTEGER NOT NULL, type INTEGER NOT NULL, rating INTEGER NOT NULL, PRIMARY KEY (player, type));
        CREATE TABLE IF NOT EXISTS tournament_clock (id INTEGER PRIMARY KEY, time INTEGER NOT NULL);)");
    for (const auto& [command, handler] : std::initializer_list<std::pair<const char*, cHandler>>{
             {"F.a", &cTournaments::Visit}, {"F.b", &cTournaments::ShowNext}, {"a.a", &cTournaments::Enter}, {"a.b", &cTournaments::ShowLeaderboard},
             {"a.c", &cTournaments::Register}, {"a.d", &cTournaments::Register}, {"a.e", &cTournaments::Register}, {"a.f", &cTournaments::ShowDeck},
             {"i.a", &cTournaments::SelectCard}, {"i.b", &cTournaments::UpdateDeck}, {"i.c", &cTournaments::Leave}, {"i.d", &cTournaments::KeepCards}})
        game.Commands[command] = [this, handler = handler](const cRequest& request) { return (this->*handler)(request); };
    for (const auto& [command, key] : {std::pair("a.1", eList::TOURNAMENT_DEF_ID), {"K.d", "e"}})
        game.Commands[command] = forAdministrators([this, key = key](cAccount&, const cSfsObject& parameters) { OpenNow(parameters.GetInt(key), NOTHING); });
    for (const auto& [command, key] : {std::pair("a.2", eList::SLOT_INDEX), {"K.e", "f"}})
        game.Commands[command] = forAdministrators([this, key = key](cAccount&, const cSfsObject& parameters) { OpenNow(NOTHING, parameters.GetInt(key)); });

    game.OnWelcome.push_back([this](const cAccount& account, cSfsObject& reply) {
        const cState* tournament = Of(account.Id);
        reply.PutInt("l", tournament ? tournament->Id : NOTHING);
        for (const auto& [key, type] : {std::pair("m", eTournamentType::OVERALL), {"n", eTournamentType::CONSTRUCTED}, {"o", eTournamentType::SEALED},
                                        {"p", eTournamentType::DRAFT}}) reply.PutInt(key, RatingOf(account.Id, int(type)));
    });
    game.OnLogin.push_back([this](int player) {
        if (!(mStore.Load(player).Flags & ePlayerFlags::VIRTUAL_PLAYER)) return;
        mCompanions.insert(player);
        if (cState* tournament = Of(player)) BringIn(*tournament, player);
    });
    game.OnGone.push_back([this](int player) {
        mArriving.erase(player);
        cState* tournament = Of(player);
        if (mCompanions.erase(player) && tournament && tournament->Phase == REGISTRATION)
            mStore.Together([&] { StandUp(*tournament, player, true); });
    });
    mStore.Together([this] { Resume(); });
    Tick();
}

// ------------------------------------------------------------------ time
double cTournaments::Now() const {
    using namespace std::chrono;
    return duration<double>(system_clock::now().time_since_epoch()).count() + double(clockAhead);
}

void cTournaments::KeepTime() {
    constexpr double BETWEEN_NOTES = 10;
    const bool isNeeded = std::ranges::any_of(mTournaments, [](const auto& entry) { return entry.second.People() > 0; });
    if (!isNeeded || Now() < mLastTime + BETWEEN_NOTES / mGame.Settings().Hurry) return;
    mLastTime = Now();
    mStore.Query("INSERT OR REPLACE INTO tournament_clock (id, time) VALUES (1, ?)", std::int64_t(mLastTime)).Next();
}

// Nothing has happened meanwhile, and everybody gets a moment to return. Tables without people are cleared.
void cTournaments::Resume() {
    constexpr double TO_RETURN = 60;
    cQuery clock = mStore.Query("SELECT time FROM tournament_clock");
    const double away = clock.Next() ? std::max(Now() - double(clock.Long(0)), 0.) : 0;
    const auto moveOn = [&](double& end) {
        if (end > 0) end = std::max(end + away, In(TO_RETURN));
    };
    std::vector<cState> kept;
    cQuery rows = mStore.Query("SELECT state FROM tournaments WHERE ended = 0");
    while (rows.Next()) kept.push_back(tournamentFrom(parseJson(rows.Text(0))));
    for (cState& tournament : kept) {
        if (tournament.People() == 0 || !cGlobals::GameData->GetTournamentDef(tournament.Definition)) {
            for (const cSeat& seat : tournament.Seats) Release(seat.Player, tournament, true);
            mStore.Query("DELETE FROM tournaments WHERE id = ?", tournament.Id).Next();
            continue;
        }
        for (double* end : {&tournament.PhaseEnd, &tournament.RoundEnd, &tournament.Draft.End}) moveOn(*end);
        if (!tournament.Matches.empty())
            for (cPairing& match : tournament.Matches.back()) {
                if (match.IsFighting()) match.State = eTournamentMatchState(int(match.State) - 1);         // it is played anew
                if (!match.IsComplete()) moveOn(match.End);
            }
        tournament.Room = OpenRoom(tournament);
        Save(tournament);
        mTournaments[tournament.Id] = std::move(tournament);
    }
}

// The slots open in turn, so that one of them always takes players.
void cTournaments::Tick() {
    mTick = mGame.After(1, [this] { Tick(); });
    mStore.Together([this] {
        KeepTime();
        const cJson& slots = member(mGame.Settings().TournamentSchedule, "Slots");
        const double pause = asNumber(member(mGame.Settings().TournamentSchedule, "PauseSeconds"));
        for (int slot = 0; slot < int(slots.size()); ++slot)
            if (!OpenIn(slot)) OpenNext(slot, 0, slot * pause);
        std::vector<int> ids;
        for (const auto& [id, tournament] : mTournaments) ids.push_back(id);
        for (const int id : ids)
            if (const auto tournament = mTournaments.find(id); tournament != mTournaments.end()) Advance(tournament->second);
    });
}

void cTournaments::Advance(cState& tournament) {
    const bool isOver = Now() >= tournament.PhaseEnd;
    switch (tournament.Phase) {
    case CREATED:
        if (!isOver) return;
        SetPhase(tournament, REGISTRATION, definitionOf(tournament).RegisterDurationMinutes);
        return TellList();
    case REGISTRATION: {
        const bool isFull = int(tournament.Seats.size()) >= definitionOf(tournament).MaxPlayers;
        if (isOver || (isFull && asFlag(member(tournament.Schedule, std::size_t(START_WHEN_FULL))))) return EndRegistration(tournament);
        return CallCompanions(tournament);
    }
    case FINISHED:
        if (isOver || mGame.Rooms.Find(tournament.Room)->People.empty()) Remove(tournament.Id);
        return;
    case DESTROYED: return Remove(tournament.Id);
    default: break;
    }
    if (tournament.People() == 0) return Cancel(tournament);            // companions do not play for themselves
    if (tournament.Phase == CARD_SELECTION) {
        if (!tournament.Draft.Offers.empty()) AdvanceDraft(tournament);
        else if (isOver) StartDeckBuilding(tournament);
    } else if (tournament.Phase == DECK_BUILDING) {
        if (isOver) StartRounds(tournament);
        else HurryDeckBuilding(tournament);
    } else if (tournament.Closing == 0) AdvanceMatches(tournament);
    else if (Now() >= tournament.Closing) Finish(tournament);
}

void cTournaments::SetPhase(cState& tournament, eTournamentPhase phase, double minutes) {
    tournament.Phase = phase;
    tournament.PhaseEnd = InMinutes(minutes);
    Save(tournament);
    TellPhase(tournament);
}

// ------------------------------------------------------------------ from the first player to the first round
void cTournaments::OpenNext(int slot, int place, double seconds) {
    const cJson& list = member(member(mGame.Settings().TournamentSchedule, "Slots"), std::size_t(slot));
    if (list.empty()) return;
    cState tournament;
    tournament.Slot = slot;
    tournament.Place = place % int(list.size());
    tournament.Schedule = scheduleData(list[std::size_t(tournament.Place)]);
    tournament.Definition = asInt(member(tournament.Schedule, 2));
    tournament.PhaseEnd = In(seconds);
    mStore.Query("INSERT INTO tournaments (state) VALUES ('')").Next();
    tournament.Id = mStore.Number("SELECT last_insert_rowid()");
    tournament.Room = OpenRoom(tournament);
    Save(tournament);
    mTournaments[tournament.Id] = std::move(tournament);
    TellList();
}

void cTournaments::EndRegistration(cState& tournament) {
    const bool isEnough = int(tournament.Seats.size()) >= definitionOf(tournament).MinPlayers && tournament.People() > 0;
    if (isEnough) Start(tournament);
    const int slot = tournament.Slot, place = tournament.Place + 1;
    if (!isEnough) Cancel(tournament);
    OpenNext(slot, place, asNumber(member(mGame.Settings().TournamentSchedule, "PauseSeconds")));
}

// Also one whose last person has left.
void cTournaments::Cancel(cState& tournament) {
    const bool isPaidBack = tournament.Phase == REGISTRATION;
    for (const cSeat& seat : tournament.Seats) {
        if (seat.Score.HasLeft) continue;
        const cAccount::cTournamentFee fee = mStore.Account(seat.Player).TournamentFee;
        Release(seat.Player, tournament, isPaidBack);
        if (IsPresent(tournament, seat.Player))
            Tell(tournament, seat.Player, NOTIFY_TOURNAMENT_CANCELLED, cSfsObject().PutText(eRoom::CURRENCY_DATA, mStore.Account(seat.Player).CurrencyData().dump()));
        else if (!seat.IsCompanion) {
            const bool isInCredits = fee.Credits > 0;
            mNotices.Send(seat.Player, MESSAGE_TOURNAMENT_CANCELLED, {cNotices::Number(int(isInCredits ? eCurrencyType::CURRENCY_TOURNAMENT_CREDIT : eCurrencyType::CURRENCY_ONE)),
                                                                      cNotices::Number(isInCredits ? fee.Credits : fee.Coins)});
        }
    }
    mStore.Query("DELETE FROM tournaments WHERE id = ?", tournament.Id).Next();
    mGame.Rooms.Close(tournament.Room);                 // before anybody enters another one
    tournament.Phase = DESTROYED;                       // and goes with the next look at it
}

int cTournaments::OpenRoom(const cState& tournament) {
    return mGame.Rooms.Open("Tournament" + std::to_string(tournament.Id), "Tourneys", roomVariables(tournament));
}
void cTournaments::UpdateRoom(const cState& tournament) { mGame.Rooms.SetSilently(tournament.Room, roomVariables(tournament)); }

void cTournaments::Remove(int id) {
    mGame.Rooms.Close(mTournaments.at(id).Room);
    mTournaments.erase(id);
    TellList();
}

void cTournaments::Start(cState& tournament) {
    constexpr int FIRST_HERO = 84, LAST_HERO = 86;      // whom nobody can own
    tournament.Rounds = roundsOf(tournament);
    tournament.Started = unixTime();
    const eTournamentType type = definitionOf(tournament).Type;
    if (type == eTournamentType::CONSTRUCTED) return StartRounds(tournament);
    tournament.Hero = randomBetween(FIRST_HERO, LAST_HERO);
    for (cSeat& seat : tournament.Seats) seat.Hero = tournament.Hero;
    SetPhase(tournament, CARD_SELECTION, definitionOf(tournament).AcquireCardsDurationMinutes);
    if (type == eTournamentType::SEALED) DealSealed(tournament);
    else DealDraft(tournament);
    Save(tournament);
}

static void sendPool(cAccount& account, const std::vector<int>& cards) {
    account.Send(cMailboxMessageData::MESSAGE_TYPE_SEALED_CARD_POOL, cJson::array({unixTime(), 0, 0, {{"cards", cards}}}));
}

void cTournaments::DealSealed(cState& tournament) {
    const std::vector<int>& packs = definitionOf(tournament).PackRules->PackDefIds;
    for (cSeat& seat : tournament.Seats) {
        cJson contents = cJson::array();
        for (const int pack : packs) {
            const std::vector<int> cards = openPack(cGlobals::GameData->GetPackDef(pack));
            contents.push_back(cards);
            seat.Pool.insert(seat.Pool.end(), cards.begin(), cards.end());
        }
        TellDeck(tournament, seat);
        cSfsObject message;
        message.PutText(eRoom::PACK_CONTENTS, contents.dump()).PutText(eRoom::PACKS, cJson(packs).dump());
        if (seat.KeepsCards) {
            cAccount& account = mStore.Account(seat.Player);
            sendPool(account, seat.Pool);
            message.PutText(eRoom::MAILBOX_DATA, account.Mail().dump());
        }
        Tell(tournament, seat.Player, NOTIFY_SEALED_CARDS_GRANTED, std::move(message));
    }
}

// ------------------------------------------------------------------ drafts
static double minutesForPick(const cTournamentDef& definition) {
    int picks = 0;
    for (const int pack : definition.PackRules->PackDefIds) picks += cGlobals::GameData->GetPackDef(pack).NumCards();
    return double(definition.AcquireCardsDurationMinutes) / std::max(picks, 1);
}

void cTournaments::DealDraft(cState& tournament) {
    const std::vector<int>& packs = definitionOf(tournament).PackRules->PackDefIds;
    const cPackDef& pack = cGlobals::GameData->GetPackDef(packs.at(std::size_t(tournament.Draft.Pack)));
    tournament.Draft.Offers.clear();
    for (std::size_t seat = 0; seat < tournament.Seats.size(); ++seat) tournament.Draft.Offers.push_back(openPack(pack));
    tournament.Draft.Chosen.assign(tournament.Seats.size(), 0);
    tournament.Draft.End = InMinutes(minutesForPick(definitionOf(tournament)));
    for (std::size_t seat = 0; seat < tournament.Seats.size(); ++seat) TellOffer(tournament, seat);
}

void cTournaments::Take(cState& tournament, std::size_t place, int card) {
    cSeat& seat = tournament.Seats[place];
    tournament.Draft.Chosen[place] = card;
    seat.Pool.push_back(card);
    TellDeck(tournament, seat);
}

void cTournaments::AdvanceDraft(cState& tournament) {
    cTournamentDraft& draft = tournament.Draft;
    const bool isLate = Now() >= draft.End;
    bool isWaiting = false;
    for (std::size_t place = 0; place < draft.Offers.size(); ++place) {
        if (draft.Chosen[place] || draft.Offers[place].empty()) continue;
        const cSeat& seat = tournament.Seats[place];
        if (!isLate && !seat.IsCompanion && !seat.Score.HasLeft && IsPresent(tournament, seat.Player)) {
            isWaiting = true;
            continue;
        }
        const int card = bestCard(draft.Offers[place]);
        Tell(tournament, seat.Player, NOTIFY_FORCE_SELECT_CARD, cSfsObject().PutInt(eRoom::CARD, card));
        Take(tournament, place, card);
    }
    if (isWaiting) return;
    passPacks(draft.Offers, draft.Chosen);
    draft.Chosen.assign(draft.Offers.size(), 0);
    ++draft.Pick;
    if (std::ranges::all_of(draft.Offers, &std::vector<int>::empty)) {
        if (++draft.Pack == int(definitionOf(tournament).PackRules->PackDefIds.size())) {
            draft.Offers.clear();
            return StartDeckBuilding(tournament);
        }
        DealDraft(tournament);
    } else {
        draft.End = InMinutes(minutesForPick(definitionOf(tournament)));
        for (std::size_t place = 0; place < draft.Offers.size(); ++place) TellOffer(tournament, place);
    }
    Save(tournament);
}

std::optional<cSfsObject> cTournaments::SelectCard(const cRequest& request) {
    cState& tournament = Own(request);
    const auto place = std::size_t(tournament.SeatOf(request.Account.Id) - tournament.Seats.data());
    const int card = request.Parameters.GetInt(eRoom::CARD);
    const cTournamentDraft& draft = tournament.Draft;
    if (draft.Offers.empty() || draft.Pick != request.Parameters.GetInt(eRoom::DRAFT_SELECT_PHASE) || draft.Chosen[place]) throw cRefused{ERROR_DRAFT_PHASE_OVER};
    if (card <= 0 || !std::ranges::count(draft.Offers[place], card)) throw cRefused{ERROR_CARD_NOT_IN_PACK};
    Take(tournament, place, card);
    Save(tournament);
    return cSfsObject();
}

// ------------------------------------------------------------------ decks
void cTournaments::BuildDeck(cState& tournament, cSeat& seat) {
    seat.Deck = buildDeck(definitionOf(tournament).DeckRules(), seat.Hero, seat.Pool);
    seat.HasDeck = true;
    TellDeck(tournament, seat);
}

void cTournaments::StartDeckBuilding(cState& tournament) {
    for (cSeat& seat : tournament.Seats)
        if (seat.IsCompanion) BuildDeck(tournament, seat);
    SetPhase(tournament, DECK_BUILDING, definitionOf(tournament).DeckBuildingDurationMinutes);
}

// Once all have a deck, a minute is left.
void cTournaments::HurryDeckBuilding(cState& tournament) {
    const bool areReady = std::ranges::all_of(tournament.Seats, [](const cSeat& seat) { return seat.HasDeck || seat.Score.HasLeft; });
    if (areReady && tournament.PhaseEnd > InMinutes(1)) SetPhase(tournament, DECK_BUILDING, 1);
}

std::optional<cSfsObject> cTournaments::UpdateDeck(const cRequest& request) {
    cState& tournament = Own(request);
    cSeat& seat = *tournament.SeatOf(request.Account.Id);
    cDeckDef deck(seat.DeckName);
    deck.Deck = asInts(parseJson(request.Parameters.GetText(eRoom::DECK_CARDS)));
    deck.HeroId = request.Parameters.GetInt(eRoom::DECK_HERO);
    std::vector<int> left = seat.Pool;
    for (const int card : deck.Deck) {
        const auto copy = std::ranges::find(left, card);
        if (copy == left.end()) throw cRefused{ERROR_DECK_INVALID};
        left.erase(copy);
    }
    if (deck.HeroId != seat.Hero) throw cRefused{ERROR_DECK_INVALID};
    if (!definitionOf(tournament).DeckRules().IsDeckValid(deck).IsValid()) throw cRefused{ERROR_DECK_DOES_NOT_MATCH_RULES};
    seat.Deck = deck.Deck;
    seat.HasDeck = true;
    Save(tournament);
    TellDeck(tournament, seat);
    return cSfsObject();
}

// ------------------------------------------------------------------ coming
std::optional<cSfsObject> cTournaments::Visit(const cRequest& request) {
    const int player = request.Account.Id;
    mGame.Rooms.Enter(player, mList);
    TellList(player);
    mGame.Push(player, "a.B", cSfsObject().PutText(eList::RECENT_TOURNAMENT_LIST, RecentTournaments().dump()), mList);
    return cSfsObject();
}

std::optional<cSfsObject> cTournaments::ShowNext(const cRequest&) {
    const cState* next = nullptr;
    for (const auto& [id, tournament] : mTournaments)
        if (tournament.Phase == REGISTRATION && (!next || tournament.PhaseEnd < next->PhaseEnd)) next = &tournament;
    using namespace eZoneTournamentParameters;
    return cSfsObject().PutInt(TIME, next ? sentSeconds(next->PhaseEnd) : NOTHING).PutInt(TYPE, next ? int(definitionOf(*next).Type) : 0);
}

std::optional<cSfsObject> cTournaments::Register(const cRequest& request) {
    constexpr std::size_t MOST_SPARE_CARDS = 10;
    cAccount& account = request.Account;
    cState* tournament = Find(request.Parameters.GetInt(eList::TOURNAMENT_ID));
    if (!tournament) throw cRefused{ERROR_TOURNAMENT_DOES_NOT_EXIST};
    const cTournamentDef& definition = definitionOf(*tournament);
    const bool bringsDeck = request.Parameters.Has(eList::DECK_CARDS);
    if (bringsDeck != (definition.Type == eTournamentType::CONSTRUCTED)) throw cRefused{ERROR_WRONG_TOURNAMENT_TYPE};
    if (Of(account.Id)) throw cRefused{ERROR_PLAYER_ALREADY_IN_A_TOURNAMENT};
    if (tournament->Phase != REGISTRATION) throw cRefused{ERROR_NOT_ACCEPTING_REGISTRATIONS};
    if (int(tournament->Seats.size()) >= definition.MaxPlayers) throw cRefused{ERROR_TOURNAMENT_FULL};

    const int credits = scheduled(*tournament, ENTRY_COST_CREDITS);
    const cAccount::cTournamentFee fee{.Credits = std::max(credits, 0), .Coins = credits == NOTHING ? scheduled(*tournament, ENTRY_COST_COINS) : 0};
    if (account.TournamentCredits < fee.Credits || account.Coins < fee.Coins ||
        (credits <= 0 && account.TournamentCredits >= cGlobals::GameData->FreeTournamentTcThreshold)) throw cRefused{ERROR_NOT_ENOUGH_CURRENCY};

    cSeat seat{.Player = account.Id};
    if (bringsDeck) {
        cDeckDef deck(request.Parameters.GetText(eList::DECK_NAME));
        deck.Deck = asInts(parseJson(request.Parameters.GetText(eList::DECK_CARDS)));
        deck.Sideboard = asInts(parseJson(request.Parameters.GetText(eList::SIDEBOARD_CARDS)));
        deck.HeroId = request.Parameters.GetInt(eList::DECK_HERO);
        if (deck.Sideboard.size() > MOST_SPARE_CARDS || !mayFight(savedPlayer(account, recordOf(mStore, account.Id)), deck, definition.DeckRules()))
            throw cRefused{ERROR_DECK_INVALID};
        seat.Pool = seat.Deck = deck.Deck;
        seat.Pool.insert(seat.Pool.end(), deck.Sideboard.begin(), deck.Sideboard.end());
        seat.Hero = deck.HeroId;
        seat.DeckName = deck.DeckName;
        seat.HasDeck = true;
    }
    account.TournamentCredits -= fee.Credits;
    account.Coins -= fee.Coins;
    account.TournamentFee = fee;
    Sit(*tournament, std::move(seat));
    return cSfsObject().PutText(eList::CURRENCY_DATA, account.CurrencyData().dump()).PutText(eList::PLAYER_LIST, Players(*tournament).dump());
}

void cTournaments::Sit(cState& tournament, cSeat seat) {
    mStore.Account(seat.Player).Tournament = tournament.Id;
    tournament.Seats.push_back(std::move(seat));
    Save(tournament);
    UpdateRoom(tournament);
    TellAll(tournament, NOTIFY_ADD_PLAYER, cSfsObject().PutText(eRoom::PLAYER_DATA, PlayerData(tournament, tournament.Seats.size() - 1).dump())
        .PutInt(eRoom::NUMBER_OF_ROUNDS, roundsOf(tournament)));
    TellList();
}

std::optional<cSfsObject> cTournaments::Enter(const cRequest& request) {
    cState* tournament = Of(request.Account.Id);
    if (!tournament || tournament->Id != request.Parameters.GetInt(eList::TOURNAMENT_ID)) throw cRefused{ERROR_NOT_REGISTERED};
    const int player = request.Account.Id;
    BringIn(*tournament, player);
    if (!tournament->Draft.Offers.empty())              // what waits for him comes after the answer
        mArriving[player] = mGame.AfterExactly(0, [this, player] {
            cState* now = Of(player);
            if (now && !now->Draft.Offers.empty()) TellOffer(*now, std::size_t(now->SeatOf(player) - now->Seats.data()));
        });
    return cSfsObject();
}

void cTournaments::BringIn(cState& tournament, int player) {
    const cSeat& seat = *tournament.SeatOf(player);
    mGame.Rooms.Enter(player, tournament.Room);
    TellDeck(tournament, seat);
    cJson rounds = cJson::array();
    for (std::size_t round = 0; round < tournament.Matches.size(); ++round) rounds.push_back(RoundData(tournament, round));
    cSfsObject all = PhaseData(tournament);
    all.PutInt(eRoom::ROUND, tournament.Round).PutInt(eRoom::ROUND_END_TIME, sentSeconds(tournament.RoundEnd)).PutText(eRoom::PLAYER_LIST, Players(tournament).dump())
        .PutBool(eRoom::KEEP_CARDS, seat.KeepsCards).PutText(eRoom::MATCH_DATA, rounds.dump());
    Tell(tournament, player, NOTIFY_REJOIN_TOURNAMENT, std::move(all));
}

std::optional<cSfsObject> cTournaments::KeepCards(const cRequest& request) {
    cState& tournament = Own(request);
    cSeat& seat = *tournament.SeatOf(request.Account.Id);
    cAccount& account = request.Account;
    if (definitionOf(tournament).Type != eTournamentType::SEALED) throw cRefused{ERROR_WRONG_TOURNAMENT_TYPE};
    if (tournament.Phase >= ACTIVE) throw cRefused{ERROR_WRONG_TOURNAMENT_PHASE};
    if (seat.KeepsCards) throw cRefused{ERROR_ALREADY_PURCHASED_SEALED_PACKS};
    int gems = 0;
    for (const int pack : definitionOf(tournament).PackRules->PackDefIds) gems += std::max(cGlobals::GameData->GetPackDef(pack).Price2(), 0);
    if (account.Gems < gems) throw cRefused{ERROR_NOT_ENOUGH_CURRENCY};
    account.Gems -= gems;
    account.TournamentFee.Gems = gems;
    seat.KeepsCards = true;
    if (!seat.Pool.empty()) sendPool(account, seat.Pool);
    Save(tournament);
    return cSfsObject().PutText(eRoom::CURRENCY_DATA, account.CurrencyData().dump());
}

void cTournaments::OpenNow(int definition, int slot) {
    const cJson& slots = member(mGame.Settings().TournamentSchedule, "Slots");
    int place = NOTHING;
    for (int each = 0; each < int(slots.size()) && definition != NOTHING; ++each)
        for (std::size_t entry = 0; entry < slots[std::size_t(each)].size(); ++entry)
            if (asInt(member(slots[std::size_t(each)][entry], "TournamentDefId")) == definition) slot = each, place = int(entry);
    cState* tournament = OpenIn(slot);
    if (!tournament) throw cRefused{ERROR_TOURNAMENT_DOES_NOT_EXIST};
    if (tournament->Phase != CREATED) throw cRefused{ERROR_WRONG_TOURNAMENT_PHASE};
    if (place != NOTHING) {
        tournament->Place = place;
        tournament->Schedule = scheduleData(slots[std::size_t(slot)][std::size_t(place)]);
        tournament->Definition = definition;
        UpdateRoom(*tournament);
    }
    tournament->PhaseEnd = Now();
    Advance(*tournament);
}

// ------------------------------------------------------------------ going
void cTournaments::Release(int player, const cState& tournament, bool isPaidBack) {
    cAccount& account = mStore.Account(player);
    if (account.Tournament != tournament.Id) return;
    const cAccount::cTournamentFee fee = std::exchange(account.TournamentFee, {});
    account.Tournament = NOTHING;
    if (!isPaidBack) return;
    account.TournamentCredits += fee.Credits;
    account.Coins += fee.Coins;
    account.Gems += fee.Gems;
}

void cTournaments::StandUp(cState& tournament, int player, bool isPaidBack) {
    Release(player, tournament, isPaidBack);
    if (tournament.SeatOf(player)->IsCompanion) mGame.Rooms.Leave(player, tournament.Room);        // a person's game does it by itself
    std::erase_if(tournament.Seats, [player](const cSeat& seat) { return seat.Player == player; });
    Save(tournament);
    UpdateRoom(tournament);
    TellAll(tournament, NOTIFY_REMOVE_PLAYER, cSfsObject().PutInt(eRoom::PLAYER_ID, player).PutInt(eRoom::NUMBER_OF_ROUNDS, roundsOf(tournament)));
    TellList();
}

std::optional<cSfsObject> cTournaments::Leave(const cRequest& request) {
    const int player = request.Account.Id;
    if (cState* tournament = Of(player)) {
        if (tournament->Phase == REGISTRATION) StandUp(*tournament, player, true);
        else {
            tournament->SeatOf(player)->Score.HasLeft = true;
            Release(player, *tournament, false);
            Rank(*tournament);
            Save(*tournament);
            TellStatistics(*tournament);
        }
    }
    return cSfsObject().PutText(eRoom::CURRENCY_DATA, request.Account.CurrencyData().dump());
}

// ------------------------------------------------------------------ companions
// One watches each open table. For a person he calls the others, until eight sit there, or an even number.
void cTournaments::CallCompanions(cState& tournament) {
    constexpr double BETWEEN_CALLS = 4;
    constexpr std::size_t ENOUGH = 8;
    const std::size_t players = tournament.Seats.size();
    const auto companion = std::ranges::find_if(tournament.Seats, &cSeat::IsCompanion);
    if (tournament.People() == 0 && players > 1 && companion != tournament.Seats.end()) return StandUp(tournament, companion->Player, true);
    const bool isWanted = tournament.People() == 0 ? players == 0 : players < ENOUGH || players % 2;
    if (!isWanted || Now() < tournament.NextCall || int(players) >= definitionOf(tournament).MaxPlayers) return;
    const int free = FreeCompanion(tournament);
    if (!free) return;
    tournament.NextCall = In(BETWEEN_CALLS);
    if (cState* watched = Of(free)) StandUp(*watched, free, true);
    SeatCompanion(tournament, free);
}

int cTournaments::FreeCompanion(const cState& tournament) {
    int watcher = 0;
    for (const int player : mCompanions) {
        if (mBattles.IsFighting(player)) continue;
        const cState* where = Of(player);
        if (!where) return player;
        if (where->Id != tournament.Id && where->Phase == REGISTRATION && where->People() == 0 && tournament.People() > 0) watcher = player;
    }
    return watcher;
}

void cTournaments::SeatCompanion(cState& tournament, int player) {
    cSeat seat{.Player = player, .IsCompanion = true};
    if (definitionOf(tournament).Type == eTournamentType::CONSTRUCTED) {
        const cDeckDef deck = buildOwnDeck(definitionOf(tournament).DeckRules());
        seat.Pool = seat.Deck = deck.Deck;
        seat.Hero = deck.HeroId;
        seat.HasDeck = true;
    }
    Sit(tournament, std::move(seat));
    BringIn(tournament, player);
}

// ------------------------------------------------------------------ what players are told
void cTournaments::Tell(const cState& tournament, int player, char command, cSfsObject data) {
    mStore.Afterwards([this, room = tournament.Room, player, command, data = std::move(data)] {
        const cRoom* place = mGame.Rooms.Find(room);
        if (place && place->Has(player)) mGame.Push(player, std::string("i.") + command, data, room);
    });
}
void cTournaments::TellAll(const cState& tournament, char command, cSfsObject data) {
    mGame.PushToRoom(tournament.Room, std::string("i.") + command, std::move(data));
}

void cTournaments::TellDeck(const cState& tournament, const cSeat& seat) {
    Tell(tournament, seat.Player, NOTIFY_SELF_DECK_CHANGED, cSfsObject().PutText(eRoom::AVAILABLE_CARDS, cJson(seat.Pool).dump())
        .PutText(eRoom::DECK_CARDS, cJson(seat.Deck).dump()).PutInt(eRoom::DECK_HERO, seat.Hero).PutText(eRoom::DECK_NAME, seat.DeckName));
}

void cTournaments::TellOffer(const cState& tournament, std::size_t place) {
    const cTournamentDraft& draft = tournament.Draft;
    if (draft.Offers.at(place).empty() || draft.Chosen.at(place)) return;
    const std::vector<int>& packs = definitionOf(tournament).PackRules->PackDefIds;
    Tell(tournament, tournament.Seats[place].Player, NOTIFY_SELECT_DRAFT_CARD, cSfsObject().PutText(eRoom::AVAILABLE_CARDS, cJson(draft.Offers[place]).dump())
        .PutInt(eRoom::PACK_DEF_ID, packs.at(std::size_t(draft.Pack))).PutInt(eRoom::PACK_NUMBER, draft.Pack + 1).PutInt(eRoom::PACKS, int(packs.size()))
        .PutInt(eRoom::DRAFT_SELECT_PHASE, draft.Pick).PutInt(eRoom::DRAFT_SELECTION_END_TIME, sentSeconds(draft.End)));
}

cSfsObject cTournaments::PhaseData(const cState& tournament) const {
    return cSfsObject().PutInt(eRoom::TOURNAMENT_ID, tournament.Id).PutInt(eRoom::STATE, int(tournament.Phase))
        .PutInt(eRoom::STATE_END_TIME, sentSeconds(tournament.PhaseEnd)).PutInt(eRoom::NUMBER_OF_ROUNDS, roundsOf(tournament));
}
void cTournaments::TellPhase(const cState& tournament) { TellAll(tournament, NOTIFY_STATE_UPDATED, PhaseData(tournament)); }

void cTournaments::TellList() {
    for (const int player : std::vector(mGame.Rooms.Find(mList)->People)) TellList(player);
}

// Whoever takes part sees his own tournament in its slot.
void cTournaments::TellList(int player) {
    const cState* own = Of(player);
    cJson list = cJson::array();
    for (int slot = 0; slot < int(member(mGame.Settings().TournamentSchedule, "Slots").size()); ++slot) {
        const cState* shown = own && own->Slot == slot ? own : OpenIn(slot);
        list.push_back(!shown ? cJson() : cJson::array({shown->Id, shown->Definition, int(shown->Phase), sentSeconds(shown->PhaseEnd), shown->Schedule, roundsOf(*shown),
                                                        int(shown->Seats.size()) >= definitionOf(*shown).MaxPlayers}));
    }
    mGame.Push(player, "a.A", cSfsObject().PutText(eList::TOURNAMENT_LIST, list.dump()), mList);
}

cJson cTournaments::Statistics(const cState& tournament, std::size_t place) const {
    const cSeat& seat = tournament.Seats[place];
    const cTournamentShares shares = sharesOf(tournament.Scores(), int(place));
    return cJson::array({seat.Score.Wins, seat.Score.Losses, seat.Rank, shares.OwnBattles, shares.OpponentsMatches, shares.OpponentsBattles,
                         RatingOf(seat.Player, int(definitionOf(tournament).Type)), seat.Score.HasLeft});
}
cJson cTournaments::PlayerData(const cState& tournament, std::size_t place) const {
    cJson data = Statistics(tournament, place);
    data.insert(data.begin(), summaryOf(mStore, tournament.Seats[place].Player));
    return data;
}
cJson cTournaments::Players(const cState& tournament) const {
    cJson players = cJson::array();
    for (std::size_t place = 0; place < tournament.Seats.size(); ++place) players.push_back(PlayerData(tournament, place));
    return players;
}
void cTournaments::TellStatistics(const cState& tournament) {
    cJson rows = cJson::array();
    for (std::size_t place = 0; place < tournament.Seats.size(); ++place)
        rows.push_back(cJson::array({tournament.Seats[place].Player, Statistics(tournament, place)}));
    TellAll(tournament, NOTIFY_PLAYER_STATS_UPDATED, cSfsObject().PutText(eRoom::PLAYER_STATS, rows.dump()));
}

cJson cTournaments::RecentTournaments() const {
    cJson list = cJson::array();
    cQuery recent = mStore.Query("SELECT state FROM tournaments WHERE ended > 0 ORDER BY ended DESC, id DESC");
    while (recent.Next()) {
        const cState tournament = tournamentFrom(parseJson(recent.Text(0)));
        cJson players = cJson::array();
        for (const cSeat& seat : tournament.Seats) players.push_back(cJson::array({summaryOf(mStore, seat.Player), seat.Rank}));
        list.push_back(cJson::array({tournament.Id, tournament.Definition, tournament.Started, tournament.Ended, players}));
    }
    return list;
}

std::optional<cSfsObject> cTournaments::ShowDeck(const cRequest& request) {
    cQuery found = mStore.Query("SELECT state FROM tournaments WHERE ended > 0 AND id = ?", request.Parameters.GetInt(eList::TOURNAMENT_ID));
    if (!found.Next()) throw cRefused{ERROR_TOURNAMENT_DOES_NOT_EXIST};
    cState tournament = tournamentFrom(parseJson(found.Text(0)));
    const cSeat* seat = tournament.SeatOf(request.Parameters.GetInt(eList::PLAYER_ID));
    if (!seat) throw cRefused{ERROR_NOT_REGISTERED};
    std::vector<int> spare;
    if (definitionOf(tournament).Type == eTournamentType::CONSTRUCTED) {
        spare = seat->Pool;
        for (const int card : seat->Deck) spare.erase(std::ranges::find(spare, card));
    }
    return cSfsObject().PutText(eList::PLAYER_DECK, cJson::array({seat->Deck, seat->Hero, spare, seat->DeckName}).dump());
}

// ------------------------------------------------------------------ ratings
int cTournaments::RatingOf(int player, int type) const {
    cQuery found = mStore.Query("SELECT rating FROM tournament_ratings WHERE player = ? AND type = ?", player, type);
    return found.Next() ? found.Int(0) : cLadders::FIRST_RATING;
}

void cTournaments::Rate(const cState& tournament, int winner, int loser) {
    for (const eTournamentType type : {eTournamentType::OVERALL, definitionOf(tournament).Type}) {
        const int won = RatingOf(winner, int(type)), lost = RatingOf(loser, int(type));
        for (const auto& [player, rating] : {std::pair(winner, won + cLadders::RatingChange(won, lost, 1)), {loser, lost + cLadders::RatingChange(lost, won, 0)}})
            mStore.Query("INSERT OR REPLACE INTO tournament_ratings (player, type, rating) VALUES (?, ?, ?)", player, int(type), rating).Next();
    }
}

std::optional<cSfsObject> cTournaments::ShowLeaderboard(const cRequest& request) {
    cQuery best = mStore.Query("SELECT player, rating FROM tournament_ratings WHERE type = ? ORDER BY rating DESC, player LIMIT 100",
                               request.Parameters.GetInt(eList::TOURNAMENT_TYPE));
    cJson rows = cJson::array();
    while (best.Next()) rows.push_back(cJson::array({summaryOf(mStore, best.Int(0)), int(rows.size()) + 1, best.Int(1)}));
    return cSfsObject().PutText(eList::LEADERBOARD_DATA, rows.dump());
}

// ------------------------------------------------------------------ finding them
cTournaments::cState* cTournaments::Find(int id) {
    const auto found = mTournaments.find(id);
    return found == mTournaments.end() || found->second.Phase == DESTROYED ? nullptr : &found->second;
}
cTournaments::cState* cTournaments::Of(int player) {
    for (auto& [id, tournament] : mTournaments)
        if (const cSeat* seat = tournament.SeatOf(player); seat && !seat->Score.HasLeft && tournament.Phase < FINISHED) return &tournament;
    return nullptr;
}
cTournaments::cState& cTournaments::Own(const cRequest& request) {
    if (cState* tournament = Of(request.Account.Id)) return *tournament;
    throw cRefused{ERROR_NOT_REGISTERED};
}
cTournaments::cState* cTournaments::OpenIn(int slot) {
    for (auto& [id, tournament] : mTournaments)
        if (tournament.Slot == slot && tournament.Phase <= REGISTRATION) return &tournament;
    return nullptr;
}
void cTournaments::Save(const cState& tournament) {
    mStore.Query("UPDATE tournaments SET state = ?, ended = ? WHERE id = ?", toJson(tournament).dump(), std::max<std::int64_t>(tournament.Ended, 0), tournament.Id).Next();
}
bool cTournaments::IsPresent(const cState& tournament, int player) const {
    const cRoom* room = mGame.Rooms.Find(tournament.Room);
    return room && room->Has(player);
}
