// How the game looks: colours, label styles, standard buttons and filters.
#pragma once
#include "cConstants.h"
#include "cGameError.h"
#include "cKivoLabel.h"

// Everything here is static, so nobody makes an object of it. The slice, piece and filter objects
// are inline, which gives the program one of each although several files include this header. The
// label styles at the end are merely declared and need their definitions in one source file. Code
// that runs before main in another source file must not count on those styles being ready, since
// the order of initialisation across files is not fixed.
struct cQuorvansUiConstants {
    // ---- colours, 0xRRGGBB
    static constexpr std::uint32_t COLOR_BLACK = 0x000000, COLOR_WHITE = 0xFFFFFF, COLOR_GREEN = 0x1F8607, COLOR_RED = 0xE1312E;
    // No colour here carries an alpha byte: orange, 0xFF8E2B, is red 255, green 142 and blue 43.
    static constexpr std::uint32_t COLOR_ORANGE = 0xFF8E2B, COLOR_YELLOW = 0xFECE10, COLOR_GOLDEN_YELLOW = 0xF0CD19;
    // cTooltipMgr.h passes dark brown, together with yellow, to the title tooltips, so a change of
    // either shows there too.
    static constexpr std::uint32_t COLOR_DARK_BROWN = 0x2B1A07, COLOR_CYAN = 0x00FCFF, COLOR_CYAN_STROKE = 0x002630;
    static constexpr std::uint32_t COLOR_LIMITED_EDITION = 0xE9C918, COLOR_LIMITED_EDITION_OUTLINE = 0x402900;
    static constexpr std::uint32_t BACKGROUND_COLOR_CARD_SHOP = 0x80B0A0, TITLE_FONT_COLOR = COLOR_BLACK;
    static constexpr std::uint32_t COLOR_QUORVAN_UNALIGNED_FRAME = 0x888888;

    // Of a faction, whatever the case of its name; others are white on black, in a grey frame.
    static std::uint32_t GetQuorvanFontColor(std::string_view faction);
    static std::uint32_t GetQuorvanStrokeColor(std::string_view faction);
    static std::uint32_t GetQuorvanFrameColor(std::string_view faction);

    // ---- colour transforms of white pictures
    static constexpr float STAR_BRIGHTNESS = 2, GUILD_STATUS_BRIGHTNESS = 2;
    // A function in spite of its capitals: the result depends on the rarity, so it can't stand as
    // one constant.
    static ui::ColourTransform STAR_COLOR_TRANSFORMS(eRarities rarity);
    static constexpr std::uint32_t COLOR_GUILD_STATUS_KING = 0xFF6F00, COLOR_GUILD_STATUS_DUKE = 0xFA31FF;
    static constexpr std::uint32_t COLOR_GUILD_STATUS_KNIGHT = 0xFFFF0D, COLOR_GUILD_STATUS_SQUIRE = 0xC3BEB3;
    static ui::ColourTransform Tint(std::uint32_t colour);                  // of neutral grey pictures, whose middle tone becomes the colour
    static ui::ColourTransform GetGuildStatusColorTransform(int status);        // black for what is no rank

    // ---- pictures of the standard buttons: height, width, look
    static constexpr const char *BUTTON_SIZE_44_44 = "44x44_blue", *BUTTON_SIZE_44_44_PLUS = "44x44_plus",
        *BUTTON_SIZE_44_44_MINUS = "44x44_minus", *BUTTON_SIZE_44_110 = "44x110_blue", *BUTTON_SIZE_44_110_RED = "44x110_red",
        *BUTTON_SIZE_44_110_GREEN = "44x110_green", *BUTTON_SIZE_44_146 = "44x146_blue", *BUTTON_SIZE_44_146_GREEN = "44x146_green",
        *BUTTON_SIZE_44_146_PURPLE = "44x146_purple", *BUTTON_SIZE_44_146_ORANGE = "44x146_orange", *BUTTON_SIZE_54_135 = "54x135_blue",
        *BUTTON_SIZE_54_135_GREEN = "54x135_green", *BUTTON_SIZE_54_135_ORANGE = "54x135_orange", *BUTTON_SIZE_60_60 = "60x60_blue",
        *BUTTON_SIZE_60_60_RED = "60x60_red", *BUTTON_SIZE_60_150 = "60x150_blue", *BUTTON_SIZE_60_150_GREEN = "60x150_green",
        *BUTTON_SIZE_60_150_RED = "60x150_red", *BUTTON_SIZE_60_150_PURPLE = "60x150_purple", *BUTTON_SIZE_60_219_GREEN = "60x219_green",
        *BUTTON_SIZE_60_235_GREEN = "60x235_green", *BUTTON_SIZE_70_150 = "70x150_blue", *BUTTON_SIZE_70_150_GREEN = "70x150_green",
        *BUTTON_SIZE_70_150_PURPLE = "70x150_purple", *BUTTON_SIZE_70_235 = "70x235_blue", *BUTTON_SIZE_86_220 = "86x220_blue",
        *BUTTON_SIZE_128_130 = "130x128_blue";

