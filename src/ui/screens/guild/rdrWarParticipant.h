#pragma once
#include "frame/cQuorvansKivoFactory.h"
#include "rdrKivoBase.h"
#include "smartfox/guild/cGuildWar.h"

struct rWarParticipantData : rKivoBase {
    rWarParticipantData(cWarParticipant participant, bool showAttempts, bool showOffense)
        : Participant(std::move(participant)), ShowAttempts(showAttempts), ShowOffense(showOffense) {}
    cWarParticipant Participant;
    bool ShowAttempts;                                  // beside what he has won
    const bool ShowOffense;                             // else his defences
    int Wins() const { return ShowOffense ? Participant.NumAttackingWins : Participant.NumDefendingWins; }
    int Losses() const { return ShowOffense ? Participant.NumAttackingLosses : Participant.NumDefendingLosses; }
};

// Somebody who fights in a war, and what he has won. Players of the other guild are on red ground.
class rdrWarParticipant : public rdrKivoBase {
public:
    static constexpr double RDR_WIDTH = 280, RDR_HEIGHT = 32;
    explicit rdrWarParticipant(cRendererArgs args);
    std::string_view ClassName() const override { return "rdrWarParticipant"; }
    double Width() const override { return Scale(RDR_WIDTH); }
    double Height() const override { return Scale(RDR_HEIGHT); }
    void UpdateData(const cKivoRow&) override;
    void Update();                                      // its record has changed

private:
    cQuorvansKivoFactory mUiFactory{*this};
    std::shared_ptr<rWarParticipantData> mRow;
    ui::Ref<cKivoRectangle> mEnemyWash;
    ui::Ref<cKivoLabel> mName, mScore;
};
