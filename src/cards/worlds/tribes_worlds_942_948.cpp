#include "shapes.h"

namespace {

// Six places that help the side that found them, at the start of every turn.
RULE_CLASS(cWorldInst942, cTurnWorld) {
    void Act(eTeam) override {
        AddRandomCharge(1, Own());
        NotifyUsedTurnEffect();
    }
};
RULE_CLASS(cWorldInst943, cTurnWorld) {
    void Act(eTeam) override {
        AddRandomCharge(-1, Enemy());
        NotifyUsedTurnEffect();
    }
};
RULE_CLASS(cWorldInst944, cTurnWorld) {
    void Act(eTeam) override {
        HitHero(1, UNAVOIDABLE, Enemy());
        NotifyUsedTurnEffect();
    }
};
RULE_CLASS(cWorldInst945, cTurnWorld) {
    void Act(eTeam) override {
        HitSlots(1, MAGICAL, {RANDOMCREATUREORHEROFROMTEAM, Enemy()});
        NotifyUsedTurnEffect();
    }
};
RULE_CLASS(cWorldInst946, cTurnWorld) {
    void Act(eTeam) override {
        HealHero(1, Own());
        NotifyUsedTurnEffect();
    }
};
RULE_CLASS(cWorldInst947, cTurnWorld) {
    void Act(eTeam) override {
        AddMana(1, Own());
        NotifyUsedTurnEffect();
    }
};

// Nobody's coming or going has an effect.
RULE_CLASS(cWorldInst948, cWorldInst) {
    bool Condition_CanEnterEffectsHappen(const cCardDef&, eTeam) const override { return false; }
    bool Condition_CanDeathEffectsHappen(const cCardDef&, eTeam) const override { return false; }
};

}
CLASS_TABLE(tribes_worlds_942_948)
