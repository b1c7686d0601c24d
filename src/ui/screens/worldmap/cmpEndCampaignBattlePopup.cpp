/*
 * Tells the player how a campaign battle ended. The constructor stacks a victory or defeat frame,
 * after a defeat a row to try again, and a banner for a bonus that was won, then adds a hero's
 * speech if there is something to say. The frames and rows are made by the Create methods, which
 * also wire up the buttons. Each way out closes the popup before it leads on: to the next popup,
 * to the store, or into the same battle again.
 */
#include "cmpEndCampaignBattlePopup.h"
#include "cDefDataMgr.h"
#include "cPlayerDataMgr.h"
#include "cUtils.h"
#include "campaignBattle.h"
#include "cmpBattleButton.h"
#include "cmpBonusRewardBanner.h"
#include "cmpCampaignProgressBar.h"
#include "frame/cSceneMgr.h"
#include "frame/cTutorialSequenceMgr.h"
#include "frame/shortcuts.h"
#include "screens/store/scenedataStore.h"

using Look = cQuorvansUiConstants;
using ui::Ref;

// Centres a part and sets it a fixed distance below the top of its frame, so the texts and buttons
// of a frame do not push each other about.
static cKivoOptions below(double top) { return {.hAlign = eKivoHAlign::CENTER, .top = Scale(top), .vAlign = eKivoVAlign::TOP}; }

// The node must be a battle node: std::get throws for any other kind of data.
cmpEndCampaignBattlePopup::cmpEndCampaignBattlePopup(const cEndCampaignBattlePopupData& data)
    : cmpCampaignPopup({.SecondsAlone = .6 * Look::POPUP_SLIDE_UP_SPEED, .EaseAlone = ui::ease::QuadOut, .BubbleAbove = 135, .LowerWithBubble = 60}),
      mMapDef(*data.BattleData.MapDef), mNodeDef(*data.BattleData.NodeDef), mNodeData(std::get<cNodeBattleData>(mNodeDef.NodeData)),
      mTutorialWaitForPopupClosed(data.TutorialWaitForPopupClosed) {
    // A negative gap, so each part of the stack covers the last 10 units of the one above.
    constexpr double OVERLAP = -10;
    cKivoGroup::cElements parts{data.Victory ? CreateVictoryFrame(data) : CreateDefeatFrame(data)};
    if (!data.Victory && !cTutorialSequenceMgr::IsRunning()) {          // a lesson goes on all the same
        // An empty spacer. It is overlapped at both ends, so 37.5 - 2 * 10 = 17.5 units remain
        // between the frame and the replay row.
        parts.push_back(ui::New<cKivoContainer>(Scale(427.5), Scale(37.5)));
        parts.push_back(CreateReplayRow());
    }
    if (data.BonusReward) parts.push_back(CreateBonusBanner(*data.BonusReward));
    for (const auto& part : parts) part->SetHorizontalAlignment(eKivoHAlign::CENTER);
    auto content = mMainContainer->AddChildComponent(ui::New<cKivoVGroup>(std::move(parts), Scale(OVERLAP)));

    const cSpeech speech = data.Victory ? VictorySpeech(data.DeckedOut) : DefeatSpeech(data.DeckedOut);
    Ref<cmpHeroSpeechBubble> bubble;
    // An empty text means that nobody speaks. The bubble then stays empty, and the content is
    // placed without one.
    if (!speech.Text.empty())
        bubble = mMainContainer->AddChildComponent(ui::New<cmpHeroSpeechBubble>(speech.Portrait, speech.Text, cSpeechBubbleOptions{.Unfolds = true}));
    PlaceBelow(content, bubble);
}

// ---- what is said

cmpEndCampaignBattlePopup::cSpeech cmpEndCampaignBattlePopup::VictorySpeech(bool deckedOut) const {
    // The node's closing words come first, and need a completed record, a text and a portrait.
    // Only without them is the opponent's empty deck mentioned, and an ordinary victory passes in
    // silence.
    if (recordOf(mMapDef, mNodeDef).IsCompleted() && mNodeDef.AfterTextId > 0 && !mNodeDef.AfterTextImageName.empty())
        return {mNodeDef.AfterTextImageName, L("campaign_dialog_" + std::to_string(mNodeDef.AfterTextId))};
    if (deckedOut) return {game().DefaultDefeatTextImageName, L("end_battle_opponent_decked_out")};
    return {};
}

