// Pictures in another size, with all their pixels.
#pragma once
#include "Node.h"

namespace ImageResampling {
// As large as fits into the box along the picture's longer side.
ui::BitmapRef BilinearResampleBitmap(ui::Bitmap& source, int maxWidth, int maxHeight, bool dispose = true);
ui::BitmapRef BilinearResampleDisplayObject(ui::Node& node, int maxWidth, int maxHeight);       // on white
ui::BitmapRef BicubicResampleBitmap(const ui::Bitmap& source, double factorX, double factorY);
}
