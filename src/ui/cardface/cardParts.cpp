#include "cardParts.h"
#include "cCardCache.h"
#include "cGlobals.h"
#include "cResourceMgr.h"
#include <map>

ui::Ref<ui::Picture> cardPicture(const std::string& imageName, double x, double y) {
    auto picture = ui::New<ui::Picture>(cResourceMgr::GetInstance().getBitmapAsset(imageName));
    picture->x = x, picture->y = y;
    return picture;
}

ui::Ref<cKivoLabel> cardNumber(double size) {
    return ui::New<cKivoLabel>("KelmScot", size, cKivoLabelOptions{.filters = {cKivoConstants::GetTextOutlineFilter()}});
}

ui::Ref<cKivoLabel> cardDescription() {
    auto label = ui::New<cKivoLabel>("Komika", cGlobals::UsesSingleFont() ? 24 : 18, cKivoLabelOptions{
        .filters = {cKivoConstants::GetTextOutlineFilter()}, .maxTextWidth = cCardCache::MAX_DESCRIPTION_TEXT_WIDTH, .verticalSpacing = -8});
    label->alpha = .75;
    return label;
}

void showDescription(cKivoLabel& label, std::string text) {
    constexpr double ONE_LINE = 15;
    label.SetText(text);
    if (!text.empty() && label.TextHeight() < ONE_LINE) label.SetText(text + "\n ");
}

ui::BitmapRef cardFade(double height, bool atTop, int alpha) {
    constexpr int GRADIENT = 10;
    const int rows = int(height);
    static std::map<std::tuple<int, bool, int>, ui::BitmapRef> known;   // they are tiny, and all cards share them
    ui::BitmapRef& fade = known[{rows, atTop, alpha}];
    if (fade) return fade;
    fade = std::make_shared<ui::Bitmap>(1, rows);
    std::uint32_t* pixels = fade->Write();
    for (int row = 0; row < rows; ++row) {
        const int fromEdge = atTop ? rows - 1 - row : row;
        pixels[row] = std::uint32_t(fromEdge < GRADIENT ? (2 * fromEdge + 1) * 127 / (2 * GRADIENT) : alpha) << 24;
    }
    return fade;
}

double titleFadeHeight(const cKivoLabel& title) { return title.NumberOfLines() > 1 ? 70 : 48; }

ui::Ref<ui::Node> abilityIcon(eAbilities ability, int level) {
    ui::Ref<ui::Node> icon = cardPicture("ability_" + toLower(textOf(ability)));
    if (level <= 1 || contains(BOOLEAN_ABILITIES, ability)) return icon;
    auto number = icon->Add(cardNumber(20));
    number->SetText(std::to_string(level));
    number->x = 16, number->y = 8;
    return icon;
}
