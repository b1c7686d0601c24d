#include "cOnlinePlayerServices.h"
#include "amf3.h"
#include "portal/cPortalMgr.h"
#include "services/cAmfMgr.h"
#include "services/cLogServices.h"
#include "smartfox/cConnectionMgr.h"
#include "smartfox/clients/cGuildClient.h"
#include "smartfox/clients/cZoneCampaignClient.h"

std::optional<int> cOnlinePlayerServices::GuildPoints() const {
    if (!cGlobals::ConnectionMgr) return std::nullopt;
    const cGuild& guild = *cGlobals::ConnectionMgr->GuildClient.Guild;
    return guild.GuildId == -1 ? std::nullopt : std::optional(guild.GuildPoints);
}

void cOnlinePlayerServices::SetPlayerData(cJson record, std::optional<std::vector<int>> processedMail, cAnswered answered) {
    cAmfMgr::GetInstance().SetPlayerData(std::move(record), processedMail ? cJson(*processedMail) : cJson(nullptr), std::move(answered));
}
void cOnlinePlayerServices::GetRotatingHeroes(cAnswered answered) { cAmfMgr::GetInstance().GetRotatingHeroes(std::move(answered)); }
void cOnlinePlayerServices::ChangeLanguage(std::string_view code, cAnswered answered) {
    cAmfMgr::GetInstance().ChangeLanguage(code, std::move(answered));
}
void cOnlinePlayerServices::LogError(std::string_view message, const cJson& details) { cErrorLogAmfMgr::GetInstance().LogError(message, details); }
void cOnlinePlayerServices::SubmitStat(std::string_view name, int value) {
    if (cPortalMgr::GetInstance().HasPortal()) cPortalMgr::GetInstance().Portal().SubmitStat(name, value);
}

iPlayerServices::cNodeFacts cOnlinePlayerServices::NodeFacts(int map, int node) const {
    if (!cGlobals::ConnectionMgr) return {};
    const cMapNodeInst* inst = cGlobals::ConnectionMgr->ZoneCampaignClient.MapNodes.GetNodeInst(map, node);
    if (!inst) return {};
    const bool isChallenge = inst->NodeData && inst->NodeData->Type == cMapNodeData::TYPE_CHALLENGE;
    return {inst->IsCompleted(), isChallenge && inst->NodeData->GetParam(cMapNodeData::DATA_CHALLENGE_BONUS_EARNED) > 0};
}

void cOnlinePlayerServices::SetNodeProgress(int map, int node, int progress) {
    if (cGlobals::ConnectionMgr) cGlobals::ConnectionMgr->ZoneCampaignClient.MapNodes.UpdateWithNodeProgress({cMapNodeProgress(cJson{map, node, progress, false})});
}
std::size_t cOnlinePlayerServices::BytesToSend(const cJson& record) const { return encodeAmf3(record).size(); }
