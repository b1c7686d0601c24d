#pragma once
#include "frame/cQuorvansKivoFactory.h"
#include "rdrKivoBase.h"
#include "screens/arena/cmpScroll.h"
#include "smartfox/clients/cTournamentPrepClient.h"

struct rTournamentPlayerData : rKivoBase {
    rTournamentPlayerData(cRecentTournamentPlayerInfo player, bool showViewDeck, const cRecentTournamentInfo& tournament)
        : PlayerInfo(std::move(player)), ShowViewDeck(showViewDeck), TournamentId(tournament.TournamentId), TournamentDefId(tournament.TournamentDefId) {}
    cRecentTournamentPlayerInfo PlayerInfo;
    bool ShowViewDeck;                                  // and his place: once the tournament is over
    int TournamentId, TournamentDefId;
    std::optional<cRecentTournamentPlayerDeck> PlayerDeck{};        // once somebody has asked for it
};

// Somebody who has played in a tournament. A tap opens his profile, the button his deck.
class rdrTournamentPlayer : public rdrKivoBase {
public:
    static constexpr double RDR_WIDTH = 477, RDR_HEIGHT = 65;
    explicit rdrTournamentPlayer(cRendererArgs args);
    std::string_view ClassName() const override { return "rdrTournamentPlayer"; }
    double Width() const override { return Scale(RDR_WIDTH); }
    double Height() const override { return Scale(RDR_HEIGHT); }
    void UpdateData(const cKivoRow&) override;

private:
    void ShowTexts();
    void ViewDeckClickedCB();
    static void ShowDeck(const rTournamentPlayerData& player);

    cQuorvansKivoFactory mUiFactory{*this};
    std::shared_ptr<rTournamentPlayerData> mPlayer;
    ui::Ref<cmpScroll> mScroll;
    ui::Ref<cKivoContainer> mTexts;
    ui::Ref<cKivoImage> mViewDeckButton;
};
