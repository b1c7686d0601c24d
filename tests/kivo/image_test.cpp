/*
 * Checks what picture an image shows, how large it is and how it answers the pointer, then how
 * sliced images are put together from small sources. Buttons are set on the screen at a known
 * place, the pointer is moved on and off them, and the visible picture and brightness are read
 * back. For slices the sources are tiny bitmaps of distinct colours, so that each pixel of the
 * result tells which part of the source it came from.
 */
#include "cKivoFactory.h"
#include "toolkit.h"

using enum eKivoButtonState;

// Colours are given row by row from the top. There must be no more than wide * high of them,
// because the copy goes by the length of the list.
static ui::BitmapRef pixels(int wide, int high, const std::vector<std::uint32_t>& colours) {
    auto bitmap = std::make_shared<ui::Bitmap>(wide, high);
    std::ranges::copy(colours, bitmap->Write());
    return bitmap;
}

// Copies one row, counted from 0 at the top; rows follow each other without padding, so row y
// starts at y * w.
static std::vector<std::uint32_t> row(const ui::Bitmap& bitmap, int y) {
    const std::uint32_t* first = bitmap.Read() + y * bitmap.w;
    return {first, first + bitmap.w};
}

struct cImageTest : cToolkitTest {
    // At 100, 100 with the default 40 by 30 picture, the image covers 110, 110 but not 0, 0; the
    // tests use these two points as on and off.
    ui::Ref<cKivoImage> Image(cKivoImageOptions options, ui::BitmapRef normal = plainBitmap(40, 30)) {
        options.isButton = true;
        auto image = screen->Add(ui::New<cKivoImage>(std::move(normal), std::move(options)));
        image->x = image->y = 100;
        return image;
    }
    // Finds the state by comparing the bitmap of a visible child with that of each state, by
    // identity and not by pixels. If two states share a bitmap, the earlier in the list is
    // returned; DISABLED means that none matched.
    static eKivoButtonState Shown(const cKivoImage& image) {
        for (auto state : {NORMAL, HOVER, INACTIVE})
            for (auto& child : image.Children())
                if (auto picture = dynamic_cast<ui::Picture*>(child.get()); picture && picture->visible && picture->image == image.GetBitmap(state)) return state;
        return DISABLED;
    }
};

TEST_F(cImageTest, MeasuresTheNormalPictureAlone) {
    auto image = Image({.hoverBitmap = plainBitmap(90, 90)});
    // A child far outside the picture must not enlarge the image.
    Box(*image, 200, 200, 10, 10);
    // Mirroring by a negative scale still gives a positive width of 40, and half of 30 is 15.
    image->scaleX = -1, image->scaleY = .5;
    EXPECT_EQ(size(*image), (ui::Point{40, 15}));
    EXPECT_EQ(size(*ui::New<cKivoImage>(nullptr)), ui::Point());
    image->CleanUp();
    EXPECT_EQ(image->GetBitmap(), nullptr);
    // After CleanUp a new bitmap no longer gives the image a size.
    image->SetBitmap(NORMAL, plainBitmap(1, 1));
    EXPECT_EQ(size(*image), ui::Point());
}

TEST_F(cImageTest, PicturesOfAButtonShareTheirLowerLeftCorner) {
    constexpr std::uint32_t A = 0xFF0000AA, B = 0xFF00BB00, C = 0xFFCC0000;
    auto normal = plainBitmap(2, 2);
    // Both pictures are brought to the 2 by 2 size of the normal one, anchored at the lower left.
    // The single hover pixel lands in the bottom row with transparent pixels around it; the 3 by 3
    // picture loses its top row and right column, which leaves B B over C C.
    auto image = Image({.hoverBitmap = pixels(1, 1, {A}), .inactiveBitmap = pixels(3, 3, {A, A, A, B, B, B, C, C, C})}, normal);
    EXPECT_EQ(row(*image->GetBitmap(HOVER), 0), (std::vector<std::uint32_t>{0, 0}));
    EXPECT_EQ(row(*image->GetBitmap(HOVER), 1), (std::vector<std::uint32_t>{A, 0}));
    EXPECT_EQ(row(*image->GetBitmap(INACTIVE), 0), (std::vector<std::uint32_t>{B, B}));
    EXPECT_EQ(row(*image->GetBitmap(INACTIVE), 1), (std::vector<std::uint32_t>{C, C}));
}

