#pragma once
#include "Text.h"

typedef struct _PangoLayout PangoLayout;

namespace ui {

// Measures and draws one text. Its measures are the same at every density.
class TextLayout {
public:
    TextLayout(const TextStyle&, const RichText&);
    double Width() const { return mExtent.w; }
    double Height() const { return mExtent.h; }
    int Lines() const;
    Rect Ink() const { return mInk; }                   // what letters cover, which may be more than their lines
    BitmapRef Draw(Colour, double density, Rect& area) const;           // the area that it covers, in units

    // Characters are counted from 0; places for the caret lie before each of them, and after the last.
    std::size_t CharacterAt(Point) const;               // that lies under the point; past the end where there is none
    std::size_t NearestPlace(Point) const;
    Rect CaretAt(std::size_t place) const;
    std::vector<Rect> Range(std::size_t from, std::size_t to) const;
    std::size_t PlaceBeside(std::size_t place, int direction) const;    // never within a letter and its accent
    std::size_t WordBeside(std::size_t place, int direction) const;

private:
    std::string_view Characters() const;

    std::unique_ptr<PangoLayout, void (*)(PangoLayout*)> mLayout;
    bool mHasOwnColours;                                // parts of the text have
    Rect mExtent, mInk;
    double mDrop = 0;                                   // of the letters within their lines
};

}
