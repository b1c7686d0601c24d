// What pictures of cards and live faces are built of. Lengths are those of a card at full size.
#pragma once
#include "Picture.h"
#include "cKivoLabel.h"
#include "names.h"

ui::Ref<ui::Picture> cardPicture(const std::string& imageName, double x = 0, double y = 0);     // none of that name: empty
ui::Ref<cKivoLabel> cardNumber(double size = 50);

// The text at the foot of a card. One short line is followed by an empty one, so that it stands clear of the badges.
ui::Ref<cKivoLabel> cardDescription();
void showDescription(cKivoLabel& label, std::string text);

// A darkness behind texts, one unit wide and to be stretched. It fades out upwards, or downwards from the top of a card.
ui::BitmapRef cardFade(double height, bool atTop, int alpha);
double titleFadeHeight(const cKivoLabel& title);

ui::Ref<ui::Node> abilityIcon(eAbilities ability, int level);          // with the level, where it says something
