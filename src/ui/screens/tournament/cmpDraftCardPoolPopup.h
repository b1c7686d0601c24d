#pragma once
#include "cmpCardPoolPopup.h"
#include "screens/deckmanager/cmpDeckStats.h"
#include "screens/deckmanager/rdrOwnedCard.h"
#include "smartfox/clients/cTournamentClient.h"

struct cTournamentDef;

// The player drafts: a tap lifts a card of the pack, a second one takes it, and the rest goes on to the next player. The lobby
// opens it, hands it each pack and closes it.
class cmpDraftCardPoolPopup : public cmpCardPoolPopup {
public:
    using cOffer = cTournamentClient::cDraftOffer;
    explicit cmpDraftCardPoolPopup(const cOffer& offer);
    std::string_view ClassName() const override { return "cmpDraftCardPoolPopup"; }
    void ShowNewPack(const cOffer& offer);
    void ForceSelectCard(int card);                     // the server has taken it for the player

private:
    static constexpr int NONE = -1;
    void CreateFooter();
    ui::Ref<cKivoImage> CreatePageButton(const char* picture, double x);
    void Deal(const cOffer& offer);
    std::int64_t EndTime() const override { return mOffer.SelectionEndTime; }
    void ShowTimeLeft(std::int64_t seconds) override;
    cKivoRow RowOf(int card) const;
    void ShowStats();

    void CardClicked(int index);
    void Select(int index);
    void Pick(int index);
    void SendPick(int card);
    void Fly(const ui::Ref<cmpStaticCard>& card);
    void Land();
    void Replace(int card);                             // what was taken last, with what the server says

    const cTournamentDef& mTournament;
    std::shared_ptr<cDeckDef> mDeckOfHero;              // empty. The strip judges its cards by it
    std::shared_ptr<const cCardData> mNoCards;
    cOffer mOffer;                                      // the pack on the table
    bool mIsOpen = false;                               // its cards can be seen
    int mSelectedIndex = NONE, mPickedCardId = NONE;    // in the pack; taken from it
    int mFlying = 0;                                    // cards on their way to the strip
    std::vector<int> mPickedCards;                      // the latest first

    ui::Ref<cKivoContainer> mSelectionOverlay;
    ui::Ref<cBoxLabel> mWaiting;
    ui::Ref<cmpDeckStats> mStats;
    ui::Ref<cKivoSwapGrid> mStrip;
    ui::Ref<cKivoImage> mPreviousPage, mNextPage;
};
