#pragma once
#include "cKivoContainer.h"
#include "frame/cQuorvansKivoFactory.h"

// A level that buying gems leads to, and how far it is to the next one. It shows what it found when it was made.
class cmpVipLevelBanner : public cKivoContainer {
public:
    static constexpr double BANNER_WIDTH = 525, BANNER_HEIGHT = 104;
    explicit cmpVipLevelBanner(int level, bool isReached = false, bool isHelpEnabled = true);      // reached just now
    std::string_view ClassName() const override { return "cmpVipLevelBanner"; }

private:
    void CreateProgress(int level, bool isReached);

    cQuorvansKivoFactory mUiFactory{*this};
};
