// The clips that light up the board.
#pragma once
#include "cPerformanceConfig.h"
#include "cardface/cSwfCache.h"

// An effect clip of the board, unless it is switched off.
struct cEffectDef {
    const char* Path;
    bool cPerformanceConfig::*Switch;
    double Seconds = 0;                                 // 0: until it is stopped
    bool IsOn() const { return !cGlobals::PerformanceConfig || cGlobals::PerformanceConfig->*Switch; }
};
namespace effects {                                     // those of more than one widget
inline constexpr cEffectDef HIT{"assets/swf/card_taking_damage_gpu", &cPerformanceConfig::BattleCreatureTakingDamageSwfEnabled, 1};
inline constexpr cEffectDef MAGIC_HIT{"assets/swf/card_taking_damage_magic", &cPerformanceConfig::BattleCreatureTakingMagicDamageSwfEnabled, 1};
inline constexpr const char* CARD_ACTS = "assets/swf/cardDoingSomething";
inline constexpr const char* ABILITY_USED = "assets/swf/abilityCharge";
}

struct cEffectPlace {
    double Scale = 1, X = 0, Y = 0;
    bool IsMiddle = false;                              // else that is the upper left corner
};
void playEffect(ui::Node& layer, const cEffectDef&, cEffectPlace);      // once, beside others of its kind

// One effect of a widget, on a clip that it borrows meanwhile. It plays from the moment the clip is loaded, and counts as
// playing from the start. The widget stops it in its own clean-up, before its base class cleans up all that lies in it.
class cEffect {
public:
    bool IsPlaying() const { return bool(mClip); }
    void Play(ui::Node& layer, const cEffectDef&, cEffectPlace = {}, std::function<void()> done = nullptr);    // in place of itself
    void Stop() { SafeCleanUpSwf(mClip); }

private:
    ui::Ref<cKivoSwf> mClip;
};
