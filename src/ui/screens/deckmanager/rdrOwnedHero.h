#pragma once
#include "cDeckDef.h"
#include "cEvent.h"
#include "cmpRefusal.h"
#include "frame/cQuorvansKivoFactory.h"
#include "rdrKivoBase.h"

// A hero who could lead a deck.
struct rOwnedHeroData : rKivoBase {
    rOwnedHeroData(int heroDefId, std::shared_ptr<const cDeckDef> currentDeck) : HeroDefId(heroDefId), CurrentDeck(std::move(currentDeck)) {}
    int HeroDefId;
    std::shared_ptr<const cDeckDef> CurrentDeck;        // whose ladder decides who may lead it
};

// Guests count down to the time when they leave.
class rdrOwnedHero : public rdrKivoBase {
public:
    static constexpr int RDR_WIDTH = 138, RDR_HEIGHT = 153;

    explicit rdrOwnedHero(cRendererArgs args);
    std::string_view ClassName() const override { return "rdrOwnedHero"; }
    double Width() const override { return RDR_WIDTH; }
    double Height() const override { return RDR_HEIGHT; }
    void UpdateData(const cKivoRow&) override;

private:
    void SecondPassedCB();
    const rOwnedHeroData& Row() const { return static_cast<const rOwnedHeroData&>(*Data()); }

    cQuorvansKivoFactory mUiFactory{*this};
    ui::Ref<cKivoImage> mCard;
    ui::Ref<cKivoLabel> mCountdown;
    ui::Ref<cmpRefusal> mRefusal;
    cListener mSecondPassed;
};
