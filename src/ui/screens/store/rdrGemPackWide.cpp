#include "rdrGemPackWide.h"

using Look = cQuorvansUiConstants;
static constexpr double TOP = 8;                        // above it is room for the ribbon

rdrGemPackWide::rdrGemPackWide(cRendererArgs args) : rdrKivoBase(std::move(args)) {
    const auto& row = static_cast<const rGemPackData&>(*Data());
    const cGemStoreDef& pack = row.GemStoreDef;
    mUiFactory.CreateContainer(0, 0, Width(), Height());
    mUiFactory.CreateImage(0, Scale(TOP), "social_gem_component");
    CreateAmounts(pack);
    mUiFactory.CreateQuorvansButton(Scale(384), Scale(18), Look::BUTTON_SIZE_60_150, [buy = row.PurchaseCB](cComponentData&) { if (buy) buy(); }, row.Price,
        {.fontSizeOverride = Scale(30)}, {.mouseOverSound = cKivoSounds::MOUSE_DEFAULT_MOUSEOVER, .name = "buy_" + pack.Identifier});
    if (!row.IsBestValue && !pack.ShowMostPopularFlag) return;
    constexpr double RIBBON_X = 402, RIBBON_WIDTH = 132;
    mUiFactory.CreateThreeSliceImage(Scale(RIBBON_X), 0, {"saving_banner", 42}, Scale(RIBBON_WIDTH), {}, {.mouseEnabled = false});
    mUiFactory.CreateLabelIn({Scale(RIBBON_X + 8), 0, Scale(RIBBON_WIDTH - 16), Scale(28)}, Look::LabelStyleHeaderKomika, Scale(16),
        {.text = L(row.IsBestValue ? "tournament_credit_best_value" : "tournament_credit_most_popuplar"), .textAlign = ui::TextStyle::Centre}, {.mouseEnabled = false});
}

void rdrGemPackWide::CreateAmounts(const cGemStoreDef& pack) {
    const std::string gems = std::to_string(pack.GemAmount()) + " " + L("purchase_gems_popup_gems_text");
    const auto text = [this](ui::Rect box, const cKivoLabelStyleDef& style, double size, const std::string& words, ui::TextStyle::Align align) {
        mUiFactory.CreateLabelIn({Scale(box.x), Scale(TOP + box.y), Scale(box.w), Scale(box.h)}, style, Scale(size), {.text = words, .textAlign = align});
    };
    using enum ui::TextStyle::Align;
    if (pack.BonusGemCount <= 0) return text({14, 0, 348, 72}, Look::LabelStyleGoldKelmScot, 26, gems, Centre);
    text({14, 0, 96, 72}, Look::LabelStyleHeaderKelmScot, 26, std::to_string(pack.BaseGemCount()) + " +", Right);
    mUiFactory.CreateImage(Scale(116), Scale(TOP - 2), "star_burst", {.bitmapDataScale = Scale(76. / 96)});
    mUiFactory.CreateImage(Scale(141), Scale(TOP + 1), "header_gem", {.bitmapDataScale = Scale(.65)});
    text({119, 22, 70, 26}, Look::LabelStyleHeaderKelmScot, 21, std::to_string(pack.BonusGemCount), Centre);
    text({120, 43, 68, 20}, Look::LabelStyleHeaderKomika, 13, L("popup_buy_tournament_credits_bonus"), Centre);
    text({198, 0, 170, 72}, Look::LabelStyleGoldKelmScot, 26, "= " + gems, Left);
}
