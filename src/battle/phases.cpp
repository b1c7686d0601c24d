#include "cBattleMgr.h"
#include "cConstants.h"
#include "eHeroStatistics.h"
#include "heroStars.h"
#include "iLiveBattle.h"
#include "iTutorial.h"

// A turn has six steps: start, main, cleanup, attack, end, and the switch of sides. With a scheduler each one that is
// asked for runs in a later frame. Without one it runs at once, but never before the action that led to it has finished.
void cCardBattle::DoNextPhase() {
    if (GameOver) return;
    if (mHost.Scheduler) {
        if (!mPhaseTimer.IsRunning()) mPhaseTimer = mHost.Scheduler->After(0, [this] { RunNextPhase(); });
    } else if (mResolving) {
        mPhaseIsDue = true;
    } else {
        RunNextPhase();
    }
}

void cCardBattle::RunNextPhase() {
    constexpr std::array steps{&cCardBattle::StartTurnPhase, &cCardBattle::MainPhase, &cCardBattle::CleanupPhase,
                               &cCardBattle::AttackPhase, &cCardBattle::EndPhase, &cCardBattle::SwitchTeams};
    mCurrentPhase = (mCurrentPhase + 1) % int(steps.size());
    (this->*steps[std::size_t(mCurrentPhase)])();
}

void cCardBattle::BeginTutorialBattle() { DoNextPhase(); }

void cCardBattle::LivePlayStartTurn() { RunNextPhase(); }

// ------------------------------------------------------------------ start
void cCardBattle::StartTurnPhase() {
    if (GameOver) return;
    const bool first = CurrentTurnNumber == 0;
    if (first && IsLive()) CurrentAttackingTeam = mData->StartingPlayer;
    const eTeam team = CurrentAttackingTeam;
    if (team == cBattleMgr::MY_TEAM) {
        mCounters.DamageAtStartOfTurn = Hero(cBattleMgr::OPPONENT_TEAM).TotalDamageTaken;
        mCounters.CardsThisTurn = 0;
    }
    if (!mScreen) return StartTurn();

    if (CurrentPlayer().IsAIControlled()) mScreen->ShowThinking(true);
    const auto introduce = [this, team] {
        mScreen->ShowTurnEffect(team, WhileAlive([this] {
            StartTurn();
            if (std::exchange(TutorialWaitingForTurnIntroComplete, false) && mHost.Tutorial) mHost.Tutorial->ActionComplete();
        }));
        mScreen->ShowHeroEntrance(team);
    };
    const bool isLaterOfMatch = !cConstants::SHOW_COIN_TOSS_FOR_TOURNAMENT_BATTLES_2_3
                             && BattleType() == eBattleType::TOURNAMENT && !static_cast<const cTournamentBattleData&>(*mData).IsFirstOfMatch;
    const bool isTutorial = BattleType() == eBattleType::WORLD_MAP && InTutorial();
    if (first && !isLaterOfMatch && !isTutorial) mScreen->ShowCoinToss(team, mData->IsLivePlay, WhileAlive(introduce));
    else introduce();
}

void cCardBattle::StartTurn() {
    const bool first = CurrentTurnNumber == 0;
    const eTeam team = CurrentAttackingTeam;
    CurrentTurnNumber += 0.5;
    CurrentPhase = ePhase::Start;
    Log(cQuorvansLog::FILTER_PHASE_INFO, "Starting Start Phase For Player ", team, ".");
    ResetTurnStats();
    CreatureSlotMgr.CheckCorpses();
    Hero(team).GiveManaForTurn(first);
    Hero(team).GainChargesForTurn(first);
    Player(team).DrawCard();
    CreatureSlotMgr.CreatureAbilityPreEffects(team, CurrentTurnNumber);
    manager().Execute_StartTurn(team, CurrentTurnNumber);
    Log(cQuorvansLog::FILTER_PHASE_INFO, "Ending Start Phase For Player ", team, ".");
    CheckState();
    if (GameOver && IsLive()) return mHost.Live->SendStartTurnGameOver();
    if (BattleIsOriginal) Later(1, [this] { DoNextPhase(); });          // a clone stops here
}

void cCardBattle::ResetTurnStats() {
    if (!BattleIsOriginal) return;                       // clones keep theirs
    for (eTeam team : TEAMS) {
        Hero(team).ResetTurnStats();
        Player(team).ResetTurnStats();
    }
}

// ------------------------------------------------------------------ main
void cCardBattle::MainPhase() {
    Log(cQuorvansLog::FILTER_PHASE_INFO, "Starting Main Phase For Player ", CurrentAttackingTeam, ".");
    CurrentPhase = ePhase::Main;
    UpdateDisplay();
    cPlayer& player = CurrentPlayer();
    if (player.AI) player.AI->CalculateTurn(WhileAlive([this] { PlayNextAIStep(); }));
    else if (std::exchange(TutorialWaitingForAI, false) && mHost.Tutorial) mHost.Tutorial->ActionComplete();
    if (IsLive() && mCurrentAction && mCurrentAction->Type == cBattleAction::START_TURN) {
        mCurrentAction.reset();                          // it has held back what came in during the start phase
        DoActions();
    }
}

