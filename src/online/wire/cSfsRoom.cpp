#include "cSfsRoom.h"
#include "cGameError.h"

namespace {
// Lists without names of their own: a shorter one makes no sense, a longer one comes from a newer server.
cSfsObject named(cSfsArray fields, std::initializer_list<const char*> names) {
    if (fields.size() < names.size()) throw cGameError("A message lacks a value", {{"fields", fields.size()}});
    cSfsObject object;
    auto field = fields.begin();
    for (const char* name : names) object.Put(name, std::move(*field++));
    return object;
}

// Variables have kinds of their own, beside the value's type.
struct cKind {
    enum eKind : std::int8_t { NONE, BOOL, INT, DOUBLE, TEXT, OBJECT, ARRAY };
    eKind operator()(std::monostate) const { return NONE; }
    eKind operator()(bool) const { return BOOL; }
    template<std::integral T> eKind operator()(T) const { return INT; }
    template<std::floating_point T> eKind operator()(T) const { return DOUBLE; }
    eKind operator()(const std::string&) const { return TEXT; }
    eKind operator()(const cSfsObject&) const { return OBJECT; }
    eKind operator()(const cSfsArray&) const { return ARRAY; }
    template<class T> eKind operator()(const std::vector<T>&) const { throw cGameError("No variable can hold this"); }
};

cSfsArray encodeVariables(const cSfsObject& variables, const cSfsArray& after) {
    cSfsArray list;
    for (const auto& [name, value] : variables.Entries()) {
        const cKind::eKind kind = std::visit(cKind(), static_cast<const cSfsAnyValue&>(value));
        cSfsArray variable{name, std::int8_t(kind), kind == cKind::INT ? cSfsValue(variables.GetInt(name)) : value};
        variable.insert(variable.end(), after.begin(), after.end());
        list.emplace_back(std::move(variable));
    }
    return list;
}
}

cSfsObject readSfsVariables(const cSfsArray& list) {
    cSfsObject variables;
    for (const cSfsValue& entry : list) {
        const auto* fields = std::get_if<cSfsArray>(&entry);
        if (!fields) throw cGameError("A message lacks a variable");
        const cSfsObject variable = named(*fields, {"name", "kind", "value"});
        variables.Put(variable.GetText("name"), variable.Entries()[2].Value);
    }
    return variables;
}

void applySfsVariables(cSfsObject& variables, const cSfsObject& changed) {
    for (const auto& [name, value] : changed.Entries()) {
        if (std::holds_alternative<std::monostate>(value)) variables.Remove(name);
        else variables.Put(name, value);
    }
}

cSfsArray cSfsUser::Encode() const {
    constexpr std::int16_t NO_NUMBER = 0;               // only games among the rooms number their players
    return {Id, Name, std::int16_t(Privilege), NO_NUMBER, EncodeVariables()};
}
cSfsArray cSfsUser::EncodeVariables(const cSfsObject& variables) { return encodeVariables(variables, {}); }
cSfsUser cSfsUser::Read(cSfsArray fields) {
    const cSfsObject user = named(std::move(fields), {"id", "name", "privilege", "number", "variables"});
    return {user.GetInt("id"), user.GetText("name"), user.GetInt("privilege"), readSfsVariables(user.GetArray("variables"))};
}

cSfsArray cSfsRoom::Encode() const {
    constexpr bool IS_GAME = false, IS_HIDDEN = false, HAS_PASSWORD = false;
    return {Id, Name, Group, IS_GAME, IS_HIDDEN, HAS_PASSWORD, std::int16_t(Users), std::int16_t(MostUsers), EncodeVariables(Variables)};
}
cSfsArray cSfsRoom::EncodeVariables(const cSfsObject& variables) {
    constexpr bool IS_PRIVATE = false, IS_PERSISTENT = false;
    return encodeVariables(variables, {IS_PRIVATE, IS_PERSISTENT});
}
cSfsRoom cSfsRoom::Read(cSfsArray fields) {
    const cSfsObject room = named(std::move(fields), {"id", "name", "group", "isGame", "isHidden", "hasPassword", "users", "most", "variables"});
    return {room.GetInt("id"), room.GetInt("users"), room.GetText("name"), room.GetText("group"), readSfsVariables(room.GetArray("variables")),
            room.GetInt("most")};
}
