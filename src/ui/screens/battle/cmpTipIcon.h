#pragma once
#include "battleParts.h"

// Announces that tips are waiting. What a tap shows is the owner's business.
class cmpTipIcon : public cBattleWidget {
public:
    static constexpr double CMP_WIDTH = 40, CMP_HEIGHT = 50;
    explicit cmpTipIcon(std::function<void()> clickCB);
    std::string_view ClassName() const override { return "cmpTipIcon"; }
    void CleanUp() override;
    void ShowTip();                                     // from when its clips are loaded
    void HideTip();

private:
    ui::Ref<cKivoSwf> AddSwf(const std::string& path);
    void SwfLoaded();
    void ShowIdle();
    void Clicked();

    std::function<void()> mClickCB;
    ui::Ref<cKivoSwf> mIdleSwf, mIntroSwf;
    ui::Ref<cKivoComponent> mArea;                      // hears the pointer while there is a tip
    bool mIsWanted = false;
};
