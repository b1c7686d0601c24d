/*
 * Decodes a JSON object into a flat list of parameters and answers lookups by the number of the
 * key. Anything but an object gives an empty list. Both getters throw with the full list of
 * parameters when they find nothing usable.
 */
#include "cParams.h"
#include "cGameError.h"
#include "json.h"

namespace {
std::string textOf(const cParam& entry) {
    if (entry.IsNull) return "null";
    return entry.IsText ? entry.Text : std::to_string(entry.Number);
}
} // namespace

cParams::cParams(const cJson& object) {
    if (!object.is_object()) return;
    mEntries.reserve(object.size());
    for (const auto& [key, value] : object.items()) {
        // Lookups compare numbers alone, so two names with the same number could not be told apart
        // later.
        if (Find(cKey(std::string_view(key)))) throw cGameError("The parameter " + key + " has the number of another one. Call it differently.");
        mEntries.push_back({.Key = key,
                            .Number = wholeOrZero(value),
                            .Text = value.is_string() ? value.get<std::string>() : std::string(),
                            .IsText = value.is_string(),
                            .IsNull = value.is_null()});
    }
}

int cParams::GetParameterInteger(cKey key, std::string_view owner) const {
    // A text entry counts as found and gives 0; only a missing or null one throws.
    if (const cParam* entry = Find(key); entry && !entry->IsNull) return entry->Number;
    std::string message = "Error getting parameter on " + std::string(owner) + ". Tried to get: '" + std::string(key.Text) +
                          "' current parameters: ";
    for (const cParam& entry : mEntries) message += " '" + entry.Key + "' = " + textOf(entry) + ".";
    throw cGameError(message);
}

const std::string& cParams::GetParameterString(cKey key, std::string_view owner) const {
    // A number other than 0 passes with an empty text, while the number 0 and an empty text throw
    // like a missing entry.
    if (const cParam* entry = Find(key); entry && (entry->Number != 0 || !entry->Text.empty())) return entry->Text;
    std::string message = "Error getting parameter on " + std::string(owner) + ".  Tried to get: '" + std::string(key.Text) +
                          "' current parameterObject: '";
    for (const cParam& entry : mEntries) message += " '" + entry.Key + "' = '" + textOf(entry) + "'";
    throw cGameError(message);
}
