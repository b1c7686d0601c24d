#pragma once
#include "cEvent.h"
#include "frame/cBoxLabel.h"
#include "rdrKivoBase.h"
#include "smartfox/clients/cTournamentPrepClient.h"

struct rTournamentData : rKivoBase {
    rTournamentData(std::optional<cTournamentInfo> tournament, std::function<void(const cTournamentInfo&)> joinTournamentCB, int slot)
        : TournamentInfo(std::move(tournament)), JoinTournamentCB(std::move(joinTournamentCB)), SlotIndex(slot) {}
    std::optional<cTournamentInfo> TournamentInfo;      // none: the slot is empty
    std::function<void(const cTournamentInfo&)> JoinTournamentCB;
    int SlotIndex;
};

// A slot of the list: one tournament after the other, with its cards or rules, its prize and its price.
class rdrTournament : public rdrKivoBase {
public:
    static constexpr double RDR_WIDTH = 485, RDR_HEIGHT = 229;
    static inline bool SHOW_FORCE_TOURNAMENT_BUTTON = false;        // administrators open the next one at once

    explicit rdrTournament(cRendererArgs args);
    std::string_view ClassName() const override { return "rdrTournament"; }
    double Width() const override { return Scale(RDR_WIDTH); }
    double Height() const override { return Scale(RDR_HEIGHT); }
    void UpdateData(const cKivoRow&) override;

private:
    struct cLook {                                      // all on which the picture depends, but for the time
        int TournamentId, EntryCostCredits, EntryCostCoins, PayoutDefId;
        eTournamentPhase Phase;
        bool IsFull, IsRegistered;
        int Credits, Coins;
        bool operator==(const cLook&) const = default;
    };
    const cTournamentInfo& Info() const { return *mTournament->TournamentInfo; }
    cLook CurrentLook() const;
    void Draw();
    void DrawBanner();
    void DrawContent();
    void DrawRules();
    void DrawPool();
    void DrawPrize();
    void DrawEntry();
    void DrawRulesPanel();
    void DrawHelpPanel();
    void DrawFullOverlay();
    void DrawNextOverlay();
    bool IsOnlyForThePoor() const;                      // and the player has too much
    std::string GetPrizeNameString() const;
    std::string TypeText(const char* before, const char* after = "") const;
    static ui::Rect InPaper(ui::Rect box) { return {Scale(box.x), Scale(box.y), Scale(box.w), Scale(box.h)}; }

    ui::Ref<cKivoContainer> Anew(ui::Ref<cKivoContainer>& part);        // empty, and on top
    void AddPaper(cKivoContainer& panel, bool isDark = false);
    void PlacePanels(bool slides);
    void SecondPassedCB();

    cQuorvansKivoFactory mUiFactory{*this};
    std::shared_ptr<rTournamentData> mTournament;
    const cTournamentDef* mTournamentDef = nullptr;
    std::optional<cLook> mLook;
    bool mShowsRules = false, mShowsHelp = false;
    ui::Ref<cKivoImage> mFrame, mHeaderCloseAboutIcon;
    ui::Ref<cKivoContainer> mWindow, mBanner;
    ui::Ref<cKivoContainer> mContentContainer, mRegistrationFullContainer, mNextTournamentContainer, mRulesContainer, mHelpContainer;
    ui::Ref<cBoxLabel> mCountdown;                      // to the start, or until it opens
    cListener mSecondPassed;
};
