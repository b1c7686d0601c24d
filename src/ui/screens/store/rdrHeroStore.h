#pragma once
#include "cHeroDef.h"
#include "cHeroStoreDef.h"
#include "frame/cQuorvansKivoFactory.h"
#include "rdrKivoBase.h"

struct rHeroStoreData : rKivoBase {
    rHeroStoreData(const cHeroDef& hero, const cHeroStoreDef& offer) : HeroDef(hero), HeroStoreDef(offer) {}
    const cHeroDef& HeroDef;
    const cHeroStoreDef& HeroStoreDef;
};

// A hero to choose in the store. Those that the player has for good are dark, and ticked.
class rdrHeroStore : public rdrKivoBase {
public:
    static constexpr double RDR_WIDTH = 72, RDR_HEIGHT = 71;
    explicit rdrHeroStore(cRendererArgs args);
    std::string_view ClassName() const override { return "rdrHeroStore"; }
    double Width() const override { return Scale(RDR_WIDTH); }
    double Height() const override { return Scale(RDR_HEIGHT); }
    const rHeroStoreData& HeroStoreData() const { return static_cast<const rHeroStoreData&>(*Data()); }
    void SetSelected(bool isSelected);

private:
    cQuorvansKivoFactory mUiFactory{*this};
    ui::Ref<cKivoImage> mHeroIcon;
};

// What one of a hero's abilities is called, and what it does at first.
class rdrHeroStoreAbility : public cKivoContainer {
public:
    static constexpr double RDR_WIDTH = 400, RDR_HEIGHT = 82;
    rdrHeroStoreAbility(const cHeroDef& hero, int ability);             // from 1
    std::string_view ClassName() const override { return "rdrHeroStoreAbility"; }
};
