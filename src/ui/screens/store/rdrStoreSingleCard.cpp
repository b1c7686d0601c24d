#include "rdrStoreSingleCard.h"
#include "cDeploymentConfig.h"
#include "cPlayerDataMgr.h"
#include "frame/shortcuts.h"

using Look = cQuorvansUiConstants;

rdrStoreSingleCard::rdrStoreSingleCard(cRendererArgs args) : rdrCard(std::move(args)) {
    constexpr double BUTTON = 44, CARD_HEIGHT = 194, SMALL = 20;
    AllowMouseOverVisualChanges = false;
    const auto& offer = static_cast<const rStoreSingleCardData&>(*Data());
    mUiFactory.CreateContainer(0, 0, Width(), Height());
    mCard = mUiFactory.AddComponent(0, 0, ui::New<cmpStaticCard>(offer.CardDefId, eCardScale::CARD_SCALE_MEDIUM), {.hAlign = eKivoHAlign::CENTER});
    const auto over = [this](std::vector<ui::Ref<cKivoComponent>> parts) {          // in the middle of the card
        auto layer = mUiFactory.AddComponent(0, 0, ui::New<cKivoContainer>(Width(), Scale(CARD_HEIGHT)), {.mouseChildren = false, .mouseEnabled = false});
        for (const auto& part : parts) part->SetHorizontalAlignment(eKivoHAlign::CENTER);
        layer->AddChildComponent(ui::New<cKivoVGroup>(std::move(parts)))->SetAlignmentProperties({.hAlign = eKivoHAlign::CENTER, .vAlign = eKivoVAlign::CENTER});
        return layer;
    };
    const auto write = [this](const char* key, double size) {
        return mUiFactory.CreateLabelWithStyle(0, 0, Look::LabelStyleHeaderKelmScot, Scale(size),
            {.maxTextWidth = int(Width()), .text = L(key), .textAlign = ui::TextStyle::Centre});
    };
    mSoldOut = over({write("store_singles_soldout", 36)});
    mNotEnough = over({write("store_singles_not_enough_currency", SMALL), mUiFactory.CreateImage(0, 0, "header_coin")});

    const auto button = [&](const cKivoCB& clicked, eCurrencyType currency, int price, double bottom, const char* name) {
        return mUiFactory.CreateQuorvansPurchaseButton(Look::BUTTON_SIZE_44_146, [this, clicked](cComponentData&) { clicked(EnsureData()); }, currency, price, {.labelAlignRight = true},
            {.bottom = Scale(bottom), .hAlign = eKivoHAlign::CENTER, .mouseOverSound = cKivoSounds::MOUSE_DEFAULT_MOUSEOVER,
             .name = name + std::to_string(offer.CardDefId), .vAlign = eKivoVAlign::BOTTOM});
    };
    mPurchaseButton = button(offer.PurchaseCB, eCurrencyType::CURRENCY_ONE, offer.CardPrice, BUTTON, "buy_coins_");
    mAltPurchaseButton = button(offer.AltPurchaseCB, eCurrencyType::CURRENCY_TWO, offer.AltCardPrice, 0, "buy_gems_");
    mAltPurchaseButton->visible = cGlobals::DeploymentConfig->StoreSinglesDualCurrencyEnabled && offer.AltCardPrice != -1;
    Update();
}

void rdrStoreSingleCard::Update() {
    const auto& offer = static_cast<const rStoreSingleCardData&>(*Data());
    const bool isTooDear = offer.CardPrice > player().CurrencyOne(), canBuy = !offer.SoldOut && !isTooDear;
    mSoldOut->visible = offer.SoldOut;
    mNotEnough->visible = isTooDear && !offer.SoldOut;
    mPurchaseButton->SetEnabled(canBuy);
    mAltPurchaseButton->SetEnabled(!offer.SoldOut);
    mCard->filters = {Look::DropShadow};
    if (!canBuy) mCard->filters = {Look::ColorFilterDesaturated, Look::ColorFilterDisabled, Look::DropShadow};
}
