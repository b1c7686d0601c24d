#pragma once
#include "cKivoTextInput.h"
#include "guildColumns.h"

// For players without a guild: found one, find one, or be found.
class cmpGuildOutTab : public cKivoContainer {
public:
    cmpGuildOutTab();
    std::string_view ClassName() const override { return "cmpGuildOutTab"; }

private:
    void Refresh();
    void GetSelfStats();
    void CreateCreateGuildPanel();
    void CreateJoinGuildPanel();
    void CreateJoinGuildStatusPanel();

    void ShowHint(const char* key);                     // why the name will not do; null: it may
    void GuildNameInputChangedCB(const std::string& name);
    void ConfirmGemsCB();
    void ValidateGuildName(bool useGems);
    void ShowNameStatus(bool isGood);
    void GuildCreated(const cJson& currencies);
    void ShowGuildFounded();
    void ApplyToGuildClickedCB(int guildId);
    void CancelGuildApplicationCB(int guildId);
    void ShowGuildProfileCB(int guildId);
    void SearchGuildsClickedCB();

    cZoneGuildClient::cGuilds mGuilds;
    std::shared_ptr<const cPlayerSelfStats> mSelfStats;
    guild::cPanel mCreate, mJoin, mStatus;
    ui::Ref<cKivoTextInput> mName, mSearch;
    ui::Ref<cKivoImage> mNameStatus, mCoinButton, mGemButton, mSearchButton;
    ui::Ref<cKivoLabel> mPrompt;                        // the hint takes its place
    ui::Ref<cKivoContainer> mHint;
};
