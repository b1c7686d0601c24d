#pragma once
#include "Painter.h"

namespace ui {

class Picture : public Node {                           // shows a bitmap at its own size
public:
    explicit Picture(BitmapRef bitmap = {}) : image(std::move(bitmap)) {}
    BitmapRef image;
protected:
    Rect OwnBounds() const override { return image ? Rect{0, 0, image->Width(), image->Height()} : Rect{}; }
    void Paint(Painter& painter) override { painter.Image(image, OwnBounds()); }
};

}
