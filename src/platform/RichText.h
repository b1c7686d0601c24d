// Text with formats, read from the few html tags that the game's texts use.
#pragma once
#include "Bitmap.h"
#include <optional>
#include <string>
#include <string_view>

namespace ui {

struct TextFormat {
    std::string font, link;                             // none: the text's own font; no link
    std::optional<Colour> colour;
    double size = 0;                                    // game units, added to the text's own size if `relative`
    bool relative = true, bold = false, underline = false;
    bool operator==(const TextFormat&) const = default;
};

struct RichText {
    struct Run { std::size_t from, to; TextFormat format; };            // bytes of `plain`
    std::string plain;
    std::vector<Run> runs;                              // they follow each other and cover the whole text

    RichText(std::string plain = {});
    static RichText FromHtml(std::string_view);         // font, br, b, u, a "event:"; other tags are dropped
};

std::string EscapeHtml(std::string_view plain);         // for players' words inside html

}
