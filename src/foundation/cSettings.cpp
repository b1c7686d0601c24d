/*
 * Collects the settings from the defaults, then the file, then the command line, so that the later
 * source wins. Both sources look names up in one table and store through Set, which turns the text
 * into the type of the field. An unknown name is an error in the file, but on the command line it
 * stays for the program itself.
 */
#include "cSettings.h"
#include "cGameError.h"
#include "cUtils.h"
#include "json.h"
#include <cstdlib>
#include <map>
#include <variant>

namespace {
using cField = std::variant<std::string cSettings::*, bool cSettings::*>;
const std::map<std::string, cField> FIELDS{{"server", &cSettings::server},
                                           {"passwordSalt", &cSettings::passwordSalt},
                                           {"storeKey", &cSettings::storeKey},
                                           {"language", &cSettings::language},
                                           {"sound", &cSettings::sound}};
} // namespace

cSettings::cSettings(const std::filesystem::path& folder, std::vector<std::string>& arguments) {
    const std::filesystem::path file = folder / "settings.json";
    if (std::filesystem::exists(file)) {
        const cJson settings = [&file] {
            try {
                return parseJson(readFile(file));
            } catch (const cGameError& fault) {
                // Parsing knows nothing of the path, so it is added here for the message.
                throw cGameError(file.string() + ": " + fault.what());
            }
        }();
        for (const auto& [name, value] : settings.items()) {
            if (!FIELDS.contains(name)) throw cGameError(file.string() + " holds \"" + name + "\", which is no setting");
            Set(name, asText(value));
        }
    }
    for (auto argument = arguments.begin(); argument != arguments.end();) {
        const std::size_t equals = argument->find('=');
        // For "--sound=false" the sign is at 7, and 5 characters from 2 on give "sound". Without a
        // sign the length is huge and the rest of the argument is taken.
        const std::string name = argument->starts_with("--") ? argument->substr(2, equals - 2) : "";
        if (!FIELDS.contains(name)) {
            ++argument;
            continue;
        }
        auto value = argument;
        // Moves on to the next argument only when there is no equals sign.
        if (equals == std::string::npos && ++value == arguments.end()) throw cGameError("--" + name + " needs a value");
        Set(name, value == argument ? value->substr(equals + 1) : *value);
        // Removes one argument or two, and goes on from the iterator that erase returns because
        // the old ones are no longer valid.
        argument = arguments.erase(argument, value + 1);
    }
}

void cSettings::Set(const std::string& name, const std::string& value) {
    // Both callers have checked the name, so the lookup finds it.
    const auto* text = std::get_if<std::string cSettings::*>(&FIELDS.at(name));
    if (text) {
        this->**text = value;
    } else if (value == "true" || value == "false") {
        this->*std::get<bool cSettings::*>(FIELDS.at(name)) = value == "true";
    } else {
        throw cGameError("The setting \"" + name + "\" is true or false, not \"" + value + "\"");
    }
}

std::filesystem::path cSettings::PlayerFolder() {
    const char* data = std::getenv("XDG_DATA_HOME");
    // A relative path is passed over in favour of the home folder.
    if (data && std::filesystem::path(data).is_absolute()) return std::filesystem::path(data) / "quorvans";
    const char* home = std::getenv("HOME");
    if (!home) throw cGameError("There is no home folder to keep the game's data in");
    return std::filesystem::path(home) / ".local/share/quorvans";
}
