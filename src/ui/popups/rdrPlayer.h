#pragma once
#include "frame/cQuorvansKivoFactory.h"
#include "rdrKivoBase.h"
#include "smartfox/cServerPlayerInfo.h"

class rdrPlayer;

struct rPlayerData : rKivoBase {
    rPlayerData(cServerPlayerInfo player, std::function<void(rdrPlayer&)> clickedCB, std::string icon = "", cKivoCB iconClickedCB = nullptr)
        : PlayerInfo(std::move(player)), ClickedCB(std::move(clickedCB)), Icon(std::move(icon)), IconClickedCB(std::move(iconClickedCB)) {}
    cServerPlayerInfo PlayerInfo;
    std::function<void(rdrPlayer&)> ClickedCB;
    std::string Icon;                                   // of a small button on the row; none: there is none
    cKivoCB IconClickedCB;
    int MessageId = -1;                                 // of the guild's mail that the row stands for, if any
    int ShowLadderRating = 8;                           // the ladder whose rating is shown
};

// A player at a glance: who he is, his rank in the guild, stars, rating and honour.
class rdrPlayer : public rdrKivoBase {
public:
    static constexpr double RDR_WIDTH = 268, RDR_HEIGHT = 60;
    explicit rdrPlayer(cRendererArgs args);
    std::string_view ClassName() const override { return "rdrPlayer"; }
    double Width() const override { return RDR_WIDTH; }
    double Height() const override { return RDR_HEIGHT; }
    void UpdateData(const cKivoRow&) override;

private:
    ui::Ref<cKivoImage> AddImage(const std::string& name, double scale, const cKivoOptions& place);
    ui::Ref<cKivoLabel> AddNumber(const std::string& iconName, double iconScale, double iconX, double iconBottom, double textX);
    void Update();

    cQuorvansKivoFactory mUiFactory{*this};
    std::shared_ptr<rPlayerData> mPlayer;
    ui::Ref<cKivoImage> mIcon, mRank, mAction, mActionIcon;
    ui::Ref<cKivoLabel> mName, mStars, mRating, mHonor;
};
