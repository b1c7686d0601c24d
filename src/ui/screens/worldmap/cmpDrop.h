#pragma once
#include "cKivoImage.h"

// A piece of a reward that springs out of a node, bounces on the map, and flies to the header when the player picks it up.
// Until then the header does not count it.
class cmpDrop : public cKivoImage {
public:
    enum eType { TYPE_COIN, TYPE_ESSENCE, TYPE_GEM, TYPE_STONE, TYPE_ENERGY };
    struct cFall {
        ui::Point From, Speed;                          // units of the map, and those in a second
        double Floor;                                   // where it bounces
    };
    cmpDrop(const cFall& fall, eType type, int amount, int defId = -1);         // the id of the stone or essence
    std::string_view ClassName() const override { return "cmpDrop"; }
    void CleanUp() override;

private:
    void Fall();
    void Collect();
    void RiseText();
    std::string CollectedText() const;

    const eType mType;
    const int mAmount, mDefId;
    cFall mFall;
    double mLastUpdate;
    int mBounces = 0;
    ui::Timer mFalling;
};
