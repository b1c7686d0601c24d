#include "TextLayout.h"
#include "canvas.h"
#include "utf8.h"
#include <algorithm>
#include <map>
#include <pango/pangocairo.h>

namespace ui {

namespace {

constexpr double LINE_HEIGHT = 1.25;                    // of the size, so that a stand-in font keeps the layout

struct Face {
    const char* name;
    const char* family;
    PangoWeight weight;
    double factor;                                      // of the size asked for
    const char* features;
};

const Face& faceOf(std::string_view name) {
    static constexpr Face FACES[] = {
        {"Komika", "Averia Sans GWF", PANGO_WEIGHT_BOLD, .87, nullptr},
        {"KelmScot", "Vollkorn", PANGO_WEIGHT_HEAVY, 1, "lnum"},        // lining figures: its usual ones dance
        {"Chinese", "Noto Sans CJK SC", PANGO_WEIGHT_BOLD, 1, nullptr},
        {"Japanese", "Noto Sans CJK JP", PANGO_WEIGHT_BOLD, 1, nullptr}};
    auto* found = std::ranges::find(FACES, name, &Face::name);
    return found == std::end(FACES) ? FACES[0] : *found;
}

PangoContext* context() {                               // without hints and rounding: lines break alike at every density
    static PangoContext* shared = [] {
        PangoContext* made = pango_font_map_create_context(pango_cairo_font_map_get_default());
        cairo_font_options_t* options = cairo_font_options_create();
        cairo_font_options_set_hint_style(options, CAIRO_HINT_STYLE_NONE);
        cairo_font_options_set_hint_metrics(options, CAIRO_HINT_METRICS_OFF);
        cairo_font_options_set_antialias(options, CAIRO_ANTIALIAS_GRAY);
        pango_cairo_context_set_font_options(made, options);
        cairo_font_options_destroy(options);
        pango_context_set_round_glyph_positions(made, FALSE);
        return made;
    }();
    return shared;
}

using Pango = std::unique_ptr<PangoLayout, void (*)(PangoLayout*)>;

Pango newLayout() {
    return Pango(pango_layout_new(context()), [](PangoLayout* layout) { g_object_unref(layout); });
}

int toPango(double units) { return int(std::lround(units * PANGO_SCALE)); }
double fromPango(int units) { return double(units) / PANGO_SCALE; }
Rect fromPango(const PangoRectangle& rect) {
    return {fromPango(rect.x), fromPango(rect.y), fromPango(rect.width), fromPango(rect.height)};
}

PangoAttrList* attributesOf(const TextStyle& style, const RichText& text) {
    PangoAttrList* list = pango_attr_list_new();
    for (const RichText::Run& run : text.runs) {
        auto add = [&](PangoAttribute* attribute) {
            attribute->start_index = guint(run.from), attribute->end_index = guint(run.to);
            pango_attr_list_insert(list, attribute);
        };
        const TextFormat& format = run.format;
        const Face& face = faceOf(format.font.empty() ? style.font : format.font);
        double size = std::max(1., format.relative ? style.size + format.size : format.size);
        add(pango_attr_family_new(face.family));
        add(pango_attr_weight_new(format.bold ? PANGO_WEIGHT_ULTRAHEAVY : face.weight));
        add(pango_attr_size_new_absolute(toPango(size * face.factor)));
        add(pango_attr_line_height_new_absolute(std::max(1, toPango(size * LINE_HEIGHT + style.leading))));
        if (face.features) add(pango_attr_font_features_new(face.features));
        if (format.underline) add(pango_attr_underline_new(PANGO_UNDERLINE_SINGLE));
        auto channel = [&](int shift) { return guint16((*format.colour >> shift & 255) * 257); };
        if (format.colour) add(pango_attr_foreground_new(channel(16), channel(8), channel(0)));
    }
    const std::string& plain = text.plain;              // "/help" stays together; Pango would end a line after the slash
    for (std::size_t at = plain.find('/'); at != std::string::npos; at = plain.find('/', at + 1)) {
        if (at > 0 && plain[at - 1] != ' ') continue;
        PangoAttribute* together = pango_attr_allow_breaks_new(FALSE);
        together->start_index = guint(at), together->end_index = guint(at + 2);
        pango_attr_list_insert(list, together);
    }
    return list;
}

void setFont(PangoLayout* layout, const Face& face, double size) {
    PangoFontDescription* font = pango_font_description_new();
    pango_font_description_set_family(font, face.family);
    pango_font_description_set_weight(font, face.weight);
    pango_font_description_set_absolute_size(font, toPango(size * face.factor));
    pango_layout_set_font_description(layout, font);
    pango_font_description_free(font);
}

// How much lower letters are drawn, as a part of their size: the middle of capitals and digits lies in the middle of
// their line, in every face.
double dropOf(const Face& face) {
    static std::map<const Face*, double> drops;
    if (auto known = drops.find(&face); known != drops.end()) return known->second;
    constexpr double SIZE = 100;
    Pango layout = newLayout();
    setFont(layout.get(), face, SIZE);
    pango_layout_set_text(layout.get(), "H", 1);
    PangoRectangle ink, line;
    pango_layout_get_extents(layout.get(), &ink, &line);
    return drops[&face] = fromPango(line.y + line.height / 2 - ink.y - ink.height / 2) / SIZE;
}

}

TextLayout::TextLayout(const TextStyle& style, const RichText& text)
    : mLayout(newLayout()), mHasOwnColours(std::ranges::any_of(text.runs, [](const RichText::Run& run) { return bool(run.format.colour); })) {
    PangoLayout* layout = mLayout.get();
    setFont(layout, faceOf(style.font), style.size);    // shows in the caret of an empty text
    pango_layout_set_text(layout, text.plain.c_str(), int(text.plain.size()));
    PangoAttrList* attributes = attributesOf(style, text);
    pango_layout_set_attributes(layout, attributes);
    pango_attr_list_unref(attributes);
    if (style.wrap > 0) pango_layout_set_width(layout, toPango(style.wrap));
    pango_layout_set_wrap(layout, PANGO_WRAP_WORD_CHAR);
    pango_layout_set_justify(layout, style.align == TextStyle::Justify);
    pango_layout_set_alignment(layout, style.align == TextStyle::Right ? PANGO_ALIGN_RIGHT
                                     : style.align == TextStyle::Centre ? PANGO_ALIGN_CENTER : PANGO_ALIGN_LEFT);
    if (text.plain.empty()) return;                     // Pango gives no text one line
    PangoRectangle ink, extent;
    pango_layout_get_extents(layout, &ink, &extent);
    mInk = fromPango(ink), mExtent = fromPango(extent);
    mDrop = dropOf(faceOf(style.font)) * style.size;
    mInk.y += mDrop;
}

std::string_view TextLayout::Characters() const { return pango_layout_get_text(mLayout.get()); }

int TextLayout::Lines() const { return pango_layout_get_line_count(mLayout.get()); }

BitmapRef TextLayout::Draw(Colour colour, double density, Rect& area) const {
    PixelRect pixels = PixelRect::Around({mInk.x * density - 1, mInk.y * density - 1, mInk.w * density + 2, mInk.h * density + 2});
    auto side = [](int from, int to) { return std::min(to - from, Bitmap::LARGEST_SIDE); };
    const int wide = side(pixels.left, pixels.right), high = side(pixels.top, pixels.bottom);
    area = {pixels.left / density, pixels.top / density, wide / density, high / density};
    const auto draw = [&](cairo_t* canvas) {
        cairo_translate(canvas, -pixels.left, -pixels.top);
        cairo_scale(canvas, density, density);
        cairo_translate(canvas, 0, mDrop);
        SetColour(canvas, colour);
        // Cairo puts letters on whole pixels, which tears small texts apart. Their outlines stand exactly where they should, but
        // have only one colour.
        if (mHasOwnColours) pango_cairo_show_layout(canvas, mLayout.get());
        else pango_cairo_layout_path(canvas, mLayout.get()), cairo_fill(canvas);
    };
    if (!mHasOwnColours) return DrawnLater(wide, high, density, draw);
    auto image = std::make_shared<Bitmap>(wide, high, density);         // letters themselves are drawn on this thread only
    draw(CanvasOn(*image).get());
    return image;
}

std::size_t TextLayout::CharacterAt(Point point) const {
    int byte, trailing;
    bool isHit = pango_layout_xy_to_index(mLayout.get(), toPango(point.x), toPango(point.y), &byte, &trailing);
    return CountCharacters(isHit ? Characters().substr(0, std::size_t(byte)) : Characters());
}

std::size_t TextLayout::NearestPlace(Point point) const {
    int byte, trailing;
    pango_layout_xy_to_index(mLayout.get(), toPango(point.x), toPango(point.y), &byte, &trailing);
    return CountCharacters(Characters().substr(0, std::size_t(byte))) + std::size_t(trailing);
}

Rect TextLayout::CaretAt(std::size_t place) const {
    PangoRectangle caret;
    pango_layout_get_cursor_pos(mLayout.get(), int(ByteOf(Characters(), place)), &caret, nullptr);
    return fromPango(caret);
}

std::vector<Rect> TextLayout::Range(std::size_t from, std::size_t to) const {
    int fromByte = int(ByteOf(Characters(), from)), toByte = int(ByteOf(Characters(), to));
    std::vector<Rect> rects;
    PangoLayoutIter* lines = pango_layout_get_iter(mLayout.get());
    do {
        PangoLayoutLine* line = pango_layout_iter_get_line_readonly(lines);
        int first = std::max(fromByte, line->start_index), last = std::min(toByte, line->start_index + line->length);
        if (first >= last) continue;
        int *edges, count, top, bottom;
        pango_layout_line_get_x_ranges(line, first, last, &edges, &count);
        pango_layout_iter_get_line_yrange(lines, &top, &bottom);
        for (int i = 0; i < count; ++i)
            rects.push_back({fromPango(edges[2 * i]), fromPango(top), fromPango(edges[2 * i + 1] - edges[2 * i]), fromPango(bottom - top)});
        g_free(edges);
    } while (pango_layout_iter_next_line(lines));
    pango_layout_iter_free(lines);
    return rects;
}

template <class IsStop> static std::size_t walk(PangoLayout* layout, std::size_t place, int direction, IsStop isStop) {
    int count;
    const PangoLogAttr* places = pango_layout_get_log_attrs_readonly(layout, &count);
    int at = int(place);
    do at += direction;
    while (at > 0 && at < count - 1 && !isStop(places[at]));
    return std::size_t(std::clamp(at, 0, count - 1));
}

std::size_t TextLayout::PlaceBeside(std::size_t place, int direction) const {
    return walk(mLayout.get(), place, direction, [](const PangoLogAttr& at) { return at.is_cursor_position; });
}

std::size_t TextLayout::WordBeside(std::size_t place, int direction) const {
    return walk(mLayout.get(), place, direction, [&](const PangoLogAttr& at) { return direction < 0 ? at.is_word_start : at.is_word_end; });
}

}
