#pragma once
#include "cSfsRoomClientBase.h"

struct cGuildWarStatus {                                // of one that is under way
    int OpponentGuildId;
    std::int64_t WarInitiatedTimestamp;
    int PlayerBattlesRemaining;
};

// The room of the player's guild.
class cGuildClient : public cSfsRoomClientBase {
public:
    explicit cGuildClient(cSfsConnection& connection) : cSfsRoomClientBase(connection, "GuildClient", 'h', "Guilds") {}
    struct cGuild {
        int GuildId = -1;                               // -1 outside of a guild
        std::set<int> MemberIds;
        bool IsPlayerAGuildMember(int player) const { return MemberIds.contains(player); }
    } Guild;

    void SendGetWarStatusData() { Send(GET_WAR_STATUS_DATA); }
    cReplyCB<const std::vector<cGuildWarStatus>&> OnGetWarStatusDataCB;

private:
    static constexpr char GET_WAR_STATUS_DATA = 'u';
    void HandleCustomExtensionResponse(char command, const cSfsObject& parameters) override {
        if (command != GET_WAR_STATUS_DATA) ThrowUnknown(command);
        std::vector<cGuildWarStatus> wars;
        for (const cJson& row : Json(parameters, "y")) wars.push_back({asInt(member(row, 0)), asInt(member(row, 1)), asInt(member(row, 2))});
        OnGetWarStatusDataCB.Call(wars);
    }
};
