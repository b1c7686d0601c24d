/*
 * Makes resized copies of bitmaps and of drawn nodes. All the functions end in one helper that
 * draws the whole source over a new bitmap of the wanted size, which is cut to whole pixels and is
 * at least 1 by 1.
 */
#include "ImageResampling.h"
#include "Painter.h"

static ui::BitmapRef stretched(const ui::Bitmap& source, double width, double height) {
    auto result = std::make_shared<ui::Bitmap>(std::max(1, int(width)), std::max(1, int(height)), source.density);
    result->Draw(source, {0, 0, double(source.w), double(source.h)}, {0, 0, double(result->w), double(result->h)});
    return result;
}

ui::BitmapRef ImageResampling::BilinearResampleBitmap(ui::Bitmap& source, int maxWidth, int maxHeight, bool dispose) {
    const double aspect = double(source.w) / source.h;
    // A source of 400 by 200 in a box of 100 by 100 has aspect 2 and becomes 100 by 50.
    const auto result = source.w > source.h ? stretched(source, maxWidth, maxWidth / aspect) : stretched(source, maxHeight * aspect, maxHeight);
    if (dispose) source.Dispose();
    return result;
}

ui::BitmapRef ImageResampling::BilinearResampleDisplayObject(ui::Node& node, int maxWidth, int maxHeight) {
    ui::Bitmap picture(std::max(1, int(node.Width())), std::max(1, int(node.Height())));
    picture.Fill({0, 0, double(picture.w), double(picture.h)}, 0xFFFFFFFF);
    ui::DrawInto(picture, node);
    // The default for dispose applies here, so the temporary picture is disposed of once it has
    // been copied.
    return BilinearResampleBitmap(picture, maxWidth, maxHeight);
}

ui::BitmapRef ImageResampling::BicubicResampleBitmap(const ui::Bitmap& source, double factorX, double factorY) {
    return stretched(source, source.w * factorX, source.h * factorY);
}