cmpEndCampaignBattlePopup::cSpeech cmpEndCampaignBattlePopup::DefeatSpeech(bool deckedOut) const {
    // The node's own portrait, or the game's usual one. It serves both kinds of defeat.
    const std::string& portrait = mNodeDef.DefeatTextImageName.empty() ? game().DefaultDefeatTextImageName : mNodeDef.DefeatTextImageName;
    if (deckedOut) return {portrait, L("end_battle_you_decked_out")};
    // A node that has its own list replaces the usual texts entirely, so an empty list there
    // silences the hero. Running out of cards is dealt with before this and is mentioned in any
    // case.
    const std::vector<int>& texts = mNodeDef.DefeatText ? *mNodeDef.DefeatText : game().DefaultDefeatText;
    if (texts.empty()) return {};
    return {portrait, L("campaign_defeat_" + std::to_string(texts[std::size_t(RandomIntFromRange(0, int(texts.size())))]))};
}

// ---- parts

void cmpEndCampaignBattlePopup::AddText(cKivoComponent& frame, const cKivoLabelStyleDef& style, double size, const char* textKey, double top) {
    frame.AddChildComponent(mUiFactory.CreateLabelWithStyle(0, 0, style, Scale(size), {.text = L(textKey)}, below(top)));
}

cmpEndCampaignBattlePopup::cPart cmpEndCampaignBattlePopup::CreateCoins(double pictureScale, int amount, double fontSize) {
    const cKivoOptions middle{.vAlign = eKivoVAlign::CENTER};
    return mUiFactory.CreateHGroup(0, 0,
        {mUiFactory.CreateImage(0, 0, "coin_earned", {.bitmapDataScale = pictureScale}, middle),
         mUiFactory.CreateLabelWithStyle(0, 0, Look::LabelStyleGoldKelmScot, Scale(fontSize), {.text = std::to_string(amount)}, middle)}, Scale(10));
}

// Plays the click sound before the action, which may close the popup. The text's key is also the
// name of the button, so it should differ among the buttons of a frame.
Ref<cKivoImage> cmpEndCampaignBattlePopup::CreateButton(const char* textKey, std::function<void()> clicked) {
    return mUiFactory.CreateQuorvansButton(0, 0, Look::BUTTON_SIZE_60_150, [clicked = std::move(clicked)](cComponentData&) {
        cKivoSounds::Play(cKivoSounds::MOUSE_DEFAULT_CLICK);
        clicked();
    }, L(textKey), {.fontSizeOverride = Scale(30)}, {.mouseOverSound = cKivoSounds::MOUSE_DEFAULT_MOUSEOVER, .name = textKey});
}

cmpEndCampaignBattlePopup::cPart cmpEndCampaignBattlePopup::CreateVictoryFrame(const cData& data) {
    auto frame = mUiFactory.CreateImage(0, 0, "frame_victory");
    AddText(*frame, Look::LabelStyleHeaderKelmScot, 40, "end_battle_victory_text", 24);
    AddText(*frame, Look::LabelStyleBodyKelmScot, 22, "end_campaign_battle_popup_progress_text", 98);
    frame->AddChildComponent(ui::New<cmpCampaignProgressBar>(mMapDef, mNodeDef))->SetAlignmentProperties(below(126));

    const auto& first = mNodeData.FirstWinReward;
    // The line with the bonus coins needs a first win, on a node without a challenge, whose first
    // reward is coins. In all other cases the plain heading takes its place, and the gold earned
    // stands below either of them.
    if (!mNodeData.ChallengeData && data.FirstWin && first && first->Type == cBattleReward::TYPE_COINS) {
        const cKivoOptions middle{.vAlign = eKivoVAlign::CENTER};
        auto text = mUiFactory.CreateLabelWithStyle(0, 0, Look::LabelStyleBodyKomika, Scale(24), {.text = L("end_campaign_battle_popup_bonus_text")}, middle);
        // The coin is drawn at 34 / 64, about .53 of its size, to fit into a line of text. The
        // gold earned has it at full size.
        auto coins = CreateCoins(34. / 64, first->Amount, 28);
        coins->SetVerticalAlignment(eKivoVAlign::CENTER);
        frame->AddChildComponent(mUiFactory.CreateHGroup(0, 0, {text, coins}, Scale(8), below(189)));
    } else {
        AddText(*frame, Look::LabelStyleBodyKomika, 24, "end_campaign_battle_popup_reward_text", 192);
    }
    frame->AddChildComponent(CreateCoins(1, data.GoldEarned, 44))->SetAlignmentProperties(below(230));
    frame->AddChildComponent(CreateButton("end_battle_popup_okay_button", [this] { OkayClickedCB(); }))->SetAlignmentProperties(below(318));
    return frame;
}

