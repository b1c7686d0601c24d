// What the player's record needs of the servers.
#pragma once
#include "cServiceResult.h"
#include "json.h"
#include <functional>
#include <optional>

class iPlayerServices {
public:
    virtual ~iPlayerServices() = default;
    using cAnswered = std::function<void(const cServiceResult&)>;

    // Calls are answered one at a time, in the order in which they were made.
    virtual void SetPlayerData(cJson record, std::optional<std::vector<int>> processedMail, cAnswered answered) = 0;
    virtual void GetRotatingHeroes(cAnswered answered) = 0;
    virtual void ChangeLanguage(std::string_view code, cAnswered answered) = 0;
    virtual void LogError(std::string_view message, const cJson& details) = 0;
    virtual void SubmitStat(std::string_view name, int value) = 0;          // to the portal

    // What the game server knows of the player, for the cards that it unlocks.
    struct cNodeFacts { bool IsCompleted = false, HasChallengeBonus = false; };
    virtual cNodeFacts NodeFacts(int map, int node) const = 0;
    virtual void SetNodeProgress(int /*map*/, int /*node*/, int /*progress*/) {}        // only here, until the server tells otherwise
    virtual std::size_t BytesToSend(const cJson& /*record*/) const { return 0; }
    virtual std::optional<int> GuildPoints() const = 0;                     // none outside of a guild
};
