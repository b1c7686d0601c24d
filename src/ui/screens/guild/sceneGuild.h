#pragma once
#include "frame/cmpNumberNotifier.h"
#include "frame/sceneBase.h"
#include "scenedataGuild.h"

class cmpLightBeads;
struct cGuildMemberDetails;

// The frame of the guild's pages: it fetches what all of them need, then shows one at a time.
class sceneGuild : public sceneBase {
public:
    explicit sceneGuild(std::shared_ptr<scenedataGuild> data);
    std::string_view ClassName() const override { return "sceneGuild"; }
    void CleanUp() override;
    void ReplayBattle(const cEndBattlePopupData& battle) override;

private:
    static constexpr std::size_t TABS = 6;
    void CreateComponents();
    void GetSeason();
    void RenewSeason();
    void LeaguesChanged();
    void SeasonKnown();
    void CheckForDefendBonus();
    void ShowFirstTab();
    void TabClicked(int tab);
    void SelectTab(int tab);
    ui::Ref<cKivoComponent> CreateTab(int tab);
    void RoomVarsUpdatedCB();
    void ShowHelp();

    const std::shared_ptr<scenedataGuild> mData;
    std::array<ui::Ref<cKivoImage>, TABS> mTabButtons;
    ui::Ref<cmpNumberNotifier> mWars, mMail;
    ui::Ref<cmpLightBeads> mBeads;
    ui::Ref<cKivoComponent> mTab;
    int mSelectedTab = -1;
    std::shared_ptr<const cGuildMemberDetails> mSelfDetails;       // none: the server has none
    std::shared_ptr<const cEndBattlePopupData> mReplay;            // asked for before there was a page
};