// What is shown at rest, under the pointer, and after it has left.
TEST_F(cImageTest, ShowsItsStateByPictureOrColour) {
    struct cLook { eKivoButtonState Picture; float Brightness; };
    // Each case lists the options, then the expected look in the three phases. Brightness stands
    // in where a picture is lacking: 1.5 under the pointer for a plain button, .7 for an inactive
    // toggle, which rises to 1 under the pointer. With Highlights set, an inactive toggle keeps
    // its inactive picture and brightens, even though it has a hover picture.
    struct cCase { const char* Name; bool IsToggle, Highlights, HasHover, HasInactive, Active; cLook Rest, Over, Out; };
    for (const cCase& c : std::vector<cCase>{
             {"a plain button", false, false, false, false, true, {NORMAL, 1}, {NORMAL, 1.5f}, {NORMAL, 1}},
             {"a button with pictures", false, false, true, true, true, {NORMAL, 1}, {HOVER, 1}, {NORMAL, 1}},
             {"an active toggle", true, false, true, true, true, {NORMAL, 1}, {NORMAL, 1}, {NORMAL, 1}},
             {"an inactive toggle", true, false, false, false, false, {NORMAL, .7f}, {NORMAL, 1}, {NORMAL, .7f}},
             {"an inactive toggle with pictures", true, false, true, true, false, {INACTIVE, 1}, {HOVER, 1}, {INACTIVE, 1}},
             {"an inactive toggle with one picture", true, false, false, true, false, {INACTIVE, 1}, {NORMAL, 1}, {INACTIVE, 1}},
             {"a toggle that brightens", true, true, true, true, false, {INACTIVE, 1}, {INACTIVE, 1.5f}, {INACTIVE, 1}}}) {
        SCOPED_TRACE(c.Name);
        auto image = Image({.hoverBitmap = c.HasHover ? plainBitmap(40, 30) : nullptr, .inactiveBitmap = c.HasInactive ? plainBitmap(40, 30) : nullptr,
                            .isToggle = c.IsToggle, .normalToggleHighlight = c.Highlights});
        if (!c.Active) image->SetActive(false);
        auto looksLike = [&](const cLook& look) { return Shown(*image) == look.Picture && brightness(*image) == look.Brightness; };
        EXPECT_TRUE(looksLike(c.Rest));
        Move({110, 110});
        EXPECT_TRUE(looksLike(c.Over));
        Move({0, 0});
        EXPECT_TRUE(looksLike(c.Out));
        // The next image goes to the same place, so this one has to leave the screen first. The
        // pointer is already back at 0, 0, so each case starts at rest.
        image->Remove();
    }
}

TEST_F(cImageTest, ChildrenFollowTheUpperRightCorner) {
    auto image = Image({.inactiveBitmap = plainBitmap(50, 25)});
    auto label = Box(*image, 30, 10, 5, 5);
    // The inactive picture is 10 wider and 5 lower than the normal one. As the lower left corners
    // coincide, the upper right corner moves by 10, 5 and takes the label from 30, 10 to 40, 15.
    // The second round shows that repeating the call does not add the shift again.
    for (int i = 0; i < 2; ++i) {
        image->SetActive(false);
        EXPECT_EQ(place(*label), (ui::Point{40, 15}));
    }
    image->SetActive(true);
    EXPECT_EQ(place(*label), (ui::Point{30, 10}));
}

TEST_F(cImageTest, DisabledOnesAreDeafAndHideTheirTooltip) {
    int calls = 0;
    auto image = Image({});
    image->MouseOverSound = 3;
    image->SetCustomMouseOverCB([&](cComponentData&) { ++calls; });
    image->SetCustomMouseOutCB([&](cComponentData&) { ++calls; });
    image->SetTooltip(ui::New<cKivoComponent>());
    Move({110, 110});
    // Lets the tooltip delay run out, as the tooltip does not appear at once.
    app.time.Advance(1);
    EXPECT_TRUE(image->Tooltip()->visible);
    EXPECT_EQ(sounds, std::vector{3});
    image->SetEnabled(false);
    // The image is disabled while its tooltip is up, and leaving must still put the tooltip away.
    // The callbacks stay silent, so calls remains at the 1 from the first entry.
    Move({0, 0});
    EXPECT_FALSE(image->Tooltip()->visible);
    Move({110, 110});
    EXPECT_EQ(calls, 1);
    EXPECT_EQ(sounds.size(), 1u);
}

TEST_F(cImageTest, OrnamentsLetTapsThrough) {
    int taps = 0;
    auto button = Image({.clickCB = [&](cComponentData&) { ++taps; }});
    // Added after the button and at the same place, so it lies on top; with pointer off the tap
    // reaches what is beneath.
    auto ornament = screen->Add(ui::New<cKivoImage>(plainBitmap(40, 30)));
    ornament->x = ornament->y = 100;
    ornament->pointer = false;
    Tap({110, 110});
    EXPECT_EQ(taps, 1);
}