    // ---- times and sizes
    static constexpr double POPUP_SLIDE_UP_SPEED = .475, POPUP_SLIDE_DOWN_SPEED = .475;     // seconds
    static constexpr int TOOLTIP_FONT_SIZE = 20, TOOLTIP_MAX_WIDTH = 300, TOOLTIP_TITLE_SIZE = 20;
    static constexpr double TOOLTIP_CARD_DELAY = .5;

    // ---- pictures that stretch
    static inline const cKivoThreeSliceDef HeroStoreAbilityThreeSliceDef{"abilityDescriptionThreeSlice", 18, 1};
    static inline const cKivoThreeSliceDef HeroStoreSaleBannerThreeSliceDef{"saving_banner", 41, 3};
    static inline const cKivoThreeSliceDef HeaderBannerThreeSliceDef{"header_banner_threeslice", 149, 4};
    static inline const cKivoThreeSliceDef HeaderHeroNameThreeSliceDef{"header_heroName_threeslice", 58, 5};
    static inline const cKivoThreeSliceDef FilterFrameThreeSliceDef{"filter_frame_threeslice", 14, 7};
    static inline const cKivoNineSliceDef TooltipNineSliceDef{"tooltip", {13, 9, 1, 1}};
    static inline const cKivoNinePieceImageDef TooltipNinePieceDef{"tool_tip", 0xE9E0C9};

    // ---- filters
    static inline const ui::Filter DropShadow{
        .kind = ui::Filter::Shadow, .colour = 0xB3000000, .blur = 4, .strength = 1, .distance = 2, .angle = 90};
    // The twenty numbers are four rows of five, for red, green, blue and alpha; a row weighs the
    // four old channels and adds its last number. With the factors on the diagonal each colour
    // keeps to itself, and black stays black because nothing is added. A factor of .4 turns 200
    // into 80. The last row passes alpha through, so transparent edges keep their shape.
    static constexpr ui::Filter Brightness(float red, float green, float blue) {            // factors
        return {.kind = ui::Filter::Recolour, .matrix{red, 0, 0, 0, 0, 0, green, 0, 0, 0, 0, 0, blue, 0, 0, 0, 0, 0, 1, 0}};
    }
    // These have to stay const: a constexpr member could not call Brightness here, as the class is
    // incomplete until its closing brace. Equal factors darken or brighten evenly, while
    // ColorFilterRed turns a grey of 100 into 160, 20, 20.
    static inline const ui::Filter ColorFilterDisabled = Brightness(.4f, .4f, .4f), ColorFilterHighlighted = Brightness(2, 2, 2),
        ColorFilterHighlightedMedium = Brightness(1.5f, 1.5f, 1.5f), ColorFilterDark = Brightness(.2f, .2f, .2f),
        ColorFilterSlightlyDark = Brightness(.6f, .6f, .6f), ColorFilterRed = Brightness(1.6f, .2f, .2f);
    // Three equal rows give the three channels the same value, hence grey. The weights add up to
    // 1.05, so the grey is a little lighter than the plain mean: 200, 100, 0 becomes 105 where the
    // mean is 100.
    static inline const ui::Filter ColorFilterDesaturated{.kind = ui::Filter::Recolour,
        .matrix{.35f, .35f, .35f, 0, 0, .35f, .35f, .35f, 0, 0, .35f, .35f, .35f, 0, 0, 0, 0, 0, 1, 0}};
    static ui::Filter GetColorMatrixFilter(std::uint32_t colour, float factor = 1);         // tints towards it
    static ui::Filter GetSolidColorMatrixFilter(std::uint32_t colour);                      // leaves only the outline, filled with it

    // ---- label styles
    static const cKivoLabelStyleDef LabelStyleTooltips, LabelStyleBodyKelmScot, LabelStyleBodyKomika, LabelStyleGoldKomika,
        LabelStyleGoldKelmScot, LabelStyleHeaderKelmScot, LabelStyleHeaderKomika, LabelStyleWhiteKelmScot, LabelStyleGreenKomika,
        LabelStyleRedKomika, LabelStyleDarkBrownKelmScot, LabelStyleWhiteKomika, LabelStyleRedKelmScot;
};
