#pragma once
#include "frame/cQuorvansKivoFactory.h"

class cCardBattle;

// The place of the world card in play: how many turns it stays, and when it acts.
class cmpWorldDisplay : public cKivoComponent {
public:
    static constexpr double CMP_WIDTH = 68, CMP_HEIGHT = 68;
    explicit cmpWorldDisplay(cCardBattle& battle);
    std::string_view ClassName() const override { return "cmpWorldDisplay"; }
    void CleanUp() override;
    double Width() const override { return CMP_WIDTH; }
    double Height() const override { return CMP_HEIGHT; }
    void UpdateDisplay();

private:
    cCardBattle& mBattle;
};
