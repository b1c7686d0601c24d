#include "rdrHeroStore.h"
#include "cPlayerDataMgr.h"
#include "frame/shortcuts.h"
#include "screens/heroes/cmpHeroAbilityIcon.h"
#include "screens/heroes/heroLook.h"

using Look = cQuorvansUiConstants;

static bool isOwned(int hero) { return player().GetHeroUnlockedExpireTime(hero) == cHeroInstOutOfBattle::FOR_EVER; }

rdrHeroStore::rdrHeroStore(cRendererArgs args) : rdrKivoBase(std::move(args)) {
    const rHeroStoreData& row = HeroStoreData();
    name = "hero_" + std::to_string(row.HeroDef.DefId);
    mUiFactory.CreateContainer(0, 0, Width(), Height());
    mHeroIcon = createHeroIcon(mUiFactory, row.HeroDef);
    mHeroIcon->ComponentData = ComponentData;
    mHeroIcon->SetCustomClickCB(mMouseClickRendererCB);
    if (row.HeroStoreDef.ShowNewFlag) mUiFactory.CreateImage(-Scale(5), -Scale(10), "new_star", {}, {.mouseEnabled = false});
    if (isOwned(row.HeroDef.DefId)) mUiFactory.CreateImage(0, 0, "check", {}, {.hAlign = eKivoHAlign::CENTER, .mouseEnabled = false, .vAlign = eKivoVAlign::CENTER});
    SetSelected(false);
}

void rdrHeroStore::SetSelected(bool isSelected) {
    constexpr std::uint32_t CHOSEN = 0x00FF00;
    if (isSelected) mHeroIcon->filters = {Look::ColorFilterHighlightedMedium, cKivoConstants::GetTextOutlineFilter(CHOSEN, Scale(4))};
    else if (isOwned(HeroStoreData().HeroDef.DefId)) mHeroIcon->filters = {Look::ColorFilterDisabled, cKivoConstants::GetTextOutlineFilter()};
    else mHeroIcon->filters = {cKivoConstants::GetTextOutlineFilter()};
}

// ---- abilities

rdrHeroStoreAbility::rdrHeroStoreAbility(const cHeroDef& hero, int ability) : cKivoContainer(Scale(RDR_WIDTH), Scale(RDR_HEIGHT)) {
    constexpr double TEXT_LEFT = 60, TEXT_WIDTH = 330, ICON_LEFT = -25, SMALL = 17;
    constexpr int MOST_LINES = 3;
    const bool isJapanese = cGlobals::Language == "jpn";
    cQuorvansKivoFactory factory(*this);
    factory.CreateContainer(0, 0, Width(), Height());
    factory.CreateThreeSliceImage(0, 0, Look::HeroStoreAbilityThreeSliceDef, Width());
    const std::string title = hero.GetAbilityName(ability), description = hero.AbilityDescription(ability, 1);
    const std::string html = cGlobals::UsesSingleFont() ? title + description
                                                        : "<font face='KelmScot'>" + title + "</font> <font face='Komika'>" + description + "</font>";
    auto text = factory.CreateLabelWithStyle(0, 0, cGlobals::UsesSingleFont() ? Look::LabelStyleBodyKelmScot : Look::LabelStyleBodyKomika, Scale(isJapanese ? 17 : 20),
        {.htmlText = html, .maxTextWidth = int(Scale(TEXT_WIDTH)), .verticalSpacing = isJapanese ? 0 : Scale(-8)},
        {.hAlign = eKivoHAlign::LEFT, .left = Scale(TEXT_LEFT), .vAlign = eKivoVAlign::CENTER});
    if (text->NumberOfLines() == 1) text->SetVerticalSpacing(0);
    if (text->NumberOfLines() > MOST_LINES) text->SetFontSize(Scale(SMALL));
    text->SetHtmlText(html);                            // its formats have gone with the old look
    text->UpdatePosition();
    factory.AddComponent(0, 0, ui::New<cmpHeroAbilityIcon>(hero, ability),
        {.filters = {{Look::DropShadow}}, .hAlign = eKivoHAlign::LEFT, .left = Scale(ICON_LEFT), .vAlign = eKivoVAlign::CENTER, .vCenter = Scale(1)});
}
