#include "boasts.h"
#include "cBattleData.h"
#include "cDefDataMgr.h"
#include "cNodeBattleData.h"
#include "cSocialDefs.h"
#include "cTutorialSequenceMgr.h"
#include "cUtils.h"
#include "cWorldMap.h"
#include "popups/cmpSocialCheckBoxPostToWall.h"
#include "portal/cPortalMgr.h"
#include "shortcuts.h"
#include "smartfox/cConnectionMgr.h"
#include "smartfox/clients/cZoneCampaignClient.h"
#include "smartfox/clients/cZoneSocialClient.h"

static cZoneSocialClient& social() { return server().ZoneSocialClient; }
static cZoneCampaignClient& campaign() { return server().ZoneCampaignClient; }

std::vector<int> friendIds() {
    std::vector<int> ids;
    for (const cSocialFriendInfo& each : social().SocialFriendInfo) ids.push_back(each.ServerPlayerInfo.PlayerId);
    return ids;
}

// Of several friends whom he has passed, chance picks one.
static void boast(const std::string& type, const std::vector<int>& passed, const std::string& survivalName = {}) {
    if (passed.empty()) return;
    const int chosen = passed[std::size_t(RandomIntFromRange(0, int(passed.size())))];
    const auto& friends = social().SocialFriendInfo;
    const auto other = std::ranges::find_if(friends, [chosen](const auto& info) { return info.ServerPlayerInfo.PlayerId == chosen; });
    if (other == friends.end()) return;
    auto post = cmpSocialCheckBoxPostToWall::Compose(type, {{"[friendName]", other->PortalPlayer->UserName}, {"[survivalName]", survivalName}});
    if (const cFriendWallpostDef* def = game().GetFriendWallpostDefByType(type)) post.Image = def->ImageUrl;
    portal().SocialPostToFeed(post, nullptr);
}

bool canBoast() { return !cTutorialSequenceMgr::IsRunning() && cmpSocialCheckBoxPostToWall::IsOffered(); }

// The server lists [player, value]. Whoever still has the first value has never played for it.
static std::vector<int> passedIn(const cJson& list, int before, int now, int firstValue) {
    std::vector<int> passed;
    for (const cJson& entry : list)
        if (const int value = asInt(member(entry, 1)); value != firstValue && value >= before && value < now) passed.push_back(asInt(member(entry, 0)));
    return passed;
}

void boastOfStars(int before, int now) {
    if (portal().CachedAppFriends().empty()) return;
    social().SendGetSocialFriendStars(friendIds()).Then([before, now](const cJson& list) {
        boast("star_progress_brag", passedIn(list, before, now, 0));
    });
}

void boastOfRating(int before, int now, std::function<void()> then) {
    constexpr int FIRST_RATING = 1500;
    if (social().SocialFriendInfo.empty()) return then();
    social().SendGetSocialFriendPvpRatings(friendIds()).Then([before, now, then = std::move(then)](const cJson& list) {
        boast("pvp_rating_brag", passedIn(list, before, now, FIRST_RATING));
        then();
    });
}

void boastOfProgress(const cWorldMapBattleData& battle, std::function<void()> then) {
    if (!battle.NodeDef->MainPath || social().SocialFriendInfo.empty()) return then();
    campaign().SendGetFriendsProgressData(friendIds()).Then([map = battle.MapDef->DefId, node = battle.NodeDef->DefId, then = std::move(then)](const auto& progress) {
        std::vector<int> passed;
        for (const auto& [player, places] : progress)
            if (std::ranges::any_of(places, [&](const cMapNodeProgress& place) { return place.MapId == map && place.NodeId == node; })) passed.push_back(player);
        boast("campaign_progress_brag", passed);
        then();
    });
}

void boastOfSurvival(const cWorldMapBattleData& battle, std::function<void()> then) {
    if (battle.SocialFriendSurvivalScores.empty()) return then();
    std::vector<int> ids;
    for (const auto& [player, score] : battle.SocialFriendSurvivalScores) ids.push_back(player);
    const int map = battle.MapDef->DefId, node = battle.NodeDef->DefId;
    const cMapNodeInst* place = campaign().MapNodes.GetNodeInst(map, node);
    const int now = place && place->NodeData ? place->NodeData->GetParam(cMapNodeData::DATA_SURVIVAL_CURRENT_LEVEL) : 1;
    const std::string name = L("survival_" + std::to_string(battle.NodeDef->Data<cNodeBattleData>()->SurvivalData->SurvivalDefId) + "_name");
    campaign().SendGetSurvivalNodeFriendLeaderboard(map, node, ids).Then([now, before = battle.SurvivalScoreBeforeBattle, scores = battle.SocialFriendSurvivalScores, name,
                                              then = std::move(then)](const cZoneCampaignClient::cLeaderboard& entries) {
        std::vector<int> passed;
        for (const auto& entry : entries)
            if (entry.Score < now && std::ranges::any_of(scores, [&](const auto& known) { return known.first == entry.PlayerId && known.second >= before; }))
                passed.push_back(entry.PlayerId);
        boast("survival_score_brag", passed, name);
        then();
    });
}
