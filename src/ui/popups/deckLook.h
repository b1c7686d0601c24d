// What all widgets that show a deck share.
#pragma once
#include "cPlayerDataMgr.h"
#include "frame/cQuorvansKivoFactory.h"

using cDeck = cPlayerDataMgr::cDeck;
using cDeckCB = std::function<void(const cDeck&)>;

std::string heroIconOf(int heroId);                     // the unknown hero's where there is no picture
void tintByHero(cKivoComponent& picture, int heroId);   // in the colour of his faction
ui::Ref<cKivoImage> createHeroPortrait(cQuorvansKivoFactory&, const std::string& iconName);     // on the left of a deck's plate
void fitInto(cKivoLabel&, double width, double height); // a wrapping text that takes more room becomes smaller
