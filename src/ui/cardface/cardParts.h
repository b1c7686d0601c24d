// What pictures of cards and live faces are built of. Lengths are those of a card at full size.
#pragma once
#include "Picture.h"
#include "cKivoLabel.h"
#include "cSwfCache.h"
#include "names.h"
#include <span>

struct cCreatureCardDef;
struct cCreatureInst;

ui::Ref<ui::Picture> cardPicture(const std::string& imageName, double x = 0, double y = 0);     // none of that name: empty
constexpr double NUMBER_SIZE = 50;
ui::Ref<cKivoLabel> cardNumber(double size = NUMBER_SIZE);
constexpr ui::Point COST_AT{230, 29}, ATTACK_AT{43, 330}, HEALTH_AT{213, 330};      // the middles of their badges
void showNumber(cKivoLabel& label, int number, ui::Point middle, double size = NUMBER_SIZE);      // longer ones smaller

// The text at the foot of a card, above its badges. One line is followed by an empty one, so that it stands clear of them.
double cardTextSize();
ui::Ref<cKivoLabel> cardDescription();
void showDescription(cKivoLabel& label, const std::string& text);
double descriptionFadeHeight(const cKivoLabel& description);

// The darkness behind texts, one unit wide and to be stretched. It fades out upwards, or downwards at the top of a card.
constexpr double LOW_FADE = 48;
ui::BitmapRef cardFade(double height, bool atTop, int alpha);
double nameFadeHeight(const cKivoLabel& name);

struct cAbilityLevel {
    eAbilities Ability;
    int Level;
};
using cAbilityLevels = std::vector<cAbilityLevel>;      // only what a card has
cAbilityLevels abilitiesOf(const cCreatureCardDef& card);
cAbilityLevels abilitiesOf(const cCreatureInst& creature, std::span<const eAbilities> names);       // a corpse has those of its card

constexpr int ABILITY_ICON = 34, ICONS_IN_COLUMN = 6;
void addAbilityIcons(ui::Node& card, const cAbilityLevels& abilities, ui::Point first, double nextColumn);

// An effect over the middle of a card, from the moment it is loaded. It goes back with `SafeCleanUpSwf`.
ui::Ref<cKivoSwf> playOnCard(ui::Node& card, const std::string& clipName, ui::Blend blend = ui::Blend::Normal);
