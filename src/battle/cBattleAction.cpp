#include "cBattleMgr.h"
#include "json.h"
#include <charconv>

namespace {

constexpr std::array<std::string_view, 9> TYPE_TO_STRING{"CAST", "DISCARD", "ABILITY", "REMOVE_CORPSE", "END_TURN", "DEFEND_CREATURE",
                                                         "MOVE_CREATURE", "FORFEIT", "START_TURN"};
constexpr std::array<std::string_view, 4> CASTING_TYPE_TO_STRING{"CREATURE", "GEAR", "RUNE", "SPELL"};

std::string valueText(int value) { return std::to_string(value); }
std::string valueText(eTeam value) { return std::to_string(int(value)); }
std::string valueText(bool value) { return value ? "true" : "false"; }

// A number is one signed byte on the wire. Ids of gear need the whole byte.
cJson messageValue(int value) { return std::int8_t(value); }
cJson messageValue(eTeam value) { return int(value); }
cJson messageValue(bool value) { return value; }

void read(int& value, std::string_view text) { value = parseInt(std::string(text)); }
void read(eTeam& value, std::string_view text) { value = eTeam(parseInt(std::string(text))); }
void read(bool& value, std::string_view text) { value = text == "true"; }

int numberOr(const cJson& value, int missing) { return value.is_number_integer() ? asInt(value) : missing; }
void read(int& value, const cJson& field) { value = numberOr(field, -1); }
void read(eTeam& value, const cJson& field) { value = eTeam(numberOr(field, -1)); }
void read(bool& value, const cJson& field) { value = field.is_boolean() && field.get<bool>(); }

std::string textOrNone(const cJson& value) { return value.is_string() ? value.get<std::string>() : std::string(); }

} // namespace

struct cBattleAction::cField {
    char Key;                                            // in a message
    std::string_view Label;                              // in a line for people
    std::variant<int cBattleAction::*, eTeam cBattleAction::*, bool cBattleAction::*> Member;
};

std::span<const cBattleAction::cField> cBattleAction::Fields(eType type) {
    using cAction = cBattleAction;
    static const cField team{'t', ", TargetTeam: ", &cAction::TargetTeam}, slot{'s', ", TargetSlot: ", &cAction::TargetSlot},
        hero{'h', ", TargetHero: ", &cAction::TargetHero}, ability{'d', ", TargetAbility: ", &cAction::TargetAbility},
        gear{'g', ", TargetGear: ", &cAction::TargetGear}, hand{'i', ", HandIndex: ", &cAction::HandIndex};
    static const cField cast[]{{'c', ", CastingType: ", &cAction::CastingType}, hand, team, slot, hero, ability, gear};
    static const cField discard[]{hand, {'w', ",", &cAction::WasBanish}};
    static const cField use[]{{'m', ", AbilityIndex: ", &cAction::AbilityIndex}, team, slot, hero, gear, ability};
    static const cField ownSlot[]{{'s', ", Slot: ", &cAction::Slot}};
    static const cField move[]{{'n', ", SourceSlot: ", &cAction::SourceSlot}, slot};
    static const cField time[]{{'z', ", Time: ", &cAction::Time}};
    switch (type) {
    case CAST: return cast;
    case DISCARD: return discard;
    case ABILITY: return use;
    case REMOVE_CORPSE: case DEFEND_CREATURE: return ownSlot;
    case MOVE_CREATURE: return move;
    case START_TURN: return time;
    case END_TURN: case FORFEIT: return {};
    }
    return {};
}

cActionPtr cBattleAction::Create(int type) {
    if (type < 0 || std::size_t(type) >= TYPE_TO_STRING.size()) throw cGameError("Undefined battle action type: " + std::to_string(type));
    return std::make_shared<cBattleAction>(eType(type), eTeam::None);
}

void cBattleAction::FindCard() {
    const bool isSide = Team == eTeam::T0 || Team == eTeam::T1;
    if (Type != CAST || !isSide || !cGlobals::BattleManager) return;
    const auto& hand = manager().CurrentBattle().Player(Team).Hand;
    if (HandIndex >= 0 && std::size_t(HandIndex) < hand.size()) CardDefId = hand[std::size_t(HandIndex)];
}

// ------------------------------------------------------------------ log
std::string cBattleAction::ToLogString() const {
    std::string text = std::to_string(Type) + "," + valueText(Team);
    for (const cField& field : Fields(Type)) text += "," + std::visit([&](auto member) { return valueText(this->*member); }, field.Member);
    return text;
}

cActionPtr cBattleAction::CreateFromLogString(std::string_view text) {
    const auto next = [&] {
        const std::string_view field = text.substr(0, text.find(','));
        text.remove_prefix(std::min(text.size(), field.size() + 1));
        return field;
    };
    int type = -1;
    read(type, next());
    cActionPtr action = Create(type);
    read(action->Team, next());
    for (const cField& field : Fields(action->Type)) std::visit([&](auto member) { read((*action).*member, next()); }, field.Member);
    action->FindCard();
    return action;
}

// ------------------------------------------------------------------ message
cJson cBattleAction::ToSFSObject() const {
    cJson message{{"a", int(Type)}, {"b", int(Team)}, {"p", InitialHash}, {"q", FinalHash}, {"e", WaitForAttackAnimation}};
    for (const cField& field : Fields(Type))
        message[std::string(1, field.Key)] = std::visit([&](auto member) { return messageValue(this->*member); }, field.Member);
    return message;
}

cActionPtr cBattleAction::CreateFromSFSObject(const cJson& message) {
    cActionPtr action = Create(numberOr(member(message, "a"), -1));
    read(action->Team, member(message, "b"));
    action->InitialHash = textOrNone(member(message, "p"));
    action->FinalHash = textOrNone(member(message, "q"));
    read(action->WaitForAttackAnimation, member(message, "e"));
    action->CameFromRemotePlayer = true;
    for (const cField& field : Fields(action->Type))
        std::visit([&](auto value) { read((*action).*value, member(message, std::string(1, field.Key))); }, field.Member);
    if (action->TargetGear) action->TargetSlot &= 0xff;
    action->FindCard();
    return action;
}

// ------------------------------------------------------------------ for people
std::string cBattleAction::toString() const {
    std::string text = "Team: " + valueText(Team) + ", Type: " + std::string(TYPE_TO_STRING[std::size_t(Type)]);
    for (const cField& field : Fields(Type)) {
        text += field.Label;
        if (field.Key == 'c' && std::size_t(CastingType) < CASTING_TYPE_TO_STRING.size()) text += CASTING_TYPE_TO_STRING[std::size_t(CastingType)];
        else text += std::visit([&](auto member) { return valueText(this->*member); }, field.Member);
    }
    if (Type == CAST) text += ", CardDefId: " + std::to_string(CardDefId);
    return Type == FORFEIT ? text + " FORFEIT" : text;
}
