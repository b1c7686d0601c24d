#include "cDefDataMgr.h"
#include "cPlayerDataMgr.h"
#include "cmpEndBattlePopup.h"
#include "frame/shortcuts.h"
#include "sceneBattle.h"
#include "smartfox/cConnectionMgr.h"
#include "smartfox/cQuorvansExceptionDecoder.h"
#include "smartfox/clients/cGuildClient.h"

static int warBattlesLeft() {
    const int inAll = game().GuildWarBattlesPerPlayer;
    if (server().GuildClient.Guild->GuildId == -1) return 0;              // he has been removed meanwhile
    const std::optional<cWar>& war = server().WarClient.War;
    if (!war) return inAll;
    const auto& mySide = war->Initiator.GuildId == server().GuildClient.Guild->GuildId ? war->Initiator.Participants : war->Opponent.Participants;
    const auto me = std::ranges::find(mySide, cGlobals::AuthPlayerId, &cWarParticipant::PlayerId);
    return me == mySide.end() ? inAll : inAll - me->NumAttackingWins - me->NumAttackingLosses;
}

static void showWarOverPopup() {
    const std::string key = "battle_war_over_popup_";
    popups().CreateSimplePopup(L(key + "title"), L(key + "text"), "popup_icon_quit_battle", L(key + "button"));
}

void sceneBattle::EndWarBattle() {
    cWarClient& war = server().WarClient;
    if (war.RoomState() != eRoomState::IN_ROOM) {
        showWarOverPopup();
        return SavePlayer();
    }
    war.SendFinishBattle(static_cast<const cWarBattleData&>(mBattle->Data()).OpponentId, Result(), mBattle->GetBattleStats()).Then(
        Bind([this](const cWarClient::cFinishBattleReply& reply) { FinishWarBattle(reply); }),
        Bind([this](int errorId) { return FinishWarErrorCB(errorId); }));
    LogBattle();
}

void sceneBattle::FinishWarBattle(const cWarClient::cFinishBattleReply& reply) {
    player().UpdateCurrencyData(reply.Currency);
    player().Honor = reply.Honor;
    player().SetPlayerStatistic("LIFETIME_HONOR", reply.LifetimeHonor);

    cEndBattlePopupData popup = PopupData();
    popup.EarnedCurrencyAmount = reply.CoinsDelta;
    popup.ExtraHonorEarned = reply.HonorDelta;
    popup.AllowReplay = warBattlesLeft() > 0;
    popups().QueueGenericKivoComponentPopup(ui::New<cmpEndBattlePopup>(std::move(popup)));
    SavePlayer();
}

bool sceneBattle::FinishWarErrorCB(int errorId) {
    if (errorId != cQuorvansExceptionDecoder::ERROR_WAR_OVER) return IsResultRefused(errorId);
    showWarOverPopup();
    SavePlayer();
    return true;
}
