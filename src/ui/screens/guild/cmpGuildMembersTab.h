#pragma once
#include "cDeckDef.h"
#include "guildColumns.h"
#include "rdrGuildMemberSelector.h"

class cPlayerData;
struct cEndBattlePopupData;

// Who is in the guild: a list by rank, one member's record and deck, and the three best.
class cmpGuildMembersTab : public cKivoContainer {
public:
    explicit cmpGuildMembersTab(std::function<void()> roomVarsUpdatedCB);
    std::string_view ClassName() const override { return "cmpGuildMembersTab"; }
    void ReplayBattle(const cEndBattlePopupData& battle);           // the same decks, with new luck

private:
    void CreateMembersPanel();
    double AddGroup(cKivoContainer& list, const std::vector<cGuildPlayerSlot>& slots, double y);
    void SelectFirst();
    void GuildMemberSelected(rdrGuildMemberSelector& button, bool waits = true);       // for the answer, without any input
    void RefreshMembers();
    bool RefusedCB(int errorId);

    void CreateInvitationDetails(const cGuildPlayerSlot& slot);
    void CreateDetailsPanel(const cGuildPlayerSlot& slot, const cGuildMemberDetails* details, const cJson& record);
    void CreateRankLine(const cGuildPlayerSlot& slot);
    void CreateWarRecord(const cGuildMemberDetails* details);
    void CreateDefenceDeck(const cGuildPlayerSlot& slot);
    void AddPlayer(guild::cPanel& panel, const cServerPlayerInfo& player, double y);
    void CreateFeaturedPanel(const std::vector<cFeaturedPlayerData>& players);

    void ChangeMemberRank(int playerId, int choice);
    void VersusButtonClicked();
    void VersusDeckSelected(const std::string& deckName);

    const std::function<void()> mRoomVarsUpdatedCB;
    const std::shared_ptr<cGuild> mGuild;
    guild::cPanel mMembers, mDetails, mFeatured;
    std::vector<ui::Ref<rdrGuildMemberSelector>> mButtons;          // as they stand
    ui::Ref<rdrGuildMemberSelector> mSelected;
    int mSelectedPlayer = -1;
    std::shared_ptr<cPlayerData> mGuildiePlayerData;                // only read
    std::optional<cDeckDef> mGuildieDefenseDeck;
};
