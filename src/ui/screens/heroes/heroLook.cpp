/*
 * Turns a hero definition into a picture button with a tooltip in his faction's colours, and a
 * faction into a piece of localized text.
 */
#include "heroLook.h"
#include "cHeroDef.h"
#include "cUtils.h"
#include "frame/cmpSimpleTitleTextTooltip.h"

using Look = cQuorvansUiConstants;

ui::Ref<cKivoImage> createHeroIcon(cQuorvansKivoFactory& factory, const cHeroDef& hero) {
    constexpr double ICON_SCALE = .6;
    const std::string_view faction = textOf(hero.Quorvan);
    auto icon = factory.CreateImage(0, 0, "hero_icon_" + std::to_string(hero.DefId), {.bitmapDataScale = Scale(ICON_SCALE)},
                                    {.mouseOverSound = cKivoSounds::MOUSE_DEFAULT_MOUSEOVER});
    icon->SetIsButton(true);
    icon->SetTooltip(ui::New<cmpSimpleTitleTextTooltip>(hero.HeroName(), Look::GetQuorvanFontColor(faction), Look::GetQuorvanStrokeColor(faction),
                                                        ReplaceClickText(L("scene_heroes_hero_icon_tooltip"))));
    return icon;
}

// NONE is tested first, as whatever else is not in GOOD_ALLIANCE counts as dark. The separator
// goes between faction and alliance, so a comma with a line break puts them on two lines.
std::string factionLine(eQuorvans faction, const std::string& separator) {
    const char* alliance = faction == NONE ? "hero_store_alliance_none" : contains(GOOD_ALLIANCE, faction) ? "hero_store_light_alliance" : "hero_store_dark_alliance";
    return replaceFirst(L("hero_store_quorvan_text"), "[quorvan]", L("quorvan_name_" + toLower(textOf(faction)))) + separator + L(alliance);
}
