#pragma once
#include "frame/cmpPopup.h"
#include "json.h"

struct cTournamentCompletePopupData {
    int TournamentDefId = -1, NumPlayers = -1, PlayerRank = -1;         // -1 where it is unknown
    cJson RewardData{};                                 // as the server sent it. The player has it already
    std::function<void()> ClosedCB{};
};

// The end of a tournament: the player's place, and what he has won. It survives a lost connection.
class cmpTournamentCompletePopup : public cmpPopup {
public:
    explicit cmpTournamentCompletePopup(cTournamentCompletePopupData data);
    std::string_view ClassName() const override { return "cmpTournamentCompletePopup"; }

private:
    void ShowPacks(cQuorvansKivoFactory&);
    void ShowCredits(cQuorvansKivoFactory&);
    void OkayClicked();

    const cTournamentCompletePopupData mData;
    ui::Ref<cKivoImage> mFrame;
};
