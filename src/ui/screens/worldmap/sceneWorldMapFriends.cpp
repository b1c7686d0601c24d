// Friends from the player's portal, on the places that they have reached.
#include "cResourceMgr.h"
#include "frame/boasts.h"
#include "frame/shortcuts.h"
#include "portal/cPortalMgr.h"
#include "sceneWorldMap.h"
#include "smartfox/clients/cZoneSocialClient.h"

void sceneWorldMap::GetSocialFriendsProgress() {
    const auto& friends = server().ZoneSocialClient.SocialFriendInfo;
    if (!cPortalMgr::GetInstance().HasPortal() || !cPortalMgr::GetInstance().Portal().HasSocialFriends() || friends.empty()) return;
    auto& assets = cResourceMgr::GetInstance();
    std::vector<std::string> pictures;
    for (const cSocialFriendInfo& info : friends) {
        const std::string &address = info.PortalPlayer->ImageUrl, picture = cResourceMgr::GetAssetName(address);
        if (!assets.doesAssetExist(picture) && !assets.isAssetLoading(picture)) pictures.push_back(address);
    }
    const auto ask = Bind([this, players = friendIds()] {
        campaign().SendGetFriendsProgressData(players).Then(Bind([this](const cZoneCampaignClient::cProgressByPlayer& progress) {
            ShowSocialFriendsProgress(progress);
        }));
    });
    if (pictures.empty()) return ask();
    assets.LoadAssets(pictures, [ask](bool success) { if (success) ask(); });
}

// Each at the first place of his that has room for him.
void sceneWorldMap::ShowSocialFriendsProgress(const cZoneCampaignClient::cProgressByPlayer& progress) {
    for (const cSocialFriendInfo& info : server().ZoneSocialClient.SocialFriendInfo) {
        const auto known = progress.find(info.ServerPlayerInfo.PlayerId);
        if (known == progress.end()) continue;
        for (const cMapNodeProgress& entry : known->second) {
            cmpWorldMapNode* const node = entry.MapId == mWorldMap.DefId ? WidgetOf(entry.NodeId) : nullptr;
            if (!node || !node->NodeDef().MainPath || node->IsFriendProgressDisplayed()) continue;
            node->ShowSocialFriendProgress(*info.PortalPlayer);
            break;
        }
    }
}
