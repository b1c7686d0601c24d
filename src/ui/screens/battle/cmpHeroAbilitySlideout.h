#pragma once
#include "frame/cQuorvansKivoFactory.h"

struct cHeroAbility;
struct cHeroDef;

// What the opponent's hero has just done. The scene slides it in, calls `ShowBling`, and takes it away.
class cmpHeroAbilitySlideout : public cKivoComponent {
public:
    static constexpr double CMP_WIDTH = 317, CMP_HEIGHT = 103;
    cmpHeroAbilitySlideout(const cHeroDef& hero, const cHeroAbility& ability);
    std::string_view ClassName() const override { return "cmpHeroAbilitySlideout"; }
    void CleanUp() override;
    double Width() const override { return CMP_WIDTH; }
    double Height() const override { return CMP_HEIGHT; }
    void ShowBling();
};
