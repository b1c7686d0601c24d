#pragma once
#include "battleParts.h"

class cPlayer;

// The large portrait of a side's hero, in an upper corner of the screen, with name, icon and rating.
class cmpHeroSlot : public cBattleWidget {
public:
    static constexpr double CMP_WIDTH = 400, CMP_HEIGHT = 768;
    cmpHeroSlot(cPlayer& player, bool leftSide, std::function<void(eTeam)> heroClickCB);
    std::string_view ClassName() const override { return "cmpHeroSlot"; }
    void CleanUp() override;
    void UpdateDisplay();                               // floats the damage since the last time

    // After clean-up neither shows anything or calls back.
    void ShowHeroEntrance(std::function<void()> done = nullptr);    // until then he is hidden
    void ShowHeroDeath(std::function<void()> done);
    void showThinking();
    void removeThinking();
    void ShowTutorialArrow();

private:
    double FromEdge(double left, double width) const { return mLeftSide ? left : CMP_WIDTH - left - width; }
    void BuildHero(std::function<void(eTeam)> heroClickCB);
    void LoadArt(bool isFirst);
    void BuildName();
    void BuildIcon();
    void BuildRating();
    void ShowDamage();
    void Swing();
    void ShowHighlight(bool on);

    cPlayer& mPlayer;
    const bool mLeftSide;
    bool mHighlighted = false;
    ui::Ref<cKivoContainer> mHeroArea, mFeet;           // he turns about his feet
    ui::Ref<cKivoImage> mHeroImage, mThinking;
};
