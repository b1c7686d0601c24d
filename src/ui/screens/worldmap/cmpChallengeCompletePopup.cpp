#include "cmpChallengeCompletePopup.h"
#include "cmpBonusRewardBanner.h"
#include "rewardLook.h"

using Look = cQuorvansUiConstants;

cmpChallengeCompletePopup::cmpChallengeCompletePopup(const cWorldMap& map, const cWorldMapNode& node, const cBattleReward& reward, const std::optional<cBattleReward>& bonus)
    : cmpCampaignPopup({.SecondsAlone = .85 * UP, .EaseAlone = ui::ease::QuadOut}) {
    constexpr double BANNER_GAP = 18;
    auto frame = mUiFactory.CreateImage(0, 0, "frame_campaigncomplete");
    Write(*frame, {100, 27, 351, 50}, Look::LabelStyleHeaderKelmScot, 32, {L("challenge_complete_text")});
    Write(*frame, {85, 150, 380, 40}, Look::LabelStyleGoldKelmScot, 30, {L("challenge_complete_popup_your_reward")});
    CreateReward(*frame, reward);
    CreateShareCheckbox(*frame, node);
    AddButton(*frame, {200.5, 378}, Look::BUTTON_SIZE_60_150_GREEN, "okay", L("okay"), [this] { CloseForNext(mShareCheckbox.get()); });

    cKivoGroup::cElements parts{frame};
    const auto& goal = node.Data<cNodeBattleData>()->ChallengeData->BonusCondition;
    if (bonus && goal)
        parts.push_back(ui::New<cmpBonusRewardBanner>(map, node, cmpBonusRewardBanner::cTexts{L("bonus_condition_achieved_title"), goal->Description()}, *bonus));
    for (const auto& part : parts) part->SetHorizontalAlignment(eKivoHAlign::CENTER);
    PlaceBelow(mMainContainer->AddChildComponent(ui::New<cKivoVGroup>(std::move(parts), Scale(BANNER_GAP))));
}

void cmpChallengeCompletePopup::CreateReward(cKivoComponent& frame, const cBattleReward& reward) {
    constexpr double BOX = 105, LEFT = 100, TOP = 208;
    constexpr cRewardSizes SIZES{.Card = 25, .Essence = .9, .Money = .5, .Stone = .6};
    static const std::map<int, std::string> KINDS{{cBattleReward::TYPE_CARD, "card"}, {cBattleReward::TYPE_COINS, "coin"}, {cBattleReward::TYPE_ESSENCE, "essence"},
                                                  {cBattleReward::TYPE_GEMS, "gem"}, {cBattleReward::TYPE_STONE, "stone"}};
    auto box = frame.AddChildComponent(ui::New<cKivoContainer>(Scale(BOX), Scale(BOX)));
    box->x = Scale(LEFT), box->y = Scale(TOP);
    box->AddChildComponent(rewardPicture(mUiFactory, reward, SIZES))->SetAlignmentProperties({.hAlign = eKivoHAlign::CENTER, .vAlign = eKivoVAlign::CENTER});
    if (reward.Type != cBattleReward::TYPE_CARD) writeAmount(mUiFactory, *box, reward.Amount, 28);
    Write(frame, {225, 208, 240, 34}, Look::LabelStyleGoldKelmScot, 26, {countedRewardName(reward), ui::TextStyle::Left});
    if (const auto kind = KINDS.find(reward.Type); kind != KINDS.end())
        Write(frame, {225, 244, 230, 76}, Look::LabelStyleBodyKomika, 22,
              {.Text = L("challenge_complete_popup_" + kind->second + "_description"), .Align = ui::TextStyle::Left, .Wraps = true, .FromTop = true});
}

void cmpChallengeCompletePopup::CreateShareCheckbox(cKivoComponent& frame, const cWorldMapNode& node) {
    constexpr double TOP = 345;
    if (!cmpSocialCheckBoxPostToWall::IsOffered()) return;
    mShareCheckbox = frame.AddChildComponent(ui::New<cmpSocialCheckBoxPostToWall>("challenge_complete",
        cmpSocialCheckBoxPostToWall::cReplacements{{"[challengeName]", L("battle_name_" + std::to_string(node.BattleNameId))}}));
    mShareCheckbox->SetAlignmentProperties({.hAlign = eKivoHAlign::CENTER, .top = Scale(TOP), .vAlign = eKivoVAlign::TOP});
}
