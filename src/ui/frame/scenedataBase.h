#pragma once

// What a scene is opened with. The stack of scenes keeps it, so a scene that is made again finds what it wrote here.
struct scenedataBase {
    explicit scenedataBase(bool showBackButton, bool showHeader, bool showShop = true, bool showEnergy = true)
        : ShowBackButton(showBackButton), ShowHeader(showHeader), ShowShop(showShop), ShowEnergy(showEnergy) {}
    virtual ~scenedataBase() = default;

    bool ShowBackButton, ShowHeader;                    // with the header comes the background picture
    bool ShowShop, ShowEnergy;                          // in the header
    bool TutorialMode = false;
};
