/*
 * Draws the session number, puts together the data for logins and fills the text tables. The
 * number must be drawn before that data is asked for, or it goes out as -1.
 */
#include "cGlobals.h"
#include "cConstants.h"
#include "json.h"
#include <random>

void cGlobals::GenerateSessionId() {
    if (SessionId == -1) SessionId = static_cast<std::int32_t>(std::random_device()());
}

cJson cGlobals::GetRegisterData() {
    return {{"language", Language}, {"sessionId", SessionId}, {"clientVersion", cConstants::QUORVANS_CLIENT_VERSION}};
}

void cGlobals::InitLocalizationData(const cDataFiles& files) {
    static cTextTable otherTexts;
    static std::string builtFor;
    const auto read = [&files](const std::string& language) {
        cTextTable table;
        const auto records = readTextRecords(files("localizations.id." + language));
        for (std::size_t i = 1; i < records.size(); ++i)        // the first one names the columns
            if (records[i].size() > 1) table[records[i][1]] = records[i].size() > 2 ? cleanedText(records[i][2]) : "";
        return table;
    };
    // English is read once and kept, whatever the language is.
    if (EngLocData.empty()) EngLocData = read("eng");
    if (builtFor == Language) return;
    // Refilled in place, so a pointer to this table stays valid but its texts change.
    if (Language != "eng") otherTexts = read(Language);
    LocData = Language == "eng" ? &EngLocData : &otherTexts;
    builtFor = Language;
}
