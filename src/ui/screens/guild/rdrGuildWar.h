#pragma once
#include "frame/cQuorvansKivoFactory.h"
#include "rdrKivoBase.h"
#include "smartfox/guild/cGuildWar.h"

class rdrGuildWar;
std::string ageOfWar(std::int64_t seconds);            // since it has ended

struct rGuildWarData : rKivoBase {
    enum eType { TYPE_RECENT_WAR, TYPE_ACTIVE_WAR };
    explicit rGuildWarData(eType type) : Type(type) {}
    const eType Type;
    std::optional<cRecentGuildWarInfo> RecentWarInfo;
    std::optional<cGuildWar> GuildWar;
    bool Selected = false;                              // of the wars under way
    std::function<void(rdrGuildWar&)> ClickedCB;
};

// One of the guild's wars: against whom, how it stands, and how long it lasts or how long ago it was.
class rdrGuildWar : public rdrKivoBase {
public:
    static constexpr double RDR_WIDTH = 235, RDR_HEIGHT = 59;
    explicit rdrGuildWar(cRendererArgs args);
    std::string_view ClassName() const override { return "rdrGuildWar"; }
    double Width() const override { return Scale(RDR_WIDTH); }
    double Height() const override { return Scale(RDR_HEIGHT); }
    void UpdateData(const cKivoRow&) override;
    void Redraw() override;                             // with the lead, the time that is left, and the arrow of the chosen one
    int Place() const { return ComponentData ? ComponentData->GridIndex : 0; }

private:
    void CreateRecentWar(const cRecentGuildWarInfo& war);
    void CreateActiveWar(const cGuildWar& war);
    void ShowHover(bool isUnderPointer);

    cQuorvansKivoFactory mUiFactory{*this};
    std::shared_ptr<rGuildWarData> mRow;
    ui::Ref<cKivoContainer> mContent;
    ui::Ref<cKivoImage> mLight, mArrow;
    ui::Ref<cKivoLabel> mLead, mTime;
};
