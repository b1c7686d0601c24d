#include "cmpBattlePopup.h"
#include "cDeckRules.h"
#include "cDefDataMgr.h"
#include "cmpBattleButton.h"
#include "cmpCampaignProgressBar.h"
#include "frame/cSceneMgr.h"
#include "frame/cTutorialSequenceMgr.h"
#include "frame/shortcuts.h"
#include "screens/deckmanager/scenedataDeckManager.h"

using Look = cQuorvansUiConstants;
using ui::Ref;

static int smallestDeck() { return game().GetDeckRule(cConstants::CAMPAIGN_DECK_RULE_DEF_ID).MinDeckSize; }

cmpBattlePopup::cmpBattlePopup(const cWorldMap& map, const cWorldMapNode& node, cDeck playerDeck, std::function<void()> startBattleCB)
    : cmpCampaignPopup({.SecondsAlone = .9 * Look::POPUP_SLIDE_UP_SPEED, .EaseAlone = ui::ease::BackOut(1), .BubbleAbove = 145}), mMapDef(map),
      mNodeDef(node), mPlayerDeck(std::move(playerDeck)), mStartBattleCB(std::move(startBattleCB)) {
    const bool isDeckTooSmall = !cTutorialSequenceMgr::IsRunning() && int(mPlayerDeck->Deck.size()) < smallestDeck();
    auto speech = CreateSpeech(isDeckTooSmall);
    auto panel = mMainContainer->AddChildComponent(ui::New<cKivoContainer>(Scale(577), Scale(319)));
    CreateTexts(*panel);
    CreateButton(*panel, isDeckTooSmall);
    PlaceBelow(panel, speech);
}

void cmpBattlePopup::CreateTexts(cKivoContainer& panel) {
    const auto label = [&](const cKivoLabelStyleDef& style, double size, const std::string& text, double top) {
        auto made = panel.AddChildComponent(mUiFactory.CreateLabelWithStyle(0, 0, style, Scale(size), {.text = text},
            {.hAlign = eKivoHAlign::CENTER, .top = Scale(top), .vAlign = eKivoVAlign::TOP}));
        cQuorvansKivoFactory::FitLabel(*made, Scale(310));
    };
    panel.AddChildComponent(mUiFactory.CreateImage(0, 0, "campaign_basic_popup"));
    label(Look::LabelStyleHeaderKelmScot, 34, L("campaign_battle_popup_title"), 14);
    AddCloseButton(panel, {531, 30}, [this] { Close(); });
    panel.AddChildComponent(mUiFactory.CreateImage(Scale(24), 0, "basic_popup_sword", {}, {.vAlign = eKivoVAlign::CENTER}));
    label(Look::LabelStyleGoldKelmScot, 32, L("battle_name_" + std::to_string(mNodeDef.BattleNameId)), 66);
    label(Look::LabelStyleBodyKelmScot, 20, L("campaign_battle_popup_progress"), 110);
    panel.AddChildComponent(ui::New<cmpCampaignProgressBar>(mMapDef, mNodeDef))->SetAlignmentProperties(
        {.hAlign = eKivoHAlign::CENTER, .top = Scale(138), .vAlign = eKivoVAlign::TOP});
}

void cmpBattlePopup::CreateButton(cKivoContainer& panel, bool isDeckTooSmall) {
    const cKivoOptions place{.hAlign = eKivoHAlign::CENTER, .top = Scale(216), .vAlign = eKivoVAlign::TOP};
    if (isDeckTooSmall) {
        panel.AddChildComponent(mUiFactory.CreateQuorvansButton(0, 0, Look::BUTTON_SIZE_60_235_GREEN, [this](cComponentData&) { EditDeck(); },
            L("reward_cards_popup_edit_deck_button"), {.bitmapDataScale = .9, .fontSizeOverride = Scale(26)}, place))->name = "edit_deck";
        return;
    }
    const int cost = mNodeDef.EnergyCost(recordOf(mMapDef, mNodeDef).IsCompleted());
    panel.AddChildComponent(ui::New<cmpBattleButton>(cost, [this](cComponentData&) {
        cKivoSounds::Play(cKivoSounds::MOUSE_DEFAULT_CLICK);
        pointerChildren = false;
        mStartBattleCB();
    }))->SetAlignmentProperties(place);
}

Ref<cmpHeroSpeechBubble> cmpBattlePopup::CreateSpeech(bool isDeckTooSmall) {
    if (isDeckTooSmall) {
        const std::string text = replaceFirst(L("campaign_battle_popup_deck_too_small_text"), "[minCards]", std::to_string(smallestDeck()));
        return mMainContainer->AddChildComponent(ui::New<cmpHeroSpeechBubble>(game().DefaultDefeatTextImageName, text,
                                                                              cSpeechBubbleOptions{.IsWarning = true, .Unfolds = true}));
    }
    if (mNodeDef.BeforeTextId <= 0 || mNodeDef.BeforeTextImageName.empty()) return nullptr;
    return mMainContainer->AddChildComponent(ui::New<cmpHeroSpeechBubble>(
        mNodeDef.BeforeTextImageName, L("campaign_dialog_" + std::to_string(mNodeDef.BeforeTextId)), cSpeechBubbleOptions{.Unfolds = true}));
}

void cmpBattlePopup::EditDeck() {
    cKivoSounds::Play(cKivoSounds::MOUSE_DEFAULT_CLICK);
    popups().CloseGenericKivoComponentPopup();
    cSceneMgr::GetInstance().ShowScene(SCENE_TYPE_DECK_MANAGER, scenedataDeckManager::CreateCampaignDeckManager(mPlayerDeck));
}
