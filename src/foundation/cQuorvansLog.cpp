/*
 * Appends lines to named logs and joins them again into one text, whole or filtered. Reading a log
 * that does not exist gives an empty text or length 0 and does not create it.
 */
#include "cQuorvansLog.h"

void cQuorvansLog::LogMessage(std::string text, unsigned filter, std::string_view log) {
    // Only a line with the error flag alone is copied, not one with 511. The second test stops the
    // call from repeating itself.
    if (filter == FILTER_ERROR && log != ERROR_LOG) LogMessage(text, filter, ERROR_LOG);
    if (filter & FILTER_AI_INFO && OnAiInfoCB) OnAiInfoCB(text);
    // Moves the text away, so it has to follow the two uses above.
    mLogs[std::string(log)].push_back({std::move(text), filter});
}

void cQuorvansLog::ClearLog(std::string_view log) { mLogs[std::string(log)].clear(); }

template<class Wanted> std::string cQuorvansLog::Lines(std::string_view log, std::size_t first, Wanted isWanted) const {
    std::string lines;
    const auto found = mLogs.find(log);
    for (std::size_t i = first; found != mLogs.end() && i < found->second.size(); ++i)
        if (isWanted(found->second[i])) lines += found->second[i].Text + "\n";
    return lines;
}

std::string cQuorvansLog::GetLog(std::string_view log) const {
    return Lines(log, 0, [](const cLoggedString&) { return true; });
}

std::string cQuorvansLog::GetFilteredLog(std::string_view log, std::size_t first) const {
    return Lines(log, first, [this](const cLoggedString& line) { return (line.FilterType & mFilter) != 0; });
}

int cQuorvansLog::LogLength(std::string_view log) const {
    const auto found = mLogs.find(log);
    return found == mLogs.end() ? 0 : static_cast<int>(found->second.size());
}
