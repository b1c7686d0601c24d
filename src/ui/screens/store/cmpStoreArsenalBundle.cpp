#include "cmpStoreArsenalBundle.h"
#include "buying.h"
#include "cardface/readableCard.h"
#include "scenedataStore.h"

using Look = cQuorvansUiConstants;

cmpStoreArsenalBundle::cmpStoreArsenalBundle(const cBundleDef& bundle) : mBundle(bundle) {
    const auto& number = bundle.ExtraData ? bundle.ExtraData->BundleNumber : std::nullopt;
    CreateBoard(146);
    Write({112, 76, 800, 66}, Look::LabelStyleHeaderKelmScot, 50, replaceFirst(L("bundle_arsenal_title"), "[num]", number ? std::to_string(*number) : "?"));
    Write({60, 176, 330, 44}, Look::LabelStyleWhiteKelmScot, 30, L(bundle.Identifier + "_name"));
    Write({60, 226, 330, 50}, Look::LabelStyleWhiteKomika, 36,
          replaceFirst(L("bundle_arsenal_limited_edition_text"), "[num]", std::to_string(bundle.CardDefIds.size())));
    Write({60, 282, 330, 36}, Look::LabelStyleGoldKelmScot, 24, L("bundle_arsenal_limited_time_text"));
    mUiFactory.CreateImage(Scale(770), Scale(220), "set_logo_5", {.bitmapDataScale = Scale(.5)}, {.filters = {{Look::DropShadow}}});
    CreateCards();

    Write({60, 420, 330, 50}, Look::LabelStyleWhiteKelmScot, 36, L("bundle_arsenal_buy_now_text"));
    auto button = mUiFactory.CreateQuorvansPurchaseButton(Look::BUTTON_SIZE_54_135_ORANGE, [this](cComponentData&) { Purchase(); }, eCurrencyType::CURRENCY_TWO,
        bundle.Price2, {.fontSizeOverride = Scale(32), .labelAlignRight = true},
        {.mouseClickSound = cKivoSounds::MOUSE_DEFAULT_CLICK, .mouseOverSound = cKivoSounds::MOUSE_DEFAULT_MOUSEOVER, .name = "buy_gems_" + bundle.Identifier});
    button->x = Scale(225) - button->Width() / 2, button->y = Scale(476);
    Write({60, 552, 330, 32}, Look::LabelStyleWhiteKelmScot, 20, L("bundle_arsenal_hurry_text"));
    CountDown({60, 584, 330, 44}, Look::LabelStyleRedKelmScot, 30,
              {bundle.GetSaleEndTime(bundle.GetCurrentSaleIndex()), scenedataStore::TAB_INDEX_CARDS, 1});
}

void cmpStoreArsenalBundle::Shown() { FadeToBackground(PictureOf(mBundle, &cBundleDef::cExtraData::BackgroundImage, "store_arsenal")); }

// Two above three.
void cmpStoreArsenalBundle::CreateCards() {
    constexpr std::size_t MOST = 5, ABOVE = 2;
    for (std::size_t i = 0; i < std::min(MOST, mBundle.CardDefIds.size()); ++i) {
        const bool isBelow = i >= ABOVE;
        mUiFactory.AddComponent(Scale(430 + 160 * double(isBelow ? i - ABOVE : i)), Scale(isBelow ? 436 : 196),
                                createReadableCard(mBundle.CardDefIds[i], eCardScale::CARD_SCALE_HALF, true))->ShowShimmer(eRarities::RARE);
    }
}

void cmpStoreArsenalBundle::Purchase() {
    askAndBuyBundle(mBundle, [&bundle = mBundle](const std::string& result, const cJson&) {
        if (result != cStoreMgr::PURCHASE_OK) return;
        showThanks("rotating_ad_purchase_popup_title", "rotating_ad_purchase_popup_message");
        ownBundle(bundle);
    });
}
