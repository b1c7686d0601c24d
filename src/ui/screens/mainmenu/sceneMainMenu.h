#pragma once
#include "cEvent.h"
#include "frame/sceneBase.h"

struct scenedataMainMenu : scenedataBase {
    scenedataMainMenu(bool showBackButton, bool showHeader) : scenedataBase(showBackButton, showHeader, true, false) {}
};

// The hub of the game. It is made anew each time the player comes back to it.
class sceneMainMenu : public sceneBase {
public:
    explicit sceneMainMenu(std::shared_ptr<scenedataMainMenu> data);
    std::string_view ClassName() const override { return "sceneMainMenu"; }
    void CleanUp() override;

private:
    struct cTile {
        const char* Name;                               // of the component: tutorials find it by that
        const char* Texts;                              // the keys' common part
        double Y;
        std::string LockedText;                         // empty for an open tile
        std::function<void()> Open;
    };
    void CreateTile(const cTile& tile);
    void CreateTiles();
    ui::Ref<cKivoImage> CreateFrame(const char* imageName);         // that shows what the pointer is on
    void FollowPointer(cKivoComponent& button, const ui::Ref<cKivoImage>& frame, ui::Point offset);
    void CreateMailButton();
    void CreateCraftingButton();
    void CreateSocialBanner();
    void SecondPassedCB();

    ui::Ref<cKivoImage> mTileFrame, mButtonFrame;
    ui::Ref<cKivoLabel> mServerTime;
    cListener mSecondPassed;
};
