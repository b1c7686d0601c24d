#pragma once
#include "frame/cDropDownMenu.h"
#include "guildColumns.h"
#include "guildFilters.h"

// How the guild is run: whom it looks for, who wants to join, and the way out. Each rank sees what it may do.
class cmpGuildAdminTab : public cKivoContainer {
public:
    explicit cmpGuildAdminTab(std::function<void()> roomVarsUpdatedCB);
    std::string_view ClassName() const override { return "cmpGuildAdminTab"; }

private:
    struct cState {                                     // by which the settings and the way out go
        bool IsRecruiting, IsAlone;
        int Status;
        bool operator==(const cState&) const = default;
    };
    cState State() const;
    void RoomVariablesUpdated();
    void CreateSettingsPanel();
    void CreateFilters();
    void FilterChanged(std::size_t which, const std::string& value, const std::string& text);
    void UpdateFilterText();
    void CheckBoxClicked();

    struct cApplicant {
        cServerPlayerInfo Player;
        int MessageId;                                  // -1: he is only looking for a guild
    };
    void ShowApplicants(bool waits = true);             // news of others take no tap of his
    void RecruitPoolButtonClicked();
    void CreateApplicantsPanel(bool showRecruitPool);
    void Accept(const cApplicant& applicant);
    bool AcceptRefused(int errorId, int messageId);
    void Reject(int messageId);

    void CreateLeavePanel();
    static void LeaveGuild();

    const std::function<void()> mRoomVarsUpdatedCB;
    const std::shared_ptr<cGuild> mGuild;
    std::optional<cState> mShownState;
    cJson mRecruitParams = cJson::array();
    guild::cPanel mSettings, mApplicants, mLeave;
    std::vector<cApplicant> mApplicantsData;
    bool mShowRecruitPool = false;
    std::array<ui::Ref<cDropDownMenu>, guild::NUM_FILTERS> mFilters;
    ui::Ref<cKivoLabel> mPreview;
};
