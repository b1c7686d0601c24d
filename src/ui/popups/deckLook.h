// What all widgets that show a deck share.
#pragma once
#include "cPlayerDataMgr.h"
#include "frame/cQuorvansKivoFactory.h"

using cDeck = cPlayerDataMgr::cDeck;
using cDeckCB = std::function<void(const cDeck&)>;

std::string heroIconOf(int heroId);                     // the unknown hero's where there is no picture
std::string abilityIcon(const cHeroDef& hero, int abilityIndex);        // the name of its picture, likewise
void tintByHero(cKivoComponent& picture, int heroId);   // in the colour of his faction
ui::Ref<cKivoImage> createHeroPortrait(cQuorvansKivoFactory&, const std::string& iconName);     // on the left of a deck's plate
void fitInto(cKivoLabel&, double width, double height); // a wrapping text that takes more room becomes smaller

// What is told of a deck as a whole: how many cards it holds, what they cost, and how many there are of each kind.
enum eDeckFigure : std::size_t { FIGURE_CARDS, FIGURE_MANA, FIGURE_CREATURES, FIGURE_GEAR, FIGURE_SPELLS, FIGURE_WORLDS, NUM_FIGURES };
std::array<int, NUM_FIGURES> figuresOf(const std::vector<int>& cards);          // the mana of all cards together
ui::Ref<cKivoImage> createFigureIcon(cQuorvansKivoFactory&, std::size_t figure);
