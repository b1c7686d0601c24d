/*
 * Pairs a recent tournament with the callback for its details, and declares the row that shows
 * such a pair.
 */
#pragma once
#include "frame/cBoxLabel.h"
#include "rdrKivoBase.h"
#include "smartfox/clients/cTournamentPrepClient.h"

struct rRecentTournamentData : rKivoBase {
    rRecentTournamentData(cRecentTournamentInfo tournament, std::function<void(const cRecentTournamentInfo&)> viewDetailsCB)
        : TournamentInfo(std::move(tournament)), ViewDetailsCB(std::move(viewDetailsCB)) {}
    cRecentTournamentInfo TournamentInfo;
    // May be empty, as the row tests it first. It is handed the TournamentInfo of the same record.
    std::function<void(const cRecentTournamentInfo&)> ViewDetailsCB;
};

// A tournament of the last days, or one that still runs.
class rdrRecentTournament : public rdrKivoBase {
public:
    // Not scaled yet; Width and Height give the scaled values.
    static constexpr double RDR_WIDTH = 503, RDR_HEIGHT = 74;
    explicit rdrRecentTournament(cRendererArgs args);
    std::string_view ClassName() const override { return "rdrRecentTournament"; }
    double Width() const override { return Scale(RDR_WIDTH); }
    double Height() const override { return Scale(RDR_HEIGHT); }
    void UpdateData(const cKivoRow&) override;

private:
    cQuorvansKivoFactory mUiFactory{*this};
    // Null while the row was given nothing it can show, and the row is then invisible.
    std::shared_ptr<rRecentTournamentData> mTournament;
    ui::Ref<cBoxLabel> mName, mStatus;
};
