#include "cmpLoginAwardPopup.h"
#include "cDefDataMgr.h"
#include "cardface/cmpStaticCard.h"
#include "frame/cQuorvansSounds.h"
#include "frame/shortcuts.h"
#include "playerProfile.h"

using Look = cQuorvansUiConstants;

cmpLoginAwardPopup::cmpLoginAwardPopup(const std::string& kind, int card, int amount)
    : cmpSlideOut({"slide_out_achievements", "achievement_thumb", "assets/swf/purpleCheevo", Scale(40), cQuorvansSounds::SLIDEOUT_ACHIEVEMENT}) {
    constexpr double TEXT_X = 130, TEXT_Y = 42, TEXT_WIDTH = 434, TEXT_HEIGHT = 95;
    const bool isCard = kind == "CARD";
    const std::string what = isCard ? game().GetCardDef(card).CardName : std::to_string(amount);
    auto area = mBgImage->AddChildComponent(ui::New<cKivoContainer>(Scale(TEXT_WIDTH), Scale(TEXT_HEIGHT)));
    area->x = Scale(TEXT_X), area->y = Scale(TEXT_Y);
    auto title = mUiFactory.CreateLabelWithStyle(0, 0, Look::LabelStyleGoldKelmScot, Scale(29), {.text = L("login_award_title")});
    auto details = mUiFactory.CreateLabelWithStyle(0, 0, Look::LabelStyleBodyKomika, Scale(24),
        {.maxTextWidth = int(Scale(TEXT_WIDTH)), .text = what + " " + L(isCard ? "login_award_cards" : kind == "GEMS" ? "login_award_gems" : "login_award_coins"),
         .verticalSpacing = Scale(-5)});
    area->AddChildComponent(mUiFactory.CreateVGroup(0, 0, {title, details}, Scale(-6), {.vAlign = eKivoVAlign::CENTER}));

    if (isCard) {
        auto picture = mBgImage->AddChildComponent(ui::New<cmpStaticCard>(card, eCardScale::CARD_SCALE_SMALL));
        picture->x = -Scale(5), picture->y = Scale(20);
        picture->rotation = -10;
    } else if (kind == "GEMS") {
        const cKivoOptions MIDDLE{.vAlign = eKivoVAlign::CENTER};
        mBgImage->AddChildComponent(mUiFactory.CreateHGroup(0, Scale(45),
            {mUiFactory.CreateImage(0, 0, "header_gem", {.bitmapDataScale = Scale(.7)}, MIDDLE),
             mUiFactory.CreateLabelWithStyle(0, 0, Look::LabelStyleHeaderKomika, Scale(36), {.text = what}, MIDDLE)}, Scale(1),
            {.hAlign = eKivoHAlign::RIGHT, .right = Scale(30)}));
    }
}

void cmpLoginAwardPopup::OpenScreen() { showPlayerProfile(cGlobals::AuthPlayerId); }