void cCardBattle::PlayNextAIStep() {
    iPlayerAI& planner = *CurrentPlayer().AI;
    while (!GameOver) {
        const cActionPtr step = planner.PeekAtNextSequenceStep();
        if (!step) {
            if (mScreen) mScreen->ShowThinking(false);
            return planner.FinalizeAITurn();
        }
        step->AiCallback = WhileAlive([this] {
            UpdateDisplay();
            PlayNextAIStep();
        });
        if (planner.ExecutePoppedAiAction(step)) return; // goes on when it has finished
        step->AiCallback = nullptr;
        UpdateDisplay();
    }
}

void cCardBattle::TriggerEndTurn() {
    if (CurrentPhase != ePhase::Main) return;
    const eTeam team = CurrentAttackingTeam, mine = cBattleMgr::MY_TEAM;
    CurrentPlayer().DeSelectCardAndAbility();
    if (mScreen) mScreen->DeselectCreatureSlots();
    if (BattleIsOriginal) {
        Player(mine).UpdateArenaQuestMasteryValues();
        for (eTeam each : TEAMS) Player(each).EndTurn();
        const int cast = Player(mine).StatCardsCastThisTurn;
        if (iPlayerStats* stats = Stats(); stats && team == mine) {
            const int hero = Hero(mine).DefId;
            if (cast > stats->GetHeroStat(hero, eHeroStatistics::MAX_SPELLS_CAST_IN_SINGLE_TURN))
                stats->SetHeroStat(hero, eHeroStatistics::MAX_SPELLS_CAST_IN_SINGLE_TURN, cast);
        }
        mCounters.MaxCardsInATurn = std::max(mCounters.MaxCardsInATurn, cast);
        if (team == mine) ++mCounters.Turns;
    }
    Log(cQuorvansLog::FILTER_PHASE_INFO, "Ending Main Phase For Player ", team, ".");
    RunNextPhase();
}

void cCardBattle::AddAnExtraTurn() {
    constexpr int COMET_EMPRESS = 82;                    // one of her stars asks for two extra turns at once
    ++mTurnsBeforeSwitch;
    const eTeam mine = cBattleMgr::MY_TEAM;
    if (CurrentAttackingTeam == mine && Hero(mine).DefId == COMET_EMPRESS && mTurnsBeforeSwitch >= 3)
        CountHeroStat(mine, eHeroStatistics::HERO_SPECIFIC_5);
}

// ------------------------------------------------------------------ cleanup, end and the other side
void cCardBattle::CleanupPhase() {
    if (GameOver) return;
    CurrentPhase = ePhase::Cleanup;
    Log(cQuorvansLog::FILTER_PHASE_INFO, "Cleanup Phase For Player ", CurrentAttackingTeam, ".");
    CheckState();
    DoNextPhase();
}

void cCardBattle::EndPhase() {
    if (GameOver) return;
    if (const auto hold = std::exchange(TutorialEndTurnCB, nullptr)) return hold(WhileAlive([this] { EndPhase(); }));
    const eTeam team = CurrentAttackingTeam;
    CurrentPhase = ePhase::End;
    Log(cQuorvansLog::FILTER_PHASE_INFO, "Starting End Phase For Player ", team, ".");
    if (iPlayerStats* stats = Stats(); stats && team == cBattleMgr::MY_TEAM) {
        constexpr std::string_view most = "BATTLE_MAX_CARDS_PLAYED_PER_TURN";
        CheckForMaxDamageAchievement();
        if (mCounters.CardsThisTurn > stats->GetPlayerStatistic(most)) stats->SetPlayerStatistic(most, mCounters.CardsThisTurn);
        checkEndOfTurnStats(*this);
    }
    for (eTeam each : TEAMS) Player(each).EndTurn();      // with those who fell in the attacks
    ResetTurnStats();
    manager().Execute_EndTurn(team, CurrentTurnNumber);
    if (mWorld && mWorld->TurnsLeft <= 0) SetWorld(nullptr);
    if (std::erase_if(mEffects, [](const cGlobalEffect* effect) { return effect->TurnsLeft == 0; })) Changed();
    CreatureSlotMgr.CreatureAbilityPostEffect(team, CurrentTurnNumber);
    for (eTeam each : TEAMS) {
        Hero(each).IsCurrentAITarget = false;
        Player(each).EndTurn();
    }
    Log(cQuorvansLog::FILTER_PHASE_INFO, "Ending End Phase For Player ", team, ".");
    CheckState();
    if (Player(eTeam::T0).Deck.empty() && Player(eTeam::T1).Deck.empty()) ++TieTurns;
    DoNextPhase();
}

void cCardBattle::SwitchTeams() {
    if (--mTurnsBeforeSwitch <= 0) {
        CurrentAttackingTeam = otherTeam(CurrentAttackingTeam);
        mTurnsBeforeSwitch = 1;
    }
    BattleActionsEndPhase(true);
    if (IsLive()) return DoActions();                    // the server starts the next turn
    RunNextPhase();
}
