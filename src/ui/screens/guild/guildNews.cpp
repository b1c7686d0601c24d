#include "guildNews.h"
#include "frame/shortcuts.h"
#include "RichText.h"
#include "cUtils.h"
#include "guildColumns.h"
#include "popups/playerProfile.h"

static std::string linked(const std::string& kind, int id, const std::string& name) {
    return "<a href='event:" + kind + "," + std::to_string(id) + "'><u>" + ui::EscapeHtml(name) + "</u></a>";
}
static std::string playerLink(const cMessageParameter& parameter) {
    const cServerPlayerInfo player = parameter.GetPlayerValue();
    return linked("playerProfile", player.PlayerId, player.PlayerName);
}
static std::string guildLink(const cGuildInfo& guild) { return linked("guildProfile", guild.GuildId, guild.GuildName); }

cGuildNews newsOf(const cGuildEventLogEntry& entry, int guildId) {
    using enum eGuildEvent;
    const auto& parameters = entry.MessageParams;
    const auto number = [&](std::size_t place) { return parameters.at(place).GetIntValue(); };
    const auto news = [](const char* icon, const std::string& key, const std::vector<std::pair<const char*, std::string>>& values, const char* ending = "") {
        const std::string name = "guild_event_log_message_type_" + key;
        std::string text = L(name + ending);
        for (const auto& [placeholder, value] : values) text = replaceFirst(std::move(text), placeholder, value);
        return cGuildNews{icon, L(name + "_title"), text};
    };
    const auto ofPlayer = [&](const char* key) { return news("icon_news_members", key, {{"[player]", playerLink(parameters.at(0))}}); };
    const auto ofRank = [&](const char* key) {
        return news("icon_news_members", key, {{"[player]", playerLink(parameters.at(0))}, {"[oldrank]", guildStatusName(number(2))}, {"[newrank]", guildStatusName(number(1))}});
    };
    const auto tier = [&](std::size_t place) { return guild::tierName(number(place)); };
    const auto opponent = [&] {
        const cGuildInfo starter = parameters.at(0).GetGuildInfo();
        return starter.GuildId == guildId ? parameters.at(1).GetGuildInfo() : starter;
    };
    switch (entry.MessageType) {
    case MESSAGE_GUILD_CREATED: return news("icon_news_upgrades", "guild_created", {{"[player]", playerLink(parameters.at(0))}});
    case MESSAGE_PLAYER_JOINED: return ofPlayer("player_joined");
    case MESSAGE_PLAYER_LEFT: return ofPlayer("player_left");
    case MESSAGE_PLAYER_KICKED: return ofPlayer("player_kicked");
    case MESSAGE_PLAYER_PROMOTED: return ofRank("player_promoted");
    case MESSAGE_PLAYER_DEMOTED: return ofRank("player_demoted");
    case MESSAGE_GUILD_INVITATION_REJECTED: return ofPlayer("player_rejected_invite");
    case MESSAGE_RECRUIT_MODE_EXPIRED: return news("icon_news_members", "guild_recruit_mode_expired", {});
    case MESSAGE_WAR_ENDED: {
        const bool isWon = parameters.at(2).GetGuildInfo().GuildId == guildId;
        return news(isWon ? "icon_news_warWon" : "icon_news_warLost", isWon ? "war_won" : "war_lost", {{"[guild]", guildLink(opponent())}});
    }
    case MESSAGE_DECLARED_WAR: return news("icon_news_warStarted", "war_declared", {{"[guild]", guildLink(opponent())}});
    case MESSAGE_GUILD_TIER_PROMOTED: return news("icon_news_tierup", "guild_tier_promoted", {{"[newTier]", tier(0)}, {"[oldTier]", tier(1)}});
    case MESSAGE_GUILD_TIER_DEMOTED: return news("icon_news_tierdown", "guild_tier_demoted", {{"[newTier]", tier(0)}, {"[oldTier]", tier(1)}});
    case MESSAGE_GUILD_SEASON_ENDED:
        return news("icon_news_season", "guild_season_ended", {{"[rank]", GetRankString(number(0) + 1)}, {"[tier]", tier(1)}, {"[gems]", std::to_string(number(2))}},
                    number(2) > 0 ? "_won_gems" : "");
    }
    return {"icon_news_placeholder", "", ""};
}

void openNewsLink(std::string_view link) {
    const auto comma = link.find(',');
    if (comma == std::string_view::npos || popups().IsShowingPopup()) return;
    const int id = std::stoi(std::string(link.substr(comma + 1)));
    if (id < 0) return;
    if (link.starts_with("playerProfile")) showPlayerProfile(id);
    else if (link.starts_with("guildProfile")) guild::showGuild(id);
}
