#pragma once
#include "iPlayerServices.h"

// The servers as the player's record sees them.
class cOnlinePlayerServices : public iPlayerServices {
public:
    void SetPlayerData(cJson record, std::optional<std::vector<int>> processedMail, cAnswered answered) override;
    void GetRotatingHeroes(cAnswered answered) override;
    void ChangeLanguage(std::string_view code, cAnswered answered) override;
    void LogError(std::string_view message, const cJson& details) override;
    void SubmitStat(std::string_view name, int value) override;
    cNodeFacts NodeFacts(int map, int node) const override;
    void SetNodeProgress(int map, int node, int progress) override;
    std::size_t BytesToSend(const cJson& record) const override;
    std::optional<int> GuildPoints() const override;
};
