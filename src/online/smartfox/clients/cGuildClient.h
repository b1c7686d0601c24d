#pragma once
#include "cChatClient.h"

struct cGuildWarStatus {                                // of one that is under way
    int OpponentGuildId;
    std::int64_t WarInitiatedTimestamp;
    int PlayerBattlesRemaining;
};

// The room of the player's guild.
class cGuildClient : public cChatClient {
public:
    explicit cGuildClient(cSfsConnection& connection) : cChatClient(connection, "GuildClient", 'h', "Guilds", "chat_room_guild") {}
    struct cGuild {
        int GuildId = -1;                               // -1 outside of a guild
        int Rank = 1000;                                // among all guilds; 1 is the first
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