TEST_F(cImageTest, NineSlicesStretchBetweenTheirBorders) {
    constexpr std::uint32_t BLACK = 0xFF000000, GREY = 0xFF808080, SHADE = 0x40000000, a = 0xFF111111, b = 0xFF222222, c = 0xFF333333;
    Load("frame", *pixels(3, 3, {a, b, c, GREY, BLACK, SHADE, c, b, a}));
    const cKivoNineSliceDef def{"frame", {1, 1, 1, 1}};
    // The width of 5.9 is cut to 5. With borders of 1 the middle column fills 5 - 2 = 3 pixels and
    // the middle row 4 - 2 = 2.
    auto image = ui::New<cKivoNineSliceImage>(def, 5.9, 4);
    EXPECT_EQ(size(*image), (ui::Point{5, 4}));
    // Looked up anew on each call, since the image is resized and later replaced by another.
    auto shown = [&] { return dynamic_cast<ui::Picture&>(*image->Children()[0]).image; };
    EXPECT_EQ(row(*shown(), 0), (std::vector{a, b, b, b, c}));
    EXPECT_EQ(row(*shown(), 2), (std::vector{GREY, BLACK, BLACK, BLACK, SHADE}));
    EXPECT_EQ(row(*shown(), 3), (std::vector{c, b, b, b, a}));
    image->Resize(2, 2);
    EXPECT_EQ(row(*shown(), 0), (std::vector{a, c})) << "nothing but corners";
    EXPECT_EQ(row(*shown(), 1), (std::vector{c, a}));

    image = ui::New<cKivoNineSliceImage>(def, 3, 3, cKivoNineSliceOptions{.activeColor = 0xFF0000});
    // The middle row holds grey, black and translucent black. Grey turns reddish, so its red byte
    // exceeds its blue one, while both blacks come through unchanged.
    const auto tinted = row(*shown(), 1);
    EXPECT_GT(tinted[0] >> 16 & 255, tinted[0] & 255) << "grey takes the colour";
    EXPECT_EQ(tinted[1], BLACK);
    EXPECT_EQ(tinted[2], SHADE);
    EXPECT_THROW(ui::New<cKivoNineSliceImage>(cKivoNineSliceDef{"none", {1, 1, 1, 1}}, 3, 3), std::exception);
}

TEST_F(cImageTest, ThreeSlicesKeepTheirEnds) {
    constexpr std::uint32_t a = 0xFF111111, b = 0xFF222222, c = 0xFF333333, d = 0xFF444444, e = 0xFF555555, f = 0xFF666666, g = 0xFF777777;
    Load("banner", *pixels(7, 1, {a, b, c, d, e, f, g}));
    // The column d is repeated 9 - 3 - 3 = 3 times. Of the ends a b and e f are drawn, which makes
    // seven pixels and leaves the last two transparent.
    auto image = ui::New<cKivoThreeSliceImage>(cKivoThreeSliceDef{"banner", 3}, 9);
    EXPECT_EQ(row(*image->GetBitmapData(), 0), (std::vector{a, b, d, d, d, e, f, 0u, 0u}));
    image->Resize(12, 50);
    EXPECT_EQ(size(*image), (ui::Point{12, 1})) << "as high as its source";

    Load("wide", *plainBitmap(100, 40));
    // The scale changes the height, 40 * .8 = 32, but the width is the 200 asked for.
    image = ui::New<cKivoThreeSliceImage>(cKivoThreeSliceDef{"wide", 49, 2}, 200, cKivoThreeSliceOptions{.scale = .8});
    EXPECT_EQ(size(*image), (ui::Point{200, 32}));
}

TEST_F(cImageTest, NinePiecesFrameAColour) {
    constexpr std::uint32_t CORNER = 0xFF111111, EDGE = 0xFF222222, FILL = 0xFFABCDEF;
    for (const char* corner : {"top_left", "top_right", "bottom_left", "bottom_right"}) Load(std::string("tip_") + corner, *plainBitmap(2, 2, CORNER));
    for (const char* edge : {"top", "bottom"}) Load(std::string("tip_") + edge, *plainBitmap(1, 2, EDGE));
    for (const char* edge : {"left", "right"}) Load(std::string("tip_") + edge, *plainBitmap(2, 1, EDGE));
    // The pieces are found by the prefix tip. Corners of 2 by 2 leave a middle of 2 by 1 in a 6 by
    // 5 image, so the fill shows in row 2 alone, and the one-pixel top and bottom edges stretch to
    // two.
    auto image = ui::New<cKivoNinePieceImage>(cKivoNinePieceImageDef{"tip", 0xABCDEF}, 6, 5);
    const ui::Bitmap& shown = *dynamic_cast<ui::Picture&>(*image->Children()[0]).image;
    for (int y : {0, 1, 3, 4}) EXPECT_EQ(row(shown, y), (std::vector{CORNER, CORNER, EDGE, EDGE, CORNER, CORNER})) << y;
    EXPECT_EQ(row(shown, 2), (std::vector{EDGE, EDGE, FILL, FILL, EDGE, EDGE}));
}
