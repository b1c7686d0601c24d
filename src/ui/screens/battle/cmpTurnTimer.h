#pragma once
#include "battleParts.h"

// Whose turn it is, how long it lasts in a live battle, and the rules of a campaign challenge.
class cmpTurnTimer : public cBattleWidget {
public:
    static constexpr std::uint32_t MY_TURN_FONT_COLOUR = 0xBBE8F9, MY_TURN_FONT_STROKE = 0x018A8F;
    static constexpr std::uint32_t THEIR_TURN_FONT_COLOUR = 0xFBD8D0, THEIR_TURN_FONT_STROKE = 0xD45100;
    static constexpr std::uint32_t LOW_TIME_FONT_COLOUR = 0xFF2020, LOW_TIME_FONT_STROKE = 0x3A0000;
    static constexpr double CMP_WIDTH = 266, CMP_HEIGHT = 139;
    cmpTurnTimer();
    std::string_view ClassName() const override { return "cmpTurnTimer"; }
    void UpdateTurn(eTeam team, int secondsLeft);       // -1: no countdown

private:
    void ShowImage(const std::string& name);
    void ShowTime(const std::string& text, std::uint32_t colour, std::uint32_t outline);
    void ShowTooltipOfEffects();

    ui::Ref<cKivoImage> mImage;
    ui::Ref<cKivoLabel> mTimeLabel;
    ui::Timer mPatience;
    std::string mImageName;
    std::uint32_t mOutline = cQuorvansUiConstants::COLOR_BLACK;
};
