// The rules of a campaign challenge, which hold for its whole battle.
#pragma once
#include "cWorldInst.h"
#include "effects/cGlobalEffect.h"

// A world card's rules, beside the world card in play: every hook goes on to the card. It counts as played by side 0.
struct cGlobalEffectRuneWord final : cGlobalEffect {
    cWorldInst* mRuneWord;
    explicit cGlobalEffectRuneWord(cWorldInst& world) : cGlobalEffect(-1, eTeam::None), mRuneWord(&world) { Hooks = world.Hooks; }
    const cWorldCardDef& CardDef() const { return mRuneWord->WorldDef; }
#define FORWARD_Condition(name, params, args) bool Condition_##name params const override { return mRuneWord->Condition_##name args; }
#define FORWARD_Modifier(name, params, args) int Modifier_##name params const override { return mRuneWord->Modifier_##name args; }
#define FORWARD_Trigger(name, params, args) void Trigger_##name params override { mRuneWord->Trigger_##name args; }
#define FORWARD_Effect(name, params, args) void Effect_##name params override { mRuneWord->Effect_##name args; }
#define HOOK(kind, name, params, args) FORWARD_##kind(name, params, args)
    BATTLE_HOOKS(HOOK)
#undef HOOK
    cGlobalEffect& Clone() const override { return cBattleMemory::Current->New<cGlobalEffectRuneWord>(mRuneWord->Clone()); }
};

// At every start phase, 1 magical damage to each living creature and each hero of another faction.
struct cGlobalEffectNonQuorvanTakesDamage final : cPlainEffect<cGlobalEffectNonQuorvanTakesDamage> {
    eQuorvans Quorvan;                                   // the spared one
    explicit cGlobalEffectNonQuorvanTakesDamage(eQuorvans spared) : cPlainEffect(-1, eTeam::None), Quorvan(spared) {}
    void Effect_ThisStartTurn(eTeam team, double turn) override;
};
