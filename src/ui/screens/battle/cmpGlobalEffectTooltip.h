#pragma once
#include "battleParts.h"

// Tells the rules of a campaign challenge, as they are when it is made.
class cmpGlobalEffectTooltip : public cBattleWidget {
public:
    static constexpr double CMP_WIDTH = 274, CMP_HEIGHT = 106;
    cmpGlobalEffectTooltip();
    std::string_view ClassName() const override { return "cmpGlobalEffectTooltip"; }
};

struct cGlobalEffect;
bool isChallengeEffect(const cGlobalEffect& effect);    // one that it tells of
