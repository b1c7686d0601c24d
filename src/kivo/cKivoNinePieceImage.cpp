/*
 * Paints a frame of a given size from eight pictures that share a base name, and gives it to the
 * base class as the normal picture. Corners keep their size, edges are stretched in one direction
 * only, and a plain colour fills the middle.
 */
#include "cKivoNinePieceImage.h"
#include "sources.h"

static ui::BitmapRef frame(const cKivoNinePieceImageDef& def, int width, int height) {
    auto piece = [&def](const char* side) { return SourceBitmap(def.BaseName + side); };
    auto topLeft = piece("_top_left"), top = piece("_top"), topRight = piece("_top_right"), right = piece("_right");
    auto bottomRight = piece("_bottom_right"), bottom = piece("_bottom"), bottomLeft = piece("_bottom_left"), left = piece("_left");
    // The top left corner sets the border on all sides. A frame of 200 by 100 with corners of 20
    // by 20 has 160 by 60 inside.
    const double wide = topLeft->w, high = topLeft->h, insideWide = width - 2 * wide, insideHigh = height - 2 * high;

    auto picture = std::make_shared<ui::Bitmap>(width, height);
    auto corner = [&](const ui::Bitmap& from, double x, double y) {
        picture->Draw(from, {0, 0, wide, high}, {x, y, wide, high}, false);
    };
    corner(*topLeft, 0, 0);
    corner(*topRight, topRight->w + insideWide, 0);
    corner(*bottomRight, topRight->w + insideWide, bottomRight->h + insideHigh);
    corner(*bottomLeft, 0, bottomRight->h + insideHigh);

    // A top piece 8 wide is then stretched 160 / 8 = 20 times, its height unchanged.
    const double across = insideWide / top->w, down = insideHigh / left->h;
    auto edge = [&](const ui::Bitmap& from, double x, double y, double scaleX, double scaleY) {
        picture->Draw(from, {0, 0, double(from.w), double(from.h)}, {x, y, from.w * scaleX, from.h * scaleY}, false);
    };
    edge(*top, wide, 0, across, 1);
    edge(*bottom, wide, high + insideHigh, across, 1);
    edge(*left, 0, high, 1, down);
    edge(*right, wide + insideWide, high, 1, down);
    // A frame no larger than its corners has no inside to fill.
    if (insideWide > 0 && insideHigh > 0) picture->Fill({wide, high, insideWide, insideHigh}, opaque(def.FillColour));
    return picture;
}

cKivoNinePieceImage::cKivoNinePieceImage(const cKivoNinePieceImageDef& def, double width, double height) {
    SetState(eKivoButtonState::NORMAL, frame(def, int(Whole(width)), int(Whole(height))));
}
