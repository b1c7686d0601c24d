/*
 * Shows the result of a crafting: the new card with its name, the experience gained, the crafting
 * bar and, where offered, a check box for posting. The constructor builds everything on a panel
 * below the screen, and ShowPopupCB later slides it in. Both ways out lead through Close, which
 * slides the panel away before it posts and lets the popup queue go on.
 */
#include "cmpCardCraftedPopup.h"
#include "cCraftingLevelDef.h"
#include "cDefDataMgr.h"
#include "cardface/cmpCardTooltip.h"
#include "frame/cBoxLabel.h"
#include "frame/cmpCraftingBar.h"
#include "frame/shortcuts.h"
#include "popups/cmpSocialCheckBoxPostToWall.h"
#include "smartfox/crafting/craftingRecords.h"

using Look = cQuorvansUiConstants;

cmpCardCraftedPopup::cmpCardCraftedPopup(int cardDefId, int xpGained, const cCraftingData& crafting)
    : mPanel(mUiFactory.CreateImage(0, mMainContainer->Height(), "campaign_popup_small", {}, {.hAlign = eKivoHAlign::CENTER})) {
    constexpr double PACE_UP = .85, CHECK_BOX_BOTTOM = 40;
    const cCardDef& def = game().GetCardDef(cardDefId);
    const auto write = [this](ui::Rect box, const cKivoLabelStyleDef& style, double size, const cBoxLabelOptions& options) {
        addText(*mPanel, {Scale(box.x), Scale(box.y), Scale(box.w), Scale(box.h)}, style, Scale(size), options);
    };
    write({127, 2, 400, 68}, Look::LabelStyleHeaderKelmScot, 36, {.text = L("card_crafted_popup_title_text")});
    // The close button leaves without posting, whatever the check box says; the okay button passes
    // true.
    mPanel->AddChildComponent(mUiFactory.CreateQuorvansCloseButton(Scale(584), Scale(17), [this](cComponentData&) { Close(false); }));
    const auto card = mPanel->AddChildComponent(ui::New<cmpStaticCard>(cardDefId, eCardScale::CARD_SIZE_HAND));
    card->x = Scale(104), card->y = Scale(106);
    explainCard(*card, cardDefId);
    card->AllowMouseOverVisualChanges = false;
    write({252, 104, 275, 36}, Look::LabelStyleGoldKelmScot, 24, {.hAlign = eKivoHAlign::LEFT, .text = def.CardNameLocalized()});
    // The number takes the place of the first "[XP]" in the text: a gain of 15 puts "15" there.
    write({252, 142, 275, 100}, Look::LabelStyleBodyKomika, 24, {.hAlign = eKivoHAlign::LEFT, .lineSpacing = Scale(-5),
        .text = replaceFirst(L("card_crafted_popup_message_text"), "[XP]", std::to_string(xpGained)), .vAlign = eKivoVAlign::TOP, .wraps = true});
    CreateCraftingBar(crafting);
    // mPostToWall stays null when posting is not offered, which is why Close tests it.
    if (cmpSocialCheckBoxPostToWall::IsOffered())
        (mPostToWall = mPanel->AddChildComponent(ui::New<cmpSocialCheckBoxPostToWall>("card_crafted",
             cmpSocialCheckBoxPostToWall::cReplacements{{"[card]", def.CardNameLocalized()}})))
            ->SetAlignmentProperties({.bottom = Scale(CHECK_BOX_BOTTOM), .hAlign = eKivoHAlign::CENTER, .vAlign = eKivoVAlign::BOTTOM});
    mPanel->AddChildComponent(mUiFactory.CreateQuorvansButton(Scale(252), Scale(352), Look::BUTTON_SIZE_60_150, [this](cComponentData&) { Close(true); },
        L("okay"), {.fontSizeOverride = Scale(36)},
        {.mouseClickSound = cKivoSounds::MOUSE_DEFAULT_CLICK, .mouseOverSound = cKivoSounds::MOUSE_DEFAULT_MOUSEOVER, .name = "okay"}));
    ShowPopupCB = [this] { SlideIn(*mPanel, PACE_UP * Look::POPUP_SLIDE_UP_SPEED); };
}

void cmpCardCraftedPopup::CreateCraftingBar(const cCraftingData& crafting) {
    constexpr double SIZE = .75;
    const auto bar = mPanel->AddChildComponent(ui::New<cmpCraftingBar>());
    // There may be no definition for the level; the bar then gets 0 as the experience needed.
    const cCraftingLevelDef* level = game().GetCraftingLevelDef(crafting.CraftingLevel);
    bar->x = Scale(248), bar->y = Scale(240);
    bar->scaleX = bar->scaleY = SIZE;
    bar->Show(crafting.CraftingLevel, crafting.XpInCurrentLevel, level ? level->XPNeededToLevelUp : 0);
}

void cmpCardCraftedPopup::Close(bool postsToWall) {
    constexpr double PACE_DOWN = .9;
    SlideOut(*mPanel, [this, postsToWall] {
        // Posting comes before GoOn, so that nothing of this popup is used after the queue has
        // moved on.
        if (postsToWall && mPostToWall) mPostToWall->PostToWall();
        popups().GoOn();
    }, PACE_DOWN * Look::POPUP_SLIDE_DOWN_SPEED);
}
