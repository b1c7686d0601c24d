#include "tournamentState.h"
#include "cDefDataMgr.h"
#include <cmath>

const cTournamentDef& definitionOf(const cTournamentState& tournament) { return *cGlobals::GameData->GetTournamentDef(tournament.Definition); }
int scheduled(const cTournamentState& tournament, eTournamentSchedule what) { return asInt(member(tournament.Schedule, std::size_t(what))); }
int roundsOf(const cTournamentState& tournament) {
    return tournament.Rounds > 0 ? tournament.Rounds : GetNumberOfRoundsForNumberOfPlayers(int(tournament.Seats.size()));
}
int sentSeconds(double time) { return int(std::ceil(time)); }

// ------------------------------------------------------------------ as it rests
namespace {
// The one list of what is stored of each.
template<class Value, class Visitor> void fields(Value& value, Visitor&& visit) {
    using cKind = std::remove_const_t<Value>;
    if constexpr (std::is_same_v<cKind, cTournamentScore>) {
        visit("wins", value.Wins), visit("losses", value.Losses), visit("battlesWon", value.BattlesWon), visit("battles", value.Battles);
        visit("opponents", value.Opponents), visit("hadBye", value.HadBye), visit("hasLeft", value.HasLeft);
    } else if constexpr (std::is_same_v<cKind, cTournamentSeat>) {
        visit("player", value.Player), visit("isCompanion", value.IsCompanion), visit("keepsCards", value.KeepsCards), visit("hasDeck", value.HasDeck);
        visit("hasPacks", value.HasPacks), visit("hasGone", value.HasGone);
        visit("pool", value.Pool), visit("deck", value.Deck), visit("hero", value.Hero), visit("deckName", value.DeckName);
        visit("rank", value.Rank), visit("score", value.Score);
    } else if constexpr (std::is_same_v<cKind, cTournamentPairing>) {
        visit("seats", value.Seats), visit("wins", value.Wins), visit("state", value.State), visit("end", value.End), visit("faults", value.Faults), visit("battle", value.Battle);
    } else if constexpr (std::is_same_v<cKind, cTournamentDraft>) {
        visit("pack", value.Pack), visit("pick", value.Pick), visit("end", value.End), visit("offers", value.Offers), visit("chosen", value.Chosen);
    } else {
        visit("id", value.Id), visit("definition", value.Definition), visit("slot", value.Slot), visit("place", value.Place);
        visit("schedule", value.Schedule), visit("phase", value.Phase), visit("phaseEnd", value.PhaseEnd), visit("roundEnd", value.RoundEnd);
        visit("closing", value.Closing), visit("started", value.Started), visit("ended", value.Ended), visit("hero", value.Hero);
        visit("rounds", value.Rounds), visit("round", value.Round), visit("seats", value.Seats), visit("matches", value.Matches), visit("draft", value.Draft), visit("room", value.Room);
    }
}
}

template<class Value> concept cStoredPart = std::is_same_v<Value, cTournamentScore> || std::is_same_v<Value, cTournamentSeat> ||
    std::is_same_v<Value, cTournamentPairing> || std::is_same_v<Value, cTournamentDraft> || std::is_same_v<Value, cTournamentState>;

// The JSON library finds these by their names.
template<cStoredPart Value> static void to_json(cJson& json, const Value& value) {
    json = cJson::object();
    fields(value, [&json](const char* name, const auto& field) { json[name] = field; });
}
template<cStoredPart Value> static void from_json(const cJson& json, Value& value) {
    fields(value, [&json](const char* name, auto& field) {
        if (has(json, name)) json.at(name).get_to(field);               // an older server knew less
    });
}

cJson toJson(const cTournamentState& tournament) { return tournament; }
cTournamentState tournamentFrom(const cJson& json) { return json.get<cTournamentState>(); }
