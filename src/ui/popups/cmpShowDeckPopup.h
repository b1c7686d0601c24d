#pragma once
#include "deckLook.h"
#include "frame/cmpPopup.h"
#include "screens/store/cStoreMgr.h"
#include "smartfox/cServerPlayerInfo.h"

struct cTournamentDef;

// Somebody's deck: who plays it, what is in it, and every card. Of a finished tournament it can be built by whoever looks at it.
class cmpShowDeckPopup : public cmpPopup {
public:
    // The tournament in which the deck was played, once it is over; -1: none.
    cmpShowDeckPopup(const cServerPlayerInfo& player, cDeckDef deck, bool slidesIn = false, int tournamentDefId = -1);
    std::string_view ClassName() const override { return "cmpShowDeckPopup"; }

private:
    void CreatePlayer(const cServerPlayerInfo&);
    void CreateStats();
    void CreateFooter(bool canBuild);
    ui::Ref<cKivoContainer> CreateCardGrid(const std::vector<int>& cards);
    void UpdateDeckStats(const std::vector<int>& cards);
    void SwapGrids(bool toSideboard);
    void BuildDeckClickedCB();
    void Close();

    const cDeckDef mDeck;
    const bool mSlidesIn;
    const cTournamentDef* const mTournament;
    const bool mIsConstructed;                          // only such decks have a sideboard, and can be built
    cStoreMgr::cCopies mMissingCards;
    ui::Ref<cKivoContainer> mColumn, mDeckGrid, mSideboardGrid;
    ui::Ref<cKivoImage> mSideboardButton;
    std::array<ui::Ref<cKivoLabel>, NUM_FIGURES> mFigures;
};

// What the player lacks of a deck and its sideboard, and could buy, in the order of cards.
cStoreMgr::cCopies GetMissingCards(const cDeckDef& deck);
