#include "deckLook.h"
#include "cDefDataMgr.h"
#include "cResourceMgr.h"

using Look = cQuorvansUiConstants;

std::string heroIconOf(int heroId) {
    const std::string icon = "hero_icon_" + std::to_string(heroId);
    return cResourceMgr::GetInstance().doesAssetExist(icon) ? icon : "hero_icon_unknown";
}

void tintByHero(cKivoComponent& picture, int heroId) {
    const std::string_view faction = textOf(cGlobals::GameData->GetHeroDef(heroId).Quorvan);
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
