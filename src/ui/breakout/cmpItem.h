#pragma once
#include "cBreakoutGameData.h"
#include "cmpSprite.h"

// What a block has dropped. It acts once the paddle catches it.
class cmpItem : public cmpSprite {
public:
    cmpItem(cmpBreakout& game, const cBreakoutItemDef& def);
    std::string_view ClassName() const override { return "cmpItem"; }
    void Update(double seconds) override;
    const cBreakoutItemDef& ItemDef;
private:
    void Catch();
};
