#include "rdrVipLevel.h"
#include "cDefDataMgr.h"
#include "cPlayerDataMgr.h"
#include "cardface/cmpCardTooltip.h"
#include "frame/shortcuts.h"

using Look = cQuorvansUiConstants;

rdrVipLevel::rdrVipLevel(cRendererArgs args) : rdrKivoBase(std::move(args)), mContent(mUiFactory.CreateContainer(0, 0, Width(), Height())) { Update(); }

void rdrVipLevel::UpdateData(const cKivoRow& row) {
    rdrKivoBase::UpdateData(row);
    visible = bool(row);
    if (row) Update();
}

void rdrVipLevel::Update() {
    constexpr std::uint32_t NEXT = 0x00CCF7, NEXT_OUTLINE = 0x00373A, SHADED = 0xDFD9CC;
    constexpr double GEM_SCALE = .6, REWARD_WIDTH = 200;
    const auto& row = static_cast<const rVipLevelData&>(*Data());
    const cVipLevelDef& level = row.VipLevelDef;
    for (const auto& part : std::vector(mContent->Children())) part->Remove(), part->CleanUp();
    const bool isNext = level.Level == player().VipLevel() + 1;
    if (isNext || row.RowIndex % 2 == 1)
        mUiFactory.CreateRectangle(0, 0, Width(), Height(), {.fillColor = isNext ? NEXT : SHADED, .outlineThickness = 0})->blend = ui::Blend::Multiply;

    const cKivoLabelStyleDef style = isNext ? cKivoLabelStyleDef{"KelmScot", Look::COLOR_WHITE, {cKivoConstants::GetTextOutlineFilter(NEXT_OUTLINE)}}
        : cGlobals::UsesSingleFont() ? Look::LabelStyleBodyKelmScot : Look::LabelStyleBodyKomika;
    const double size = Scale(isNext ? (cGlobals::UsesSingleFont() ? 22 : 20) : 18);
    const auto text = [&](const std::string& words) { return mUiFactory.CreateLabelWithStyle(0, 0, style, size, {.text = words}, {.vAlign = eKivoVAlign::CENTER}); };
    const auto gems = [&](int amount) {
        return cKivoGroup::cElements{text(std::to_string(amount)), mUiFactory.CreateImage(0, 0, "store_gem", {.bitmapDataScale = Scale(GEM_SCALE)}, {.vAlign = eKivoVAlign::CENTER})};
    };
    const auto cell = [&](double x, cKivoGroup::cElements parts) {
        mUiFactory.CreateHGroup(0, 0, std::move(parts), Scale(2), {.hAlign = eKivoHAlign::CENTER, .hCenter = Scale(x), .vAlign = eKivoVAlign::CENTER});
    };
    cell(LEVEL_X, {text(std::to_string(level.Level))});
    cell(GEMS_X, gems(level.GemAmount));
    if (level.RewardType == "GEMS") cell(REWARD_X, gems(level.RewardAmount));
    if (level.RewardType != "CARD") return;
    auto name = text(game().GetCardDef(level.RewardDefId).CardNameLocalized());
    cQuorvansKivoFactory::FitLabel(*name, Scale(REWARD_WIDTH));
    explainCard(*name, level.RewardDefId);
    cell(REWARD_X, {name});
}