cmpEndCampaignBattlePopup::cPart cmpEndCampaignBattlePopup::CreateDefeatFrame(const cData& data) {
    auto frame = mUiFactory.CreateImage(0, 0, "frame_defeat");
    AddText(*frame, Look::LabelStyleHeaderKelmScot, 40, "end_battle_defeat_text", 24);
    AddText(*frame, Look::LabelStyleBodyKomika, 26, "end_battle_victory_reward_text", 112);
    frame->AddChildComponent(CreateCoins(1, data.GoldEarned, 44))->SetAlignmentProperties(below(156));
    cKivoGroup::cElements buttons{CreateButton("end_battle_popup_okay_button", [this] { OkayClickedCB(); })};
    // During a tutorial the only way on is the okay button, just as the constructor then leaves
    // out the replay row.
    if (!cTutorialSequenceMgr::IsRunning()) buttons.push_back(CreateButton("end_battle_popup_store_button", [this] { StoreButtonClickedCB(); }));
    frame->AddChildComponent(mUiFactory.CreateHGroup(0, 0, std::move(buttons), Scale(5), below(250)));
    return frame;
}

cmpEndCampaignBattlePopup::cPart cmpEndCampaignBattlePopup::CreateReplayRow() {
    auto row = ui::New<cKivoContainer>(Scale(427.5), Scale(128.25));
    const cKivoOptions middle{.vAlign = eKivoVAlign::CENTER};
    // The cost can depend on whether the node has been completed, so it is asked of the record
    // here.
    const int cost = mNodeDef.EnergyCost(recordOf(mMapDef, mNodeDef).IsCompleted());
    auto button = ui::New<cmpBattleButton>(cost, [this](cComponentData&) { ReplayBattle(); });
    // Exactly enough energy will do: at a cost of 6 the button works with 6 and is disabled with
    // 5.
    button->SetEnabled(player().Energy() >= cost);
    button->SetVerticalAlignment(eKivoVAlign::CENTER);
    row->AddChildComponent(mUiFactory.CreateImage(0, 0, "scroll_buybooster", {.bitmapDataScale = .75}));
    row->AddChildComponent(mUiFactory.CreateHGroup(0, 0,
        {mUiFactory.CreateLabelWithStyle(0, 0, Look::LabelStyleBodyKelmScot, Scale(26), {.text = L("end_battle_defeat_replay_text")}, middle), button}, Scale(15),
        {.hAlign = eKivoHAlign::CENTER, .vAlign = eKivoVAlign::CENTER}));
    return row;
}

cmpEndCampaignBattlePopup::cPart cmpEndCampaignBattlePopup::CreateBonusBanner(const cBattleReward& reward) {
    // Takes for granted that the node has a challenge with a bonus condition. A bonus reward may
    // therefore only be passed in for such a node.
    return ui::New<cmpBonusRewardBanner>(mMapDef, mNodeDef,
        cmpBonusRewardBanner::cTexts{L("bonus_condition_achieved_title"), mNodeData.ChallengeData->BonusCondition->Description()}, reward);
}

// ---- buttons

void cmpEndCampaignBattlePopup::OkayClickedCB() {
    // The flag is copied into the callback, which closes the popup and so cannot count on its
    // members afterwards. The tutorial hears of it only once the popup is closed, and the next
    // popup comes last.
    SlideAway([tutorialWaits = mTutorialWaitForPopupClosed] {
        popups().CloseGenericKivoComponentPopup();
        if (tutorialWaits) cGlobals::TutorialSequenceMgr->ActionComplete();
        popups().ShowNextPopup();
    });
}

void cmpEndCampaignBattlePopup::StoreButtonClickedCB() {
    // Closes at once, without sliding away, so that the popup is gone before the scene changes.
    popups().CloseGenericKivoComponentPopup();
    cSceneMgr::GetInstance().ShowScene(SCENE_TYPE_STORE, scenedataStore::Packs());
}

void cmpEndCampaignBattlePopup::ReplayBattle() {
    // The popup stays open until the reply is there, as the battle is built from it.
    campaign().SendStartBattleNode(mMapDef.DefId, mNodeDef.DefId).Then(Bind([this](const cZoneCampaignClient::cStartBattleReply& reply) {
        // These refer to the map and the node themselves. Closing may end the popup, after which
        // its members must not be used, but the battle still needs both.
        const cWorldMap& map = mMapDef;
        const cWorldMapNode& node = mNodeDef;
        // The player's currency is brought up to date from the reply before the battle opens.
        player().UpdateCurrencyData(reply.Currency);
        popups().CloseGenericKivoComponentPopup();      // this one, or it would come back after the battle
        openCampaignBattle(map, node, *player().GetCampaignDeck(), reply);
    }));
}
