/*
 * Turns colours for factions, rarities and guild ranks into the transforms and filters that
 * pictures are drawn with, and defines the shared label styles. Colours are numbers with red,
 * green and blue in eight bits each. They pass through fractions, which splits them into channels
 * from 0 to 1 times a factor, and then into a multiplier or a matrix. Lookups by faction or guild
 * rank have a fallback for unknown input.
 */
#include "cQuorvansUiConstants.h"

using ui::ColourTransform, ui::Filter;

struct cFactionColours {
    std::string_view Faction;
    std::uint32_t Text, Outline, Frame;
};
// Names must be in capitals here, because coloursOf turns the name it looks for into capitals
// before it compares.
static constexpr cFactionColours FACTIONS[]{
    {"ELEMENTAL", 0xF62D1E, 0x4F0C0C, 0xFF0D0E}, {"ALCHEMY", 0x29A7DA, 0x08263A, 0x0D9EFF}, {"DARK", 0xB81AF1, 0x2E0734, 0x981DFF},
    {"MYSTICAL", 0x23DC3D, 0x043107, 0x45C20A}, {"ANCIENT", 0xF9E721, 0x63401E, 0xFFB10D}, {"LIGHT", 0xFFF9F5, 0x504D3E, 0xFFF2BE}};

static cFactionColours coloursOf(std::string_view faction) {
    const std::string name = toUpper(faction);
    for (const cFactionColours& colours : FACTIONS)
        if (colours.Faction == name) return colours;
    using c = cQuorvansUiConstants;
    // An unknown or empty name is no error: it gets white text, a black outline and the frame
    // colour for the unaligned.
    return {"", c::COLOR_WHITE, c::COLOR_BLACK, c::COLOR_QUORVAN_UNALIGNED_FRAME};
}
std::uint32_t cQuorvansUiConstants::GetQuorvanFontColor(std::string_view faction) { return coloursOf(faction).Text; }
std::uint32_t cQuorvansUiConstants::GetQuorvanStrokeColor(std::string_view faction) { return coloursOf(faction).Outline; }
std::uint32_t cQuorvansUiConstants::GetQuorvanFrameColor(std::string_view faction) { return coloursOf(faction).Frame; }

// Bits above the lowest 24 are ignored. 0xFF8040 with factor 1 gives 1, about .5 and about .25; a
// larger factor can take a channel above 1.
static std::array<float, 3> fractions(std::uint32_t colour, float factor) {
    auto channel = [&](int shift) { return float(colour >> shift & 255) / 255 * factor; };
    return {channel(16), channel(8), channel(0)};
}
static ColourTransform multiplied(std::uint32_t colour, float factor) {
    const auto [red, green, blue] = fractions(colour, factor);
    return {.mul{red, green, blue, 1}};
}

ColourTransform cQuorvansUiConstants::STAR_COLOR_TRANSFORMS(eRarities rarity) {
    // Tokens get a fixed light grey and skip both the rarity colours and STAR_BRIGHTNESS.
    if (rarity == eRarities::TOKEN) return {.mul{.8f, .8f, .8f, 1}};
    return multiplied(cConstants::CARD_RARITY_COLORS(rarity), STAR_BRIGHTNESS);
}

// The status is the index into ranks, from 0 for king to 3 for squire, so their order matters. Any
// other number, also a negative one, takes COLOR_BLACK.
ColourTransform cQuorvansUiConstants::GetGuildStatusColorTransform(int status) {
    constexpr std::array ranks{COLOR_GUILD_STATUS_KING, COLOR_GUILD_STATUS_DUKE, COLOR_GUILD_STATUS_KNIGHT, COLOR_GUILD_STATUS_SQUIRE};
    return multiplied(status >= 0 && status < int(ranks.size()) ? ranks[std::size_t(status)] : COLOR_BLACK, GUILD_STATUS_BRIGHTNESS);
}

// The factor 2 makes a middle grey come out as about the colour itself: .5 * 2 * colour. Darker
// greys give darker shades of it.
ColourTransform cQuorvansUiConstants::Tint(std::uint32_t colour) { return multiplied(colour, 2); }

Filter cQuorvansUiConstants::GetColorMatrixFilter(std::uint32_t colour, float factor) {
    const auto [red, green, blue] = fractions(colour, factor);
    return Brightness(red, green, blue);
}

// Each row of five makes one channel from the source's alpha alone, the fourth column. The
// picture's own colours drop out, and its shape is filled with the one colour while its alpha
// stays.
Filter cQuorvansUiConstants::GetSolidColorMatrixFilter(std::uint32_t colour) {
    const auto [red, green, blue] = fractions(colour, 1);
    return {.kind = Filter::Recolour, .matrix{0, 0, 0, red, 0, 0, 0, 0, green, 0, 0, 0, 0, blue, 0, 0, 0, 0, 1, 0}};
}

static cKivoLabelStyleDef outlined(const char* font, std::uint32_t colour, std::uint32_t outline = cQuorvansUiConstants::COLOR_BLACK) {
    return {font, colour, {cKivoConstants::GetTextOutlineFilter(outline)}};
}
static constexpr const char *KELMSCOT = "KelmScot", *KOMIKA = "Komika";
using Look = cQuorvansUiConstants;
// Styles made by outlined call a function while static objects are being set up. That order is not
// fixed between source files, so static initialisers elsewhere must not read these styles.
const cKivoLabelStyleDef Look::LabelStyleTooltips{KOMIKA, COLOR_BLACK, {}}, Look::LabelStyleBodyKelmScot{KELMSCOT, COLOR_BLACK, {}},
    Look::LabelStyleBodyKomika{KOMIKA, COLOR_BLACK, {}}, Look::LabelStyleGoldKomika = outlined(KOMIKA, COLOR_YELLOW, COLOR_DARK_BROWN),
    Look::LabelStyleGoldKelmScot = outlined(KELMSCOT, COLOR_YELLOW, COLOR_DARK_BROWN),
    Look::LabelStyleHeaderKelmScot = outlined(KELMSCOT, COLOR_WHITE), Look::LabelStyleHeaderKomika = outlined(KOMIKA, COLOR_WHITE),
    Look::LabelStyleWhiteKelmScot = outlined(KELMSCOT, COLOR_WHITE), Look::LabelStyleGreenKomika = outlined(KOMIKA, 0x6FD84A),
    Look::LabelStyleRedKomika = outlined(KOMIKA, COLOR_RED), Look::LabelStyleDarkBrownKelmScot{KELMSCOT, COLOR_DARK_BROWN, {}},
    Look::LabelStyleWhiteKomika{KOMIKA, COLOR_WHITE, {}}, Look::LabelStyleRedKelmScot{KELMSCOT, COLOR_RED, {}};
