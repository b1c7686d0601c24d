#include "cRematches.h"
#include "smartfox/cConnectionMgr.h"
#include "smartfox/clients/cRealtimeBattleClient.h"
#include "smartfox/clients/cSkirmishClient.h"

static cSkirmishClient& lobby() { return cGlobals::ConnectionMgr->SkirmishClient; }

cRematches::cRematches(cCompanion& companion, std::function<void()> goOn) : mCompanion(companion), mGoOn(std::move(goOn)) {
    companion.OnBattleOver = [this](cCompanion::eEnding ending) { BattleOver(ending); };
    lobby().OnOpponentRematchChoiceCB = [this](int choice) {
        if (choice == cSkirmishClient::CHOICE_DECLINED && !mCompanion.IsFighting()) mGoOn();
    };
}

void cRematches::BattleOver(cCompanion::eEnding ending) {
    constexpr int MOST = 2;
    const int opponent = mCompanion.LastOpponent();
    if (opponent != std::exchange(mOpponent, opponent)) mAgreed = 0;
    if (cGlobals::ConnectionMgr->RealtimeBattleClient.BattleType() != eBattleType::SKIRMISH || ending == cCompanion::FAILED || mAgreed == MOST) return mGoOn();
    ++mAgreed;
    lobby().SendRematchChoice(cSkirmishClient::CHOICE_ACCEPTED);        // the server says when the other does not want to
}
