#include "cDemigodInst.h"

bool cTributeInst::PayTribute(int amount) {
    NotifyUsedTurnEffect();
    if (IsTributePaid()) return false;
    const int most = MaxHealth();
    TributeLeft = std::max(TributeLeft - amount, 0);
    if (!IsTributePaid()) return false;
    Health += MaxHealth() - most;                        // a demigod awakens, and may also lose by that
    return true;
}

std::string cTributeInst::toString() const { return cCreatureInst::toString() + "," + std::to_string(TributeLeft); }
