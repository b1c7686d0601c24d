#pragma once
#include "cDeckDef.h"
#include "campaign.h"

// Deals the cards for a battle that the game server has started, and opens the screen of battles.
void openCampaignBattle(const cWorldMap& map, const cWorldMapNode& node, const cDeckDef& playerDeck, const cZoneCampaignClient::cStartBattleReply& reply,
                        int survivalScoreBefore = -1, const std::vector<std::pair<int, int>>& friendScores = {});
