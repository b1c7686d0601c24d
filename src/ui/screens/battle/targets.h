// Where the selected card or ability may be aimed: what lights up on the board.
#pragma once
#include "cHeroAbility.h"

class cCreatureSlotInst;
class cPlayer;

bool isLocalHuman(const cPlayer& player);
// Of that player, if he is a local human; else there is none.
bool canTarget(const cPlayer& player, const cCreatureSlotInst& slot);
bool canTarget(const cPlayer& player, const cGearInst& gear);
bool canTargetHero(const cPlayer& player, eTeam team);
