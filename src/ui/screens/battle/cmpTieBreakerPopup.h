#pragma once
#include "cKivoSwf.h"
#include "frame/cmpPopup.h"

struct cTieBreakerPlayer {
    std::string Name;
    int IconDefId = 0;
    int DamageDealt = 0, HealthRemaining = 0, ManaRemaining = 0;        // a slain hero's health may be negative, and counts so
    int Score() const { return DamageDealt + HealthRemaining + ManaRemaining; }
};

struct cTieBreakerPopupData {
    cTieBreakerPlayer Player1, Player2;                 // the local player, the opponent
    std::function<void()> ClosedCB;
    bool IsLivePlay = false;
};

// Both heroes have fallen at once: adds up what each player has done, number by number.
class cmpTieBreakerPopup : public cmpPopup {
public:
    explicit cmpTieBreakerPopup(cTieBreakerPopupData data);
    std::string_view ClassName() const override { return "cmpTieBreakerPopup"; }
    void CleanUp() override;

private:
    void CreateTexts();
    void CreateRow(const cTieBreakerPlayer& player, double y, bool isWinner);
    void GlowLoadedCB();
    void Reveal();
    void Close();

    const cTieBreakerPopupData mData;
    ui::Ref<cKivoImage> mBackground;
    ui::Ref<cKivoContainer> mWinnersTotal;
    ui::Ref<cKivoSwf> mGlow;
    std::array<std::vector<ui::Ref<ui::Node>>, 5> mRevealed;            // damage, health, mana, totals, prompt
    bool mIsShown = false;
};
