// What the player has done of one battle of the old campaigns.
#pragma once
#include "cDefDataMgr.h"
#include "cGlobals.h"
#include "json.h"

struct cCampaignBattleProgress {
    static constexpr int ROUNDS = 1;                    // of every battle

    explicit cCampaignBattleProgress(const cJson& saved = nullptr) {
        if (saved.is_null()) return;
        BattleId = asInt(member(saved, 0));
        CompleteRounds = asInt(member(saved, 1));
    }
    cJson CreateSerializedObject() const { return cJson::array({BattleId, CompleteRounds}); }
    bool IsComplete() const {
        (void)cGlobals::GameData->GetCampaignBattleDef(BattleId);       // throws for an unknown battle
        return CompleteRounds >= ROUNDS;
    }

    int BattleId = -1, CompleteRounds = 0;
};
