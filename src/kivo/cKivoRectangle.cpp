#include "cKivoRectangle.h"
#include <cmath>

cKivoRectangle::cKivoRectangle(double width, double height, cKivoRectangleOptions options)
    : mWidth(width), mHeight(height), mLook(options), mShape(Add(ui::New<ui::Shape>(ui::Rect{}, nullptr))) {
    Draw();
}

void cKivoRectangle::Resize(double width, double height) {
    mWidth = std::max(0., width);
    mHeight = std::max(0., height);
    Draw();
    Redraw();
}

void cKivoRectangle::SetLook(cKivoRectangleOptions look) {
    mLook = look;
    Draw();
    Redraw();
}

void cKivoRectangle::Draw() {
    const double thickness = std::max(0., mLook.outlineThickness);
    const ui::Colour alpha = mLook.fillRect ? ui::Colour(std::lround(std::clamp(mLook.fillAlpha, 0., 1.) * 255)) : 0;
    const ui::Colour fill = alpha << 24 | (mLook.fillColor & 0xFFFFFF), line = opaque(mLook.outlineColor);
    // One width of the corner's ellipse stands for both.
    const double cornerWidth = mLook.ellipseWidth > 0 ? mLook.ellipseWidth : mLook.ellipseHeight;
    const double cornerHeight = mLook.ellipseHeight > 0 ? mLook.ellipseHeight : mLook.ellipseWidth;
    const bool isSeen = mLook.fillRect || thickness > 0;
    const ui::Rect area{0, 0, mWidth, mHeight};
    mShape->Redraw(isSeen ? area : ui::Rect(), [=](ui::Pen& pen) { pen.Rectangle(area, cornerWidth, cornerHeight).Draw(fill, thickness, line); }, thickness / 2);
    mShape->pointer = mLook.fillRect;                   // a mere frame lets the pointer through
}
