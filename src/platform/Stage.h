#pragma once
#include "Node.h"

namespace ui {

class TextInput;

// The root of the display. All input comes in here, from the window as from tests.
class Stage : public Node {
public:
    explicit Stage(double unitsWide = 1024, double unitsHigh = 768);
    double Width() const override { return mWidth; }
    double Height() const override { return mHeight; }

    void Pointer(On downUpOrMove, Point, bool touch = false);
    Point PointerAt() const { return mPointerAt; }
    void PointerRests();                                // the display changed below it: only Over and Out follow
    void PointerLeft();                                 // the window
    bool Hand() const;                                  // the pointer lies on something to tap
    // To the focused node, then up; but to nobody while the input method composes a text.
    void Key(int key, bool ctrl = false, bool alt = false, bool shift = false);
    void KeyUp(int key, bool ctrl = false, bool alt = false, bool shift = false);
    void Type(std::string_view utf8);                   // finished text, for the focused input
    void Compose(std::string_view utf8);                // text that the input method has not finished

    void Focus(Node*);
    Ref<Node> Focused() const;
    Ref<TextInput> Input() const;                       // the focused node, if it is one
    bool IsWithinReach(Node& node);
    void FocusNext(bool backwards = false);             // in tab order: the order of the tree

    void Advance(double seconds) override;              // clips and carets
    DrawList List(double density);                      // device pixels in a game unit

private:
    friend class Node;
    void Left(Node&);
    void AdvanceWithTime(Node&);
    Ref<Node> Under(Point);
    void Hover(const Ref<Node>& over);
    void Send(Node& to, On, bool bubbles, int key = 0);
    void SendTap(Node& releasedOn);

    const double mWidth, mHeight;
    Weak<Node> mFocus, mPressed;
    std::vector<Weak<Node>> mHovered, mAdvancing;
    Point mPointerAt, mPressedAt;
    bool mIsOverStage = false, mMoved = false, mTouch = false, mCtrl = false, mAlt = false, mShift = false, mRests = false;
};

}
