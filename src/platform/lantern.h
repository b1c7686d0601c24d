#pragma once
#include "Bitmap.h"
#include "Shape.h"

namespace ui {

// The theatre's lantern. It is drawn, because it is shown before there are any pictures.
void DrawLantern(Pen&, Point middle);                   // with a glow of 240 around it
BitmapRef LanternIcon(int side);                        // in brass, for the window; side in pixels

}
