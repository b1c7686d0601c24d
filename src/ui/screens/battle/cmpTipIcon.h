#pragma once
#include "frame/cQuorvansKivoFactory.h"

// Announces that tips are waiting. What a tap shows is the owner's business.
class cmpTipIcon : public cKivoComponent {
public:
    static constexpr double CMP_WIDTH = 40, CMP_HEIGHT = 50;
    explicit cmpTipIcon(std::function<void()> clickCB);
    std::string_view ClassName() const override { return "cmpTipIcon"; }
    void CleanUp() override;
    double Width() const override { return CMP_WIDTH; }
    double Height() const override { return CMP_HEIGHT; }
    void ShowTip();
    void HideTip();

private:
    std::function<void()> mClickCB;
};
