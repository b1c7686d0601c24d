#pragma once
#include "cQuorvansKivoFactory.h"

// Arrows that point a learner to something. They stay until somebody takes them away.
class cArrowMgr {
public:
    explicit cArrowMgr(ui::Node& layer);
    ~cArrowMgr();
    void CodeShowArrow(ui::Point tip, double degrees, bool animated);           // 0: from the right, 90: from below
    void PointAt(const ui::Node& node, ui::Point at, double degrees) { CodeShowArrow(node.ToStage() * at, degrees, true); }     // within the node
    void ShowArrow(const cJson& parameters);            // X, Y, Rotation, Animated
    void RemoveArrows();
    void RemoveLastArrow();
    void SetArrowsVisible(bool visible) { mLayer->visible = visible; }

private:
    cQuorvansKivoFactory mUiFactory;
    const ui::Ref<cKivoContainer> mLayer;
    std::vector<ui::Ref<cKivoImage>> mArrows;           // the newest last
};
