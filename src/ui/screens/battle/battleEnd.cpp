#include "App.h"
#include "cBattleMgr.h"
#include "cPlayerDataMgr.h"
#include "cWorldMap.h"
#include "battleRecord.h"
#include "campaignRewards.h"
#include "cmpTieBreakerPopup.h"
#include "frame/cPopupMgr.h"
#include "frame/cQuorvansAudioMgr.h"
#include "json.h"
#include "sceneBattle.h"
#include "services/cAmfMgr.h"
#include "smartfox/cConnectionMgr.h"

using cCampaign = cZoneCampaignClient;

static const cWorldMapBattleData& campaignBattle(const cCardBattle& battle) { return static_cast<const cWorldMapBattleData&>(battle.Data()); }

// Each redraw comes here once the game is over. A live battle waits until the server has ended it, too.
void sceneBattle::FinishBattle(bool serverHasEndedIt) {
    TakeInput(false);
    if (!mBattle || !mBattle->GameOver || mBattleAlreadyFinished) return;
    mServerHasEndedIt = mServerHasEndedIt || serverHasEndedIt;
    const bool isTie = mBattle->GameWinner == cCardBattle::NO_WINNER;
    if (IsLivePlay() && !mServerHasEndedIt && !isTie) return;
    if (isTie) {
        if (mBattle->BattleType() != eBattleType::WORLD_MAP) return TieBreaker();
        mBattle->GameWinner = cCardBattle::COMPUTER_WON;
    }
    mBattleAlreadyFinished = true;
    if (cQuorvansAudioMgr* const audio = cGlobals::AudioMgr)
        audio->PlayMusic(mBattle->GameWinner == cCardBattle::PLAYER_WON ? cQuorvansMusic::BATTLE_VICTORY : cQuorvansMusic::BATTLE_DEFEAT,
                         [audio] { audio->PlayMusic(cQuorvansMusic::MAIN_MENU); });
    ShowHeroDeathEffect([this] { HeroDeathEffectDone(); });
}

// ------------------------------------------------------------------ both heroes have fallen
static cTieBreakerPlayer resultOf(const cHeroInst& hero, const cHeroInst& other, std::string name, int iconDefId) {
    return {std::move(name), iconDefId, other.TotalDamageTaken, hero.Health, hero.Mana};
}

void sceneBattle::TieBreaker() {
    if (std::exchange(mShownTiePopup, true)) return;
    const cHeroInst &mine = mBattle->Hero(mLeft.Team), &theirs = mBattle->Hero(mRight.Team);
    const iPlayerStats* const opponent = mBattle->Data().OpponentPlayerData.get();
    const auto& player = *cGlobals::PlayerDataMgr;
    cPopupMgr::GetInstance().ShowGenericKivoComponentPopup(ui::New<cmpTieBreakerPopup>(cTieBreakerPopupData{
        resultOf(mine, theirs, player.PlayerName(), player.PlayerIconDefId()),
        opponent ? resultOf(theirs, mine, opponent->PlayerName(), opponent->PlayerIconDefId()) : resultOf(theirs, mine, theirs.HeroDef->HeroName(), 1),
        Bind([this] { TieBreakerPopupClosedCB(); }), IsLivePlay()}));
}

void sceneBattle::TieBreakerPopupClosedCB() {
    if (mBattleAlreadyFinished) return;                 // somebody has left meanwhile
    const cHeroInst &mine = mBattle->Hero(mLeft.Team), &theirs = mBattle->Hero(mRight.Team);
    const int myScore = resultOf(mine, theirs, {}, 0).Score(), theirScore = resultOf(theirs, mine, {}, 0).Score();
    bool haveIWon = myScore > theirScore;
    if (IsLivePlay() && myScore == theirScore) {        // both machines draw the same number
        const double coin{manager().GetRandomNumber()};
        haveIWon = mLeft.Team == (coin > .5 ? eTeam::T0 : eTeam::T1);
    }
    mBattle->GameWinner = haveIWon ? cCardBattle::PLAYER_WON : cCardBattle::COMPUTER_WON;
    FinishBattle(!IsLivePlay());
}

// ------------------------------------------------------------------ the result
void sceneBattle::HeroDeathEffectDone() {
    const bool isCampaign = mBattle->BattleType() == eBattleType::WORLD_MAP && campaignBattle(*mBattle).MapDef;
    cGlobals::PlayerDataMgr->SavePlayerData(Bind([this, isCampaign] {
        if (isCampaign) SendCampaignResult();
        else PlayerSavedCB();
    }));
}

void sceneBattle::SendCampaignResult() {
    const cWorldMapBattleData& data = campaignBattle(*mBattle);
    const bool haveIWon = mBattle->GameWinner == cCardBattle::PLAYER_WON;
    const auto result = haveIWon ? cCampaign::WON : mBattle->GameWinner == cCardBattle::COMPUTER_WON ? cCampaign::LOST : cCampaign::FORFEIT;
    cCampaign& campaign = cGlobals::ConnectionMgr->ZoneCampaignClient;
    campaign.OnEndBattleNodeCB = Bind([this](const cCampaign::cEndBattleReply& reply) { FinishWorldMapBattleCB(reply); });
    campaign.SendEndBattleNode(data.MapDef->DefId, data.NodeDef->DefId, result, mBattle->GetBattleStats());
    if (data.BattleId != -1)
        cAmfMgr::GetInstance().LogWorldMapBattle(campaignBattleRecord(*mBattle, haveIWon ? mLeft.Team : mRight.Team,
                                                                      ui::App::Current().time.Now() - mBattleStartTime));
}

void sceneBattle::FinishWorldMapBattleCB(const cCampaign::cEndBattleReply& reply) {
    cGlobals::ConnectionMgr->ZoneCampaignClient.OnEndBattleNodeCB = nullptr;
    cPlayerDataMgr& player = *cGlobals::PlayerDataMgr;
    if (!reply.Currency.is_null()) player.UpdateCurrencyData(reply.Currency);
    queueCampaignPopups(*mBattle, reply);
    player.ProcessMailbox(reply.Mailbox, Bind([this] { PlayerSavedCB(); }));
}
