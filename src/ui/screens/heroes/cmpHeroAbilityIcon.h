#pragma once
#include "cHeroDef.h"
#include "frame/cQuorvansKivoFactory.h"

// One of a hero's abilities: its picture in a ring, and how many charges it takes, if any. It may be scaled as a whole.
class cmpHeroAbilityIcon : public cKivoComponent {
public:
    cmpHeroAbilityIcon(const cHeroDef& hero, int ability);              // from 1
    std::string_view ClassName() const override { return "cmpHeroAbilityIcon"; }
    double Width() const override { return mSlot->Width() * scaleX; }
    double Height() const override { return mSlot->Height() * scaleY; }

private:
    cQuorvansKivoFactory mUiFactory{*this};
    ui::Ref<cKivoImage> mSlot;
};
