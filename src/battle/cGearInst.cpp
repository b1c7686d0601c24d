#include "cBattleMgr.h"
#include "classes.h"
#include "commands/gear.h"

cGearInst& cGearInst::GetSpecificGearInst(const cCardDef& card, eTeam team, bool initialize) {
    auto& gear = makeObject<cGearInst>({classOf(card), &card.Parameters, card.DefId, team, -1, &card});
    if (initialize) gear.InstId = manager().CurrentBattle().NextGearInstId();
    return gear;
}

cGearInst& cGearInst::Clone() const {
    auto& copy = makeObject<cGearInst>({Class, Params, DefId, Team, -1, Card});
    copy.InstId = InstId;
    copy.ManaCost = ManaCost;
    copy.ChargeCounters = ChargeCounters;
    copy.CopyOwnState(*this);
    return copy;
}

std::string cGearInst::toString() const {                // the last value is of a mark that no gear carries any more
    return std::to_string(int(Team)) + "," + std::to_string(InstId) + "," + std::to_string(GearDef.DefId) + "," + std::to_string(ChargeCounters) + ",false";
}

void cGearInst::ShowMessage(std::string text) {
    if (Battle().Screen()) UIMessagesToDisplay.push_back(std::move(text));
}

bool cGearInst::IsInPlay() const { return Battle().GearMgr.Find(Team, InstId); }

void cGearInst::DestroyMyself() {
    if (IsInPlay()) manager().Execute(cCommandGearDestroy{.Team = Team, .InstId = InstId, .SelfDestroy = true});
}
