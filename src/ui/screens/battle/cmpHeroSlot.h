#pragma once
#include "frame/cQuorvansKivoFactory.h"
#include "names.h"

class cPlayer;

// The large portrait of a side's hero, in an upper corner of the screen, with name, icon and rating.
class cmpHeroSlot : public cKivoComponent {
public:
    static constexpr double CMP_WIDTH = 400, CMP_HEIGHT = 768;
    cmpHeroSlot(cPlayer& player, bool leftSide, std::function<void(eTeam)> heroClickCB);
    std::string_view ClassName() const override { return "cmpHeroSlot"; }
    void CleanUp() override;
    double Width() const override { return CMP_WIDTH; }
    double Height() const override { return CMP_HEIGHT; }
    void UpdateDisplay();                               // floats the damage since the last time

    // After clean-up neither shows anything or calls back.
    void ShowHeroEntrance(std::function<void()> done = nullptr);    // until then he is hidden
    void ShowHeroDeath(std::function<void()> done);
    void showThinking();
    void removeThinking();
    void ShowTutorialArrow();

private:
    cPlayer& mPlayer;
    const bool mLeftSide;
};
