#pragma once
#include "frame/cmpPopup.h"
#include "smartfox/clients/cZoneGuildClient.h"

struct cPlayerSelfStats;

// What everybody may know of a guild. Players without one can apply here.
class cmpGuildProfilePopup : public cmpPopup {
public:
    explicit cmpGuildProfilePopup(int guildId, std::shared_ptr<const cGuildStats> stats = nullptr, std::function<void()> profileClosedCB = nullptr);
    std::string_view ClassName() const override { return "cmpGuildProfilePopup"; }

private:
    enum eTab { TAB_INDEX_DETAILS, TAB_INDEX_MEMBERS, NUM_TABS };
    static constexpr double POPUP_WIDTH = 827, POPUP_HEIGHT = 590;
    void Ask();
    void GetStats();
    void Build();
    void CreateFrame();
    void CreateHeaderColumn();
    void CreateTabs();
    void SelectTab(int tab);
    ui::Ref<cKivoContainer> CreatePage(const std::string& title);
    ui::Ref<cKivoContainer> CreateDetailsTab();
    ui::Ref<cKivoContainer> CreateMembersTab();
    ui::Ref<cKivoComponent> PlayerRow(const cGuildMember& member);
    bool CanApply() const;
    void ApplyToGuildClicked();
    void Close();
    ui::Ref<cKivoLabel> Write(cQuorvansKivoFactory&, ui::Rect box, const cKivoLabelStyleDef&, double size, const std::string& text, ui::TextStyle::Align = ui::TextStyle::Left);

    const int mGuildId;
    std::shared_ptr<const cGuildStats> mGuildStats;
    std::optional<std::vector<cGuildInfo>> mApplications;           // the player's own; none where he has a guild
    const std::function<void()> mProfileClosedCB;
    const cGuildMember* mKing = nullptr;
    const ui::Ref<cKivoContainer> mPanel;
    cQuorvansKivoFactory mBody;
    std::array<ui::Ref<cKivoImage>, NUM_TABS> mTabButtons;
    std::array<ui::Ref<cKivoContainer>, NUM_TABS> mTabPages;        // none before it has been looked at
    ui::Ref<cKivoImage> mApplyToGuildButton;
    int mSelectedTabIndex = -1;
};
