// What the guild's news say.
#pragma once
#include "smartfox/guild/cGuild.h"

struct cGuildNews {
    std::string Icon, Title, Html;                      // names are links
};
cGuildNews newsOf(const cGuildEventLogEntry& entry, int guildId);
void openNewsLink(std::string_view link);               // "playerProfile,12"
