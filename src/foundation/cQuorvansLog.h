// Named logs in memory, each line with the subjects that it belongs to.
#pragma once
#include <functional>
#include <map>
#include <string>
#include <string_view>
#include <vector>

// Keeps lines in memory under the name of their log, each with a set of subject flags. Writing
// creates a log when needed, and the filtered reading returns the lines that share at least one
// flag with the current filter.
class cQuorvansLog {
public:
    enum eFilter : unsigned {
        FILTER_SYSTEM = 1, FILTER_ERROR = 2, FILTER_PHASE_INFO = 4, FILTER_CREATURE_ATTACKS = 8, FILTER_CREATURE_ABILITIES = 16,
        // Each subject is one bit, so they can be combined; 511 is the sum of all nine.
        FILTER_CREATURE_INFO = 32, FILTER_HERO_ABILITIES = 64, FILTER_HERO_INFO = 128, FILTER_AI_INFO = 256, FILTER_SHOW_IN_ALL = 511
    };
    static constexpr std::string_view DEFAULT_LOG = "DefaultLog", ERROR_LOG = "ErrorLog";

    void LogMessage(std::string text, unsigned filter = FILTER_SHOW_IN_ALL, std::string_view log = DEFAULT_LOG);
    void ClearLog(std::string_view log = DEFAULT_LOG);
    std::string GetLog(std::string_view log = DEFAULT_LOG) const;
    // `first` counts all lines, not just the matching ones, so an earlier LogLength gives only
    // what came since.
    std::string GetFilteredLog(std::string_view log = DEFAULT_LOG, std::size_t first = 0) const;
    int LogLength(std::string_view log = DEFAULT_LOG) const;
    void ToggleFilterFlag(unsigned bits) { mFilter ^= bits; }
    std::function<void(const std::string& text)> OnAiInfoCB;         // each line with FILTER_AI_INFO

private:
    struct cLoggedString { std::string Text; unsigned FilterType = 0; };
    template<class Wanted> std::string Lines(std::string_view log, std::size_t first, Wanted isWanted) const;

    std::map<std::string, std::vector<cLoggedString>, std::less<>> mLogs;
    // Starts with no subject, so the filtered log is empty until a flag is toggled.
    unsigned mFilter = 0;
};
