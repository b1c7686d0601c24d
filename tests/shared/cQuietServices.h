// A player's services that agree to everything, for screens without a server.
#pragma once
#include "iPlayerServices.h"

struct cQuietServices : iPlayerServices {
    void SetPlayerData(cJson, std::optional<std::vector<int>>, cAnswered answered) override { answered({}); }
    void GetRotatingHeroes(cAnswered answered) override { answered({}); }
    void ChangeLanguage(std::string_view, cAnswered answered) override { answered({}); }
    void LogError(std::string_view, const cJson&) override {}
    void SubmitStat(std::string_view, int) override {}
    cNodeFacts NodeFacts(int, int) const override { return {}; }
    std::optional<int> GuildPoints() const override { return {}; }
};
