// Speech panels, shown one after another, each spoken by a hero.
#pragma once
#include "json.h"
#include <string>
#include <vector>

struct cDialogPanelDef {
    explicit cDialogPanelDef(const cJson& object);
    int HeroId = 0;
    std::string HorizontalAlign;                        // "LEFT", "CENTER" or "RIGHT"; else the offset is the place
    std::string VerticalAlign;                          // "TOP", "CENTER" or "BOTTOM"
    int HorizontalOffset = 0, VerticalOffset = 0;
    std::string ButtonTextOverrideToken;
};

struct cDialogDef {
    explicit cDialogDef(const cJson& object);
    int DefId = 0;
    std::vector<cDialogPanelDef> Dialog;
    bool AllowInput = false;                            // the screen behind stays bright and usable
    bool BattleDialog = false;                          // the small frame over the battle board, without the speaker
};
