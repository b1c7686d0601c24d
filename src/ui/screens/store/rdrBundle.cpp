#include "rdrBundle.h"
#include "cPlayerDataMgr.h"
#include "cardface/readableCard.h"
#include "frame/shortcuts.h"
#include "portal/cPortalMgr.h"

using Look = cQuorvansUiConstants;

rdrBundle::rdrBundle(cRendererArgs args) : rdrKivoBase(std::move(args)) {
    const auto& row = static_cast<const rBundleData&>(*Data());
    const cBundleDef& bundle = row.BundleDef;
    mContent = mUiFactory.CreateContainer(0, 0, Width(), Height());
    mUiFactory.CreateImage(0, 0, bundle.Identifier);
    const auto button = CreateOffer(row);
    if (bundle.ExclusiveCardDefId > 0) CreateExclusiveCard(bundle.ExclusiveCardDefId);
    if (bundle.PurchaseOnlyOnce && player().HasPurchasedItem(bundle.Identifier)) ShowSoldOut(*button);
}

ui::Ref<cKivoImage> rdrBundle::CreateOffer(const rBundleData& row) {
    const cBundleDef& bundle = row.BundleDef;
    const auto text = [this](ui::Rect box, const cKivoLabelStyleDef& style, double size, const std::string& words, int wrapsAt = 0) {
        mUiFactory.CreateLabelIn({Scale(box.x), Scale(box.y), Scale(box.w), Scale(box.h)}, style, Scale(size),
            {.maxTextWidth = int(Scale(wrapsAt)), .text = words, .textAlign = ui::TextStyle::Centre, .verticalSpacing = Scale(-2)});
    };
    text({14, 14, 284, 32}, Look::LabelStyleGoldKelmScot, 24, L(bundle.Identifier + "_name"));
    text({18, 46, 276, 50}, Look::LabelStyleBodyKelmScot, 20, L(bundle.Identifier + "_desc"), 276);
    text({14, 96, 284, 28}, Look::LabelStyleHeaderKomika, 20,
         replaceFirst(L("store_featured_bundle_value_text"), "[amount]", cPortalMgr::GetInstance().Portal().LocalizePrice(bundle.GetPortalValuePrice())));
    return mUiFactory.CreateQuorvansButton(Scale(83), Scale(134), Look::BUTTON_SIZE_44_146, [buy = row.PurchaseCB](cComponentData&) { buy(); }, row.Price,
        {.fontSizeOverride = Scale(24)}, {.mouseOverSound = cKivoSounds::MOUSE_DEFAULT_MOUSEOVER, .name = "buy_" + bundle.Identifier});
}

void rdrBundle::CreateExclusiveCard(int card) {
    constexpr double TURN = 5, BADGE_X = 394, BADGE_Y = -4, BADGE = 85;
    constexpr ui::Filter GLOW{.colour = 0x80E367F7, .blur = 32, .strength = 1};
    auto picture = mUiFactory.AddComponent(Scale(338), Scale(14), createReadableCard(card, eCardScale::CARD_SCALE_SMALL));
    picture->AllowMouseOverVisualChanges = false;
    picture->rotation = TURN;
    picture->filters = {GLOW};
    auto badge = mUiFactory.CreateImage(Scale(BADGE_X), Scale(BADGE_Y), "star_burst", {.bitmapDataScale = Scale(BADGE / 96)}, {.mouseEnabled = false});
    mUiFactory.CreateLabelIn({badge->x, badge->y, badge->Width(), badge->Height()}, Look::LabelStyleHeaderKomika, Scale(16),
        {.maxTextWidth = int(Scale(74)), .text = L("store_featured_bundle_exclusive_card"), .textAlign = ui::TextStyle::Centre, .verticalSpacing = Scale(-4)},
        {.mouseEnabled = false});
}

void rdrBundle::ShowSoldOut(cKivoImage& button) {
    button.SetEnabled(false);
    mContent->filters = {Look::ColorFilterDisabled};
    mUiFactory.CreateContainer(0, 0, Width(), Height(), {.mouseChildren = false, .mouseEnabled = false});          // undimmed
    mUiFactory.CreateLabelIn({0, 0, Width(), Height()}, Look::LabelStyleHeaderKelmScot, Scale(60),
        {.fontColor = Look::COLOR_RED, .text = L("store_featured_bundle_sold_out_text"), .textAlign = ui::TextStyle::Centre}, {.mouseEnabled = false});
}
