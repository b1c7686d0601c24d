#include "deckLook.h"
#include "cDefDataMgr.h"
#include "cResourceMgr.h"
#include "frame/shortcuts.h"

using Look = cQuorvansUiConstants;

std::string heroIconOf(int heroId) {
    const std::string icon = "hero_icon_" + std::to_string(heroId);
    return cResourceMgr::GetInstance().doesAssetExist(icon) ? icon : "hero_icon_unknown";
}

std::string abilityIcon(const cHeroDef& hero, int abilityIndex) {
    const std::string icon = hero.GetAbilityIcon(abilityIndex + 1);
    return cResourceMgr::GetInstance().doesAssetExist(icon) ? icon : "hero_ability_icon_placeholder";
}

void tintByHero(cKivoComponent& picture, int heroId) {
    const std::string_view faction = textOf(game().GetHeroDef(heroId).Quorvan);
    picture.filters = {Look::GetColorMatrixFilter(Look::GetQuorvanFrameColor(faction)), Look::DropShadow};
}

ui::Ref<cKivoImage> createHeroPortrait(cQuorvansKivoFactory& factory, const std::string& iconName) {
    constexpr double SCALE = .43;
    return factory.CreateImage(0, 0, iconName, {.bitmapDataScale = SCALE, .bitmapFilter = cKivoConstants::GetTextOutlineFilter()},
        {.hAlign = eKivoHAlign::LEFT, .left = Scale(16), .mouseChildren = false, .mouseEnabled = false, .vAlign = eKivoVAlign::CENTER,
         .vCenter = -Scale(1)});
}

void fitInto(cKivoLabel& label, double width, double height) {
    constexpr double SMALLEST = 9;
    while ((label.TextWidth() > width || label.TextHeight() > height) && label.FontSize() > SMALLEST) label.SetFontSize(label.FontSize() - 1);
}

std::array<int, NUM_FIGURES> figuresOf(const std::vector<int>& cards) {
    std::map<eCardType, int> kinds;
    int mana = 0;
    for (const int id : cards) {
        const cCardDef& card = game().GetCardDef(id);
        ++kinds[card.CardType];
        mana += card.ManaCost;
    }
    return {int(cards.size()), mana, kinds[eCardType::CREATURE], kinds[eCardType::GEAR], kinds[eCardType::SPELL], kinds[eCardType::WORLD]};
}

ui::Ref<cKivoImage> createFigureIcon(cQuorvansKivoFactory& factory, std::size_t figure) {
    constexpr std::array<std::pair<const char*, const char*>, NUM_FIGURES> ICONS{{
        {"editor_card_count", "deck_manager_total_cards_tooltip"}, {"editor_mana", "deck_manager_average_mana_tooltip"},
        {"editor_creature", "deck_manager_total_creature_tooltip"}, {"editor_gear", "deck_manager_total_gear_tooltip"},
        {"editor_spell", "deck_manager_total_spell_tooltip"}, {"editor_rune", "deck_manager_total_world_tooltip"}}};
    return factory.CreateImage(0, 0, ICONS[figure].first, {}, {.tooltipText = L(ICONS[figure].second)});
}
