#include "cardParts.h"
#include "cBattleMgr.h"
#include "cCardCache.h"
#include "cResourceMgr.h"
#include "frame/cQuorvansKivoFactory.h"
#include <map>

ui::Ref<ui::Picture> cardPicture(const std::string& imageName, double x, double y) {
    auto picture = ui::New<ui::Picture>(cResourceMgr::GetInstance().getBitmapAsset(imageName));
    picture->x = x, picture->y = y;
    return picture;
}

ui::Ref<cKivoLabel> cardNumber(double size) {
    return ui::New<cKivoLabel>("KelmScot", size, cKivoLabelOptions{.filters = {cKivoConstants::GetTextOutlineFilter()}});
}

void showNumber(cKivoLabel& label, int number, ui::Point middle, double size) {
    constexpr double BADGE = 42;
    label.SetFontSize(size);
    label.SetText(std::to_string(number));
    cQuorvansKivoFactory::FitLabel(label, BADGE);
    label.x = middle.x - label.TextWidth() / 2, label.y = middle.y - label.TextHeight() / 2;
}

// ---- texts

double cardTextSize() { return cGlobals::UsesSingleFont() ? 24 : 18; }

ui::Ref<cKivoLabel> cardDescription() {
    constexpr int INSET = 4;                            // clear of the frame and its plates
    auto label = ui::New<cKivoLabel>("Komika", cardTextSize(), cKivoLabelOptions{
        .filters = {cKivoConstants::GetTextOutlineFilter()}, .maxTextWidth = cCardCache::MAX_DESCRIPTION_TEXT_WIDTH - 2 * INSET, .verticalSpacing = -5});
    label->x = cCardCache::CARD_BORDER_SIZE + INSET;
    return label;
}

constexpr double BADGES = 60;

void showDescription(cKivoLabel& label, const std::string& text) {
    label.SetText(text);
    if (!text.empty() && label.NumberOfLines() == 1) label.SetText(text + "\n ");
    label.y = cCardCache::CARD_HEIGHT - BADGES - label.TextHeight();
}

double descriptionFadeHeight(const cKivoLabel& description) {
    constexpr double ABOVE_TEXT = 9;                    // bright art must not show through the first line
    return description.TextHeight() > 0 ? description.TextHeight() + BADGES + ABOVE_TEXT : LOW_FADE;
}

ui::BitmapRef cardFade(double height, bool atTop, int alpha) {
    constexpr int GRADIENT = 10;
    static std::map<std::tuple<int, bool, int>, ui::BitmapRef> known;   // they are tiny, and all cards share them
    const int rows = int(height);
    ui::BitmapRef& fade = known[{rows, atTop, alpha}];
    if (fade) return fade;
    fade = std::make_shared<ui::Bitmap>(1, rows);
    std::uint32_t* pixels = fade->Write();
    for (int row = 0; row < rows; ++row) {
        const int fromEdge = atTop ? rows - 1 - row : row;
        pixels[row] = std::uint32_t(fromEdge < GRADIENT ? (2 * fromEdge + 1) * 0x7F / (2 * GRADIENT) : alpha) << 24;
    }
    return fade;
}

double nameFadeHeight(const cKivoLabel& name) { return name.NumberOfLines() > 1 ? 70 : LOW_FADE; }

// ---- abilities

cAbilityLevels abilitiesOf(const cCreatureCardDef& card) {
    cAbilityLevels levels;
    for (std::size_t i = 0; i < card.Abilities.size(); ++i)
        if (card.Abilities[i] > 0) levels.push_back({eAbilities(i), card.Abilities[i]});
    return levels;
}

cAbilityLevels abilitiesOf(const cCreatureInst& creature, std::span<const eAbilities> names) {
    cAbilityLevels levels;
    for (eAbilities name : names)
        if (const int level = creature.IsAlive ? creature.AbilityValue(name) : creature.CreatureDef.Abilities[std::size_t(name)]; level > 0)
            levels.push_back({name, level});
    return levels;
}

void addAbilityIcons(ui::Node& card, const cAbilityLevels& abilities, ui::Point first, double nextColumn) {
    constexpr int DOWN = ABILITY_ICON - 3;
    for (int i = 0; i < int(abilities.size()); ++i) {
        const auto [ability, level] = abilities[std::size_t(i)];
        const double x = first.x + i / ICONS_IN_COLUMN * nextColumn, y = first.y + i % ICONS_IN_COLUMN * DOWN;
        auto icon = card.Add(cardPicture("ability_" + toLower(textOf(ability)), x, y));
        if (level == 1 || contains(BOOLEAN_ABILITIES, ability)) continue;
        auto number = icon->Add(cardNumber(20));
        number->SetText(std::to_string(level));
        number->x = std::min(18., ABILITY_ICON - number->TextWidth()), number->y = 8;
    }
}

ui::Ref<cKivoSwf> playOnCard(ui::Node& card, const std::string& clipName, ui::Blend blend) {
    const auto play = [blend](cKivoSwf& clip) {
        if (!clip.HasClip()) return;
        clip.scaleX = clip.scaleY = 1;
        clip.x = (cCardCache::CARD_WIDTH - clip.Width()) / 2, clip.y = (cCardCache::CARD_HEIGHT - clip.Height()) / 2;
        clip.blend = blend;
        clip.visible = true;
        clip.Play();
    };
    auto clip = card.Add(cGlobals::SwfCache->GetSwf("assets/swf/" + clipName, play));
    play(*clip);
    return clip;
}
