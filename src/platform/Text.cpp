#include "Text.h"
#include "Clipboard.h"
#include "Painter.h"
#include "Stage.h"
#include "TextLayout.h"
#include "utf8.h"

namespace ui {

Text::Text(TextStyle style, std::string plain) : mStyle(std::move(style)) {
    pointer = false;
    Show(std::move(plain));
}

Text::~Text() = default;

void Text::Show(RichText text) {
    mText = std::move(text);
    mLayout = std::make_unique<TextLayout>(mStyle, mText);
    mImage = nullptr;
    mCaret = std::min(mCaret, CountCharacters(mText.plain));
    mAnchor = std::min(mAnchor, CountCharacters(mText.plain));
    CaretMoved();
}

void Text::SetText(std::string plain) {
    bool isShown = plain == mText.plain && (mText.runs.empty() || (mText.runs.size() == 1 && mText.runs[0].format == TextFormat{}));
    if (!isShown) Show(std::move(plain));
}

void Text::SetHtml(std::string_view html) { Show(RichText::FromHtml(html)); }

void Text::SetStyle(TextStyle style) {
    if (style == mStyle) return;
    mStyle = std::move(style);
    Show(std::move(mText));
}

double Text::TextWidth() const { return mLayout->Width(); }
double Text::TextHeight() const { return mLayout->Height(); }
int Text::Lines() const { return mLayout->Lines(); }

Rect Text::OwnBounds() const { return {0, 0, mStyle.wrap > 0 ? mStyle.wrap : TextWidth(), TextHeight()}; }

std::string Text::LinkAt(Point own) const {
    std::size_t byte = ByteOf(mText.plain, mLayout->CharacterAt({own.x + mScroll.x, own.y + mScroll.y}));
    for (const RichText::Run& run : mText.runs)
        if (byte >= run.from && byte < run.to) return run.format.link;
    return {};
}

void Text::Paint(Painter& painter) {
    for (Rect rect : mLayout->Range(SelectionStart(), SelectionEnd())) {
        constexpr Colour MARKED = 0x803078D0;
        painter.Fill({rect.x - mScroll.x, rect.y - mScroll.y, rect.w, rect.h}, MARKED);
    }
    constexpr double OVERHANG = 10;
    const Rect own = OwnBounds();
    const bool isSeen = painter.Sees({own.x - OVERHANG, own.y - OVERHANG, own.w + 2 * OVERHANG, own.h + 2 * OVERHANG});
    if (!isSeen || mLayout->Ink().Empty()) return;      // long lists have many that are not
    double density = painter.DensityFor(mImage);
    if (!mImage || mImage->density != density) mImage = mLayout->Draw(mStyle.colour, density, mImageArea);
    painter.Image(mImage, {mImageArea.x - mScroll.x, mImageArea.y - mScroll.y, mImageArea.w, mImageArea.h});
}

// ---- selection

void Text::PlaceCaret(std::size_t place, bool keepsAnchor) {
    mCaret = place;
    if (!keepsAnchor) mAnchor = place;
    CaretMoved();
}

std::size_t Text::PlaceAt(Point onStage) const {
    Point own = FromStage(onStage);
    return mLayout->NearestPlace({own.x + mScroll.x, own.y + mScroll.y});
}

std::string Text::Selected() const { return CharactersBetween(mText.plain, SelectionStart(), SelectionEnd()); }

void Text::MakeSelectable() {
    if (std::exchange(mSelectable, true)) return;
    pointer = true;
    Listen(On::Down, this, [this](Event& event) {
        PlaceCaret(PlaceAt(event.stage), event.shift);
        if (!event.touch) SelectWhilePressed();         // a finger that moves scrolls the list around the text
    });
    Listen(On::Key, this, [this](Event& event) { KeyPressed(event); });
    Listen(On::FocusOut, this, [this](Event&) { PlaceCaret(mCaret, false); });
}

void Text::SelectWhilePressed() {                       // the pointer may leave the text meanwhile
    Stage* stage = OnStage();
    if (!stage) return;
    auto moves = stage->Listen(On::Move, this, [this](Event& event) { PlaceCaret(PlaceAt(event.stage), true); });
    auto ends = std::make_shared<std::weak_ptr<Listener>>();
    *ends = stage->Listen(On::Up, this, [moves, ends](Event&) {
        moves->live = false;
        if (auto self = ends->lock()) self->live = false;
    });
}

void Text::KeyPressed(const Event& event) {
    if (!event.ctrl) return;
    if (event.key == 'a') {
        PlaceCaret(0, false);
        PlaceCaret(CountCharacters(mText.plain), true);
    }
    std::string selected = Selected();
    if (event.key == 'c' && !selected.empty()) SetClipboard(selected);
}

}
