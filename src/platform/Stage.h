#pragma once
#include "Node.h"

namespace ui {

// The root of the display. All input comes in here, from the window as from tests.
class Stage : public Node {
public:
    explicit Stage(double unitsWide = 1024, double unitsHigh = 768);
    double Width() const override { return mWidth; }
    double Height() const override { return mHeight; }

    void Pointer(On downUpOrMove, Point, bool touch = false);
    Point PointerAt() const { return mPointerAt; }
    bool Hand() const;                                  // the pointer lies on something to tap
    void Key(int key, bool ctrl = false, bool alt = false, bool shift = false);         // to the focused node, then up
    void KeyUp(int key);
    void Type(std::string_view utf8);                   // finished text, for the focused input
    void Compose(std::string_view utf8);                // text that the input method has not finished

    void Focus(Node*);
    Ref<Node> Focused() const { return mFocus.Get(); }
    void FocusNext(bool backwards = false);             // in tab order: the order of the tree

    void AdvanceNodes(double seconds);                  // clips and carets
    DrawList List(double density);                      // device pixels in a game unit

private:
    friend class Node;
    void Hover(Node* over, Point, bool touch);
    void Send(Node& to, On, bool bubbles);

    const double mWidth, mHeight;
    Weak<Node> mFocus, mPressed;
    std::vector<Weak<Node>> mHovered, mAdvancing;
    Point mPointerAt, mPressedAt;
    bool mMoved = false, mTouch = false, mCtrl = false, mAlt = false, mShift = false;
};

}
