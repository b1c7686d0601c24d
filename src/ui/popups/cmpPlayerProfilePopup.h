#pragma once
#include "frame/cmpPopup.h"
#include "smartfox/cServerPlayerInfo.h"

class cPlayerDataMgr;

// What everybody may know of a player, given his id alone: it asks the server when it is shown. On the own profile, name and
// portrait can be changed.
class cmpPlayerProfilePopup : public cmpPopup {
public:
    explicit cmpPlayerProfilePopup(int playerId, std::function<void()> profileClosedCB = nullptr);
    ~cmpPlayerProfilePopup() override;
    std::string_view ClassName() const override { return "cmpPlayerProfilePopup"; }

private:
    enum eTab { TAB_INDEX_DETAILS, TAB_INDEX_STATS, TAB_INDEX_ACHIEVEMENTS, NUM_TABS };
    static constexpr double POPUP_WIDTH = 818, POPUP_HEIGHT = 572;
    bool IsOwn() const { return mPlayerId == cGlobals::AuthPlayerId; }

    void GetPlayerDataCB(const cServerPlayerDetails& details);
    void ShowUnavailable(const std::string& error);
    void CreateComponents();
    void CreateFrameBorder();
    void CreateHeaderColumn();
    void CreateIcon();
    void CreateActionButtons();
    void CreateTabs();
    void SelectTab(int index);

    // ---- the pages, each as large as the paper and hidden at first
    ui::Ref<cKivoContainer> CreatePage();
    void AddTitle(const std::string& text, double aside = 0);
    ui::Ref<cKivoContainer> CreateDetailsTab();
    ui::Ref<cKivoLabel> AddFigure(double x, double y, const char* caption, const std::string& escapedValue);
    void AddDetails(double x, double y, const std::vector<std::pair<const char*, std::string>>& lines);
    void AddGuild(double x);
    ui::Ref<cKivoContainer> CreateStatsTab();
    ui::Ref<cKivoContainer> CreateAchievementsTab();

    void OpenInstead(ui::Ref<cKivoComponent> popup);
    void GuildClicked();
    void CloseClicked();
    void FriendClicked();
    void InviteClicked();

    const int mPlayerId;
    const std::function<void()> mProfileClosedCB;
    std::optional<cServerPlayerDetails> mPlayerDetails;
    std::shared_ptr<cPlayerDataMgr> mPlayerDataMgr;     // of the player who is shown
    bool mIsFriend = false;                             // as the button says

    const ui::Ref<cKivoContainer> mBackground;
    cQuorvansKivoFactory mBodyFactory;                  // of what stands on it
    ui::Ref<cKivoContainer> mPaperFrame;
    std::optional<cQuorvansKivoFactory> mPageFactory;   // of the last page made
    std::array<ui::Ref<cKivoImage>, NUM_TABS> mTabButtons;
    std::array<ui::Ref<cKivoContainer>, NUM_TABS> mTabPages;        // none before it has been looked at
    int mSelectedTabIndex = -1;
};
