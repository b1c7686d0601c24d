#pragma once
#include "Node.h"

namespace ui {

// Turns a tree into a list of draw commands.
class Painter {
public:
    void Image(const BitmapRef&, Rect to);              // own units of the node that paints
    void Fill(Rect, Colour);
    bool Sees(Rect) const;                              // own units: some of it is within the clips
    double Density() const;                             // pixels in an own unit
    // The density at which to draw text and shapes. While a node grows or turns, this stays that of the picture it has.
    double DensityFor(const BitmapRef& picture) const;

private:
    friend class Stage;
    friend DrawList ListOf(Node&, Point size, const Matrix& toPixels);
    Painter(DrawList& list, Matrix matrix, Rect clip) : mList(list), mMatrix(matrix), mClip(clip), mStageDensity(Density()) {}
    void Visit(Node&);
    void VisitInside(Node&);
    void VisitContent(Node&);
    void VisitBaked(Node&);
    bool Settle(Matrix& shownBefore);
    void List(DrawCommand);

    DrawList& mList;
    Matrix mMatrix;                                     // to device pixels
    Rect mClip;                                         // in device pixels
    double mStageDensity;                               // where nothing is scaled
    ColourTransform mColour;
    bool mSmooth = true, mResting = true, mLive = false;                // live: one frame follows the other
};

// A node by itself, without its own place, scale and colour: as it is now, though its pixels come when somebody wants them.
BitmapRef DrawLater(Node&, Point pixels);
void DrawInto(Bitmap&, Node&, Matrix = {}, Blend = Blend::Normal);      // at once, for snapshots

}
