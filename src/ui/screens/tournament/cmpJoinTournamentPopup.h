#pragma once
#include "frame/cmpPopup.h"
#include "popups/deckLook.h"
#include "smartfox/clients/cTournamentPrepClient.h"

struct cTournamentDef;

// Says what the player is about to join, and what it costs. He joins by the button with the price.
class cmpJoinTournamentPopup : public cmpPopup {
public:
    cmpJoinTournamentPopup(const cTournamentInfo& tournament, cDeck deck, std::function<void()> joinConfirmedCB);     // null for dealt cards
    std::string_view ClassName() const override { return "cmpJoinTournamentPopup"; }

private:
    void CreateConstructed(const cTournamentDef& definition, const cDeck& deck);
    void CreateDraftOrSealed(const cTournamentDef& definition);
    void ClosePopup();

    const std::function<void()> mJoinConfirmedCB;       // once the popup is gone
    bool mJoinConfirmed = false;
    const ui::Ref<cKivoImage> mPanel;
};
