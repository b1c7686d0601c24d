#pragma once
#include "frame/cQuorvansKivoFactory.h"
#include "rdrKivoBase.h"
#include "smartfox/cServerPlayerInfo.h"

struct cPlayerSelfStats;

struct rGuildSelectorData : rKivoBase {
    using cGuildCB = std::function<void(int guildId)>;
    rGuildSelectorData(cGuildInfo guild, cGuildCB selectedCB, std::string selectIconName, cGuildCB openProfileCB = nullptr,
                       std::shared_ptr<const cPlayerSelfStats> selfStats = nullptr)
        : GuildInfo(std::move(guild)), SelectedCB(std::move(selectedCB)), SelectIconName(std::move(selectIconName)), OpenProfileCB(std::move(openProfileCB)),
          SelfStats(std::move(selfStats)) {}
    cGuildInfo GuildInfo;
    cGuildCB SelectedCB;
    std::string SelectIconName;                         // of a small button; none: there is no such button
    cGuildCB OpenProfileCB;                             // none: the row opens the guild's profile itself
    std::shared_ptr<const cPlayerSelfStats> SelfStats;  // decide whether the button can be tapped; none: it can
};

// A guild at a glance: its name, whether it recruits, its league.
class rdrGuildSelector : public rdrKivoBase {
public:
    static constexpr double RDR_WIDTH = 268, RDR_HEIGHT = 60;
    explicit rdrGuildSelector(cRendererArgs args);
    std::string_view ClassName() const override { return "rdrGuildSelector"; }
    double Width() const override { return Scale(RDR_WIDTH); }
    double Height() const override { return Scale(RDR_HEIGHT); }

private:
    void CreateSelectButton(const rGuildSelectorData& row);
    cQuorvansKivoFactory mUiFactory{*this};
};

struct rPendingGuildApplicationData : rKivoBase {
    using cGuildCB = rGuildSelectorData::cGuildCB;
    rPendingGuildApplicationData(std::optional<cGuildInfo> guild, cGuildCB cancelCB, cGuildCB showProfileCB)
        : GuildInfo(std::move(guild)), CancelCB(std::move(cancelCB)), ShowProfileCB(std::move(showProfileCB)) {}
    std::optional<cGuildInfo> GuildInfo;                // none: the slot is empty
    cGuildCB CancelCB, ShowProfileCB;
};

// One of the player's applications, or room for one.
class rdrPendingGuildApplication : public rdrKivoBase {
public:
    static constexpr double RDR_WIDTH = rdrGuildSelector::RDR_WIDTH, RDR_HEIGHT = rdrGuildSelector::RDR_HEIGHT;
    explicit rdrPendingGuildApplication(cRendererArgs args);
    std::string_view ClassName() const override { return "rdrPendingGuildApplication"; }
    double Width() const override { return Scale(RDR_WIDTH); }
    double Height() const override { return Scale(RDR_HEIGHT); }
private:
    cQuorvansKivoFactory mUiFactory{*this};
};
