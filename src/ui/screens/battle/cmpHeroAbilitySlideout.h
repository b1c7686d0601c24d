#pragma once
#include "battleParts.h"

struct cHeroAbility;

// What the opponent's hero has just done. The scene slides it in, calls `ShowBling`, and takes it away.
class cmpHeroAbilitySlideout : public cBattleWidget {
public:
    static constexpr double CMP_WIDTH = 317, CMP_HEIGHT = 103;
    cmpHeroAbilitySlideout(const cHeroDef& hero, const cHeroAbility& ability);
    std::string_view ClassName() const override { return "cmpHeroAbilitySlideout"; }
    void CleanUp() override;
    void ShowBling();                                   // if its clip is there by now

private:
    ui::Ref<cKivoSwf> mBlingSwf;
};
