#pragma once
#include "smartfox/clients/cZoneCampaignClient.h"

class cCardBattle;

// Counts a won battle in the player's record, and tells him what it has brought. The popups wait for the map, which shows one
// after the other.
void queueCampaignPopups(const cCardBattle& battle, const cZoneCampaignClient::cEndBattleReply& reply);
