#pragma once
#include "cmpSidebarTabButton.h"

class cChatClient;

// The column beside the game: a row of tabs, and below it the panel of the chosen one. It stands beside every screen, or,
// where there is no room for it, slides over the game's right part when its button is tapped.
class cmpSidebar : public cKivoContainer {
public:
    enum eTab { TAB_CHAT, TAB_FRIENDS, TAB_GUILD, TAB_BATTLE, NUM_TABS };               // the last one is the tournament's during one
    static constexpr double WIDTH = 383, HEIGHT = 768;
    cmpSidebar();
    std::string_view ClassName() const override { return "cmpSidebar"; }
    void CleanUp() override;

    void SetEnableTabs(bool on) { mTabs->pointerChildren = on; }
    void SwitchToFriendsTab() { mTabs->ChangeSelectedTab(TAB_FRIENDS); }
    void SwitchToTournamentChat() { mTabs->ChangeSelectedTab(TAB_BATTLE); }
    void RemoveTournamentChat();
    void LocalizationsChanged();
    void FriendsReceived();                             // a new list of them

    // ---- where it slides; else nothing happens
    void OpenSlideOut() { SlideOut(true); }
    void CloseSlideOut() { SlideOut(false); }
    void EnableChatSlideOutButton(bool on);
    void ShowChatSlideOutButton(bool on);
    void FlashSlideOutButton();                         // while it is closed

    static ui::BitmapRef Frame();                       // the empty column

private:
    void CreateTabs(int selected);
    void CreateSlideOutButton();
    void TabClickedCB(int newIndex, int oldIndex);
    void ListenForChatEvents();
    void Listen(cChatClient& chat, eTab tab);
    ui::Ref<cKivoComponent> CreatePanel(eTab tab);
    cmpSidebarTabButton& Tab(int index) const { return static_cast<cmpSidebarTabButton&>(*mTabs->GetTab(index)); }
    void SlideOut(bool out);

    cQuorvansKivoFactory mUiFactory{*this};
    ui::Ref<cKivoHTabGroup> mTabs;
    ui::Ref<cKivoComponent> mPanel;
    ui::Ref<cKivoImage> mSlideOutButton;                // none where the column has a place of its own
    cFlash mFlash;
    bool mIsOut = false;
};
