#include "cmpSocialCheckBoxPostToWall.h"
#include "cDefDataMgr.h"
#include "cSocialDefs.h"
#include "frame/cQuorvansUiConstants.h"
#include "frame/shortcuts.h"
#include "portal/cPortalMgr.h"

static ui::Ref<cKivoLabel> label() {
    const cKivoLabelStyleDef& style = cQuorvansUiConstants::LabelStyleBodyKomika;
    return ui::New<cKivoLabel>(style.FontName, Scale(18), cKivoLabelOptions{.fontColor = style.Color, .text = L("social_share_reward_with_friends")});
}

bool cmpSocialCheckBoxPostToWall::IsOffered() {
    return cPortalMgr::GetInstance().HasPortal() && portal().HasWallposts() && portal().SelfPortalPlayer();
}

cmpSocialCheckBoxPostToWall::cmpSocialCheckBoxPostToWall(const std::string& type, const cReplacements& replacements)
    : cKivoCheckBox(label(), "check", [this](cKivoCheckBox&) { portal().SetAllowWallposts(mType, Selected()); },
                    {.boxOutlineSize = 2, .boxSize = int(Scale(18)), .gap = int(Scale(6)), .imageBitmapDataScale = .5,
                     .imageBottom = 2, .imageLeft = -2, .selected = portal().IsAllowWallposts(type)}) {
    AllowMouseOverVisualChanges = false;
    MouseOverSound = cKivoSounds::MOUSE_DEFAULT_MOUSEOVER;
    SetData(type, replacements);
}

cPortalInst::cSocialPost cmpSocialCheckBoxPostToWall::Compose(const std::string& type, const cReplacements& replacements) {
    const std::string key = "social_wallpost_" + type;
    const auto player = portal().SelfPortalPlayer();
    std::string message = L(key + "_message");
    if (player) message = replaceFirst(std::move(message), "[playerName]", player->FirstName.empty() ? player->UserName : player->FirstName);
    for (const auto& [placeholder, value] : replacements) message = replaceFirst(std::move(message), placeholder, value);
    return {.Title = L(key + "_title"), .Message = std::move(message), .Image = {}, .ActionText = L(key + "_action_text")};
}

void cmpSocialCheckBoxPostToWall::SetData(const std::string& type, const cReplacements& replacements) {
    const cWallpostRewardDef& reward = game().GetWallpostRewardByType(type);
    mType = type;
    mPost = Compose(type, replacements);
    mPost.Image = reward.ImageUrl;
    mPost.ActionText = replaceFirst(std::move(mPost.ActionText), "[amount]", std::to_string(reward.RewardAmount));
    mPost.Reward = reward.DefId;
}

void cmpSocialCheckBoxPostToWall::PostToWall() {
    if (Selected() && portal().HasWallposts()) portal().SocialPostToFeed(mPost, nullptr);
}
