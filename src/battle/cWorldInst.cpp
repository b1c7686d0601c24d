#include "cBattleMgr.h"

cWorldInst& cWorldInst::GetSpecificWorldInst(const cCardDef& card, eTeam playedBy) {
    return makeObject<cWorldInst>({classOf(card), &card.Parameters, card.DefId, playedBy, -1, &card});
}

cWorldInst& cWorldInst::Clone() const {
    auto& copy = makeObject<cWorldInst>({Class, Params, DefId, Team, -1, Card});
    copy.TurnsLeft = TurnsLeft;
    copy.CopyOwnState(*this);
    return copy;
}

std::string cWorldInst::toString() const { return std::to_string(WorldDef.DefId) + "," + std::to_string(TurnsLeft); }
