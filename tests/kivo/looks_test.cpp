/*
 * Builds three full screens of widgets and compares each with a stored picture. The factory puts
 * new widgets into the container it made last, so each call of Frame opens a section and the calls
 * after it fill that section, with places counted from its corner. Pictures are registered before
 * widgets ask for them. Scrolling, hovering and clips are brought to a fixed state before the
 * screen is drawn, so that the result can be repeated.
 */
#include "../shared/pictures.h"
#include "Shape.h"
#include "cKivoFactory.h"
#include "cKivoTextInput.h"
#include "lists.h"

using enum eKivoButtonState;

struct cLooksTest : cToolkitTest {
    cKivoFactory factory{*screen};
    const cKivoLabelStyleDef title{"KelmScot", 0xFFFFFF, {cKivoConstants::GetTextOutlineFilter()}};
    const cKivoLabelStyleDef body{"Komika", 0, {}}, gold{"KelmScot", 0xFECE10, {cKivoConstants::GetTextOutlineFilter(0x380000)}};

    // Registers each pack under the same relative path that it has below the built site, so this
    // test needs the site to have been built.
    void LoadPictures() {
        for (const char* pack : {"initial", "1", "2", "3", "4"}) {
            const std::string path = std::string("assets/zip/assets_") + pack + ".zip";
            app.assets->AddAsset(path, readFile(BUILD_DIR "/site/" + path));
        }
    }
    // The rectangle starts one pixel in and is two smaller each way, which leaves an equal margin
    // around it for the outline. The drawing function copies its values and so does not depend on
    // this call still running.
    ui::Ref<ui::Shape> Panel(double width, double height, ui::Colour fill) {
        return ui::New<ui::Shape>(ui::Rect{0, 0, width, height}, [=](ui::Pen& pen) {
            pen.Rectangle({1, 1, width - 2, height - 2}, 16, 16).Draw(fill, 2, 0xFF2B1A07);
        });
    }
    // Makes the container that later factory calls fill, until the next Frame. The caption is
    // placed 14 above the upper edge and so straddles the border; it is the first thing to go into
    // the new container.
    void Frame(double x, double y, double width, double height, const std::string& caption) {
        auto frame = factory.CreateContainer(x, y, width, height);
        frame->Add(Panel(width, height, 0xFFE9DCBC));
        factory.CreateLabelWithStyle(0, -14, title, 20, {.text = caption}, {.hAlign = eKivoHAlign::CENTER});
    }
    ui::Ref<cKivoComponent> Button(const std::string& text) {
        auto button = ui::New<cKivoComponent>(true);
        button->Add(Panel(120, 44, 0xFF2C5F9E));
        auto frame = button->Add(ui::New<cKivoContainer>(120, 44));
        // A factory of its own keeps the caption out of the section being filled: the outer
        // factory still has its last container when Button returns. The inner one needs a
        // container before it can make a label, hence the next call.
        cKivoFactory inside(*frame);
        inside.CreateContainer(0, 0, 120, 44);
        inside.CreateLabelWithStyle(0, 0, title, 18, {.text = text}, {.hAlign = eKivoHAlign::CENTER, .vAlign = eKivoVAlign::CENTER});
        return button;
    }
};

TEST_F(cLooksTest, TextsButtonsAndGroups) {
    screen->Add(Panel(1024, 768, 0xFF3B2A1C));

    Frame(20, 30, 480, 330, "Labels");
    // The line breaks are part of the text. The same words are set three times in the same width,
    // so that the labels differ by alignment alone.
    const std::string rhyme = "Paper birds\ncross the wide sea\nat dusk";
    factory.CreateLabelWithStyle(15, 20, body, 17, {.maxTextWidth = 140, .text = rhyme});
    factory.CreateLabelWithStyle(170, 20, body, 17, {.maxTextWidth = 140, .text = rhyme, .textAlign = ui::TextStyle::Centre});
    factory.CreateLabelWithStyle(325, 20, body, 17, {.maxTextWidth = 140, .text = rhyme, .textAlign = ui::TextStyle::Right});
    factory.CreateLabelWithStyle(15, 110, title, 30, {.text = "Outlined 30"});
    factory.CreateLabelWithStyle(250, 110, gold, 30, {.text = "1,250 gold"});
    factory.CreateLabelWithStyle(15, 165, body, 17, {.fontColor = 0xB02020, .text = "A body text in red has no shadow,"});
    factory.CreateLabel(15, 190, "Komika", 17, {.fontColor = 0x2C8F3E, .text = "a green one of its own has one."});
    factory.CreateLabelWithStyle(15, 220, body, 17, {.htmlText = "Deals <font color='#B02020' size='+6'><b>3</b></font> to <u>each</u> creature"});
    factory.CreateLabelWithStyle(15, 255, body, 17, {.maxTextWidth = 200, .text = "Lines drawn closer by a negative spacing of six", .verticalSpacing = -6});
    factory.CreateLabelWithStyle(250, 255, body, 17, {.maxTextWidth = 200, .text = "Lines as far apart as the factory sets them"});

    Frame(520, 30, 484, 330, "Buttons");
    // Lays buttons out three to a row, with place counted from 0. Place 4 is column 1 of row 1: x
    // = 20 + 152 = 172 and y = 30 + 70 = 100.
    auto button = [&](int place, const std::string& text) {
        return factory.AddComponent(20 + place % 3 * 152, 30 + place / 3 * 70, Button(text));
    };
    button(0, "Normal");
    button(2, "Disabled")->SetEnabled(false);
    button(3, "No clicks")->SetClicksEnabled(false);
    auto again = button(4, "Restored");
    // Disabled and enabled again, it has to look like the normal one.
    again->SetEnabled(false), again->SetEnabled(true);
    auto hovered = button(1, "Hovered");
    auto tabs = factory.CreateHTabGroup(20, 200, 12);
    // Three buttons of 120 and two gaps of 12 make the 384 named in the label below.
    for (const char* name : {"Cards", "Heroes", "Packs"}) tabs->AddButton(Button(name));
    factory.CreateLabelWithStyle(20, 260, body, 17, {.text = "A row of tabs, 384 wide"});

    Frame(20, 400, 480, 340, "Groups");
    auto tile = [&](double width, double height, eKivoHAlign across, eKivoVAlign down) {
        auto made = ui::New<cKivoContainer>(width, height);
        made->Add(Panel(width, height, 0xFF8A4B2A));
        made->SetAlignmentProperties({.hAlign = across, .vAlign = down});
        return made;
    };
    using H = eKivoHAlign;
    using V = eKivoVAlign;
    // Alignment is given across the direction of the group and left at NONE along it, where the
    // group itself decides the place. The tallest tile, 90, sets the height in which the others
    // stand at top, centre or bottom.
    auto row = factory.CreateHGroup(20, 40, {tile(60, 40, H::NONE, V::TOP), tile(40, 90, H::NONE, V::TOP), tile(60, 40, H::NONE, V::CENTER),
                                             tile(60, 40, H::NONE, V::BOTTOM)}, 6);
    auto column = factory.CreateVGroup(330, 40, {tile(40, 40, H::LEFT, V::NONE), tile(120, 30, H::NONE, V::NONE), tile(40, 40, H::CENTER, V::NONE),
                                                 tile(40, 40, H::RIGHT, V::NONE)}, 6);
    row->Redraw(), column->Redraw();
    // The alignment overrules the place 20, 250: the label ends 15 from the right edge and 10 from
    // the bottom of the frame.
    factory.CreateLabelWithStyle(20, 250, gold, 24, {.text = "lower right"}, {.bottom = 10, .hAlign = H::RIGHT, .right = 15, .vAlign = V::BOTTOM});

    Frame(520, 400, 484, 340, "Text input");
    auto input = [&](int place, cKivoTextInputOptions options) {
        double height = options.height;
        // The white panel goes in before the field and so lies beneath it. It is 440 wide for a
        // field of 424, which leaves 8 on either side, and 8 higher than the field, which leaves 4
        // above and below.
        factory.AddComponent(20, 30 + place * 46, ui::New<cKivoComponent>())->Add(Panel(440, height + 8, 0xFFFFFFFF));
        options.width = 424;
        return factory.AddComponent(28, 34 + place * 46, ui::New<cKivoTextInput>("Komika", 20, 0x2B1A07, std::move(options)));
    };
    input(0, {.defaultText = "Choose a name"});
    input(1, {.text = "Annabel"});
    input(2, {.displayAsPassword = true, .text = "secret"});
    input(3, {.text = "Disabled"})->SetEnabled(false);
    auto typing = input(4, {.height = 80, .maxChars = 200, .multiline = true});
    // The text goes in together with the focus, so the caret is part of the picture.
    typing->SetFocusWithText("A message of several lines breaks where the field ends, and shows the last ones.\nThis is where the caret stands");

    // The hovered button has place 1, so it starts at 520 + 172 = 692 and 30 + 30 = 60; with 120
    // by 44 it covers this point.
    Move({700, 80});
    EXPECT_EQ(brightness(*hovered), 1.5f);
    // The first frame is drawn and dropped; the second is the one compared, so whatever the first
    // sets off is already in it.
    app.Screen();
    expectLooksLike(app.Screen(), "kivo", "texts_buttons_groups");
}

TEST_F(cLooksTest, PicturesAndSmallWidgets) {
    // Has to come before the widgets below, which ask for their pictures by name; a nine slice of
    // an unknown name throws.
    LoadPictures();
    screen->Add(Panel(1024, 768, 0xFF3B2A1C));
    auto say = [&](double x, double y, const std::string& text) { factory.CreateLabelWithStyle(x, y, body, 14, {.text = text}); };

    Frame(20, 30, 480, 390, "Slices");
    // The same kinds of slices are drawn large and small, down to 40 by 19, where little room is
    // left between the borders.
    factory.CreateNineSliceImage(15, 20, {"tooltip", {13, 9, 1, 1}}, 130, 60);
    factory.CreateNineSliceImage(160, 20, cKivoConstants::FooterButtonGrayscaleNineSliceDef, 130, 60, {.activeColor = 0xB02020});
    factory.CreateNineSliceImage(305, 20, cKivoConstants::FooterButtonGrayscaleNineSliceDef, 40, 19, {.activeColor = 0x2C8F3E});
    factory.CreateNineSliceImage(355, 20, cKivoConstants::TestButtonNineSliceDefNormal, 110, 60);
    const cKivoThreeSliceDef header{"header_banner_threeslice", 149, 4};
    factory.CreateThreeSliceImage(15, 95, header, 440);
    factory.CreateThreeSliceImage(15, 160, header, 440, {.scale = .8});
    factory.CreateThreeSliceImage(15, 215, cKivoConstants::ButtonNormalOutThreeSliceDef, 120);
    factory.CreateThreeSliceImage(150, 215, cKivoConstants::ButtonNormalOutThreeSliceDef, 42);
    factory.CreateNineSliceImage(15, 270, cKivoConstants::WindowBgNineSliceDef, 200, 110);
    // 200 limits the width of the text, not of the tooltip; with its borders the whole must still
    // stay under the 225 checked below.
    auto tip = factory.AddComponent(230, 210, ui::New<cKivoTooltipNineSlice>(cKivoNineSliceDef{"tooltip", {13, 9, 1, 1}}, body, 16, 200,
        "A <b>tooltip</b> that wraps where its text may be no wider", true));
    EXPECT_LT(tip->Width(), 225);
    factory.CreateNinePieceImage(240, 290, 200, 70, {"tool_tip", 0xE9E0C9});

    Frame(520, 30, 484, 390, "Buttons, boxes, clips");
    const cCreateImageButtonOptions arrow{.imageNameHover = "arrow_small_blue_right", .imageNameInactive = "arrow_up", .isToggle = true};
    const double buttons = 40;
    factory.CreateImageButton(20, buttons, "arrow_large_blue_left", arrow);
    // This toggle has a picture for the inactive state. The next one has none and is darkened
    // instead.
    factory.CreateImageButton(100, buttons, "arrow_large_blue_left", arrow)->SetActive(false);
    factory.CreateImageButton(180, buttons, "arrow_large_blue_left", {.isToggle = true})->SetActive(false);
    factory.CreateImageButton(260, buttons, "arrow_large_blue_left")->SetEnabled(false);
    auto hovered = factory.CreateImageButton(340, buttons, "arrow_large_blue_left");
    auto mirrored = factory.CreateImage(0, buttons, "arrow_large_blue_left.png", {.bitmapFilter = cKivoConstants::DropShadow()});
    // Mirroring turns the image about its own x, so that it reaches to the left from there. Adding
    // the width, which stays positive, makes it cover the space from 410 onwards.
    mirrored->scaleX = -1;
    mirrored->x = 410 + mirrored->Width();
    say(20, 110, "normal");
    say(100, 110, "inactive, by picture and colour");
    say(340, 110, "hovered");
    say(410, 110, "mirrored");
    double boxes = 150;
    for (bool selected : {true, false}) {
        auto label = ui::New<cKivoLabel>("Komika", 18, cKivoLabelOptions{.fontColor = 0, .text = selected ? "Music" : "Sounds"});
        // One box is drawn ticked and one empty. No callback is given, as nothing clicks them
        // here.
        factory.CreateCheckBox(20, boxes, label, "check_small", nullptr, {.imageBottom = 2, .imageLeft = 2, .selected = selected});
        boxes += 40;
    }
    factory.CreateRectangle(180, 150, 80, 60, {.fillColor = 0x2C5F9E, .outlineColor = 0xFECE10, .outlineThickness = 4});
    factory.CreateRectangle(280, 150, 80, 60, {.ellipseHeight = 30, .ellipseWidth = 30, .fillColor = 0x2C5F9E});
    factory.CreateRectangle(380, 150, 80, 60, {.ellipseHeight = 20, .fillAlpha = .4, .fillColor = 0x2C5F9E, .outlineThickness = 0});

    double clips = 20;
    for (const char* name : {"searching_icon", "chestGlow", "heal"}) {
        // A clip has to be registered under its name with the ending .clip before the factory is
        // asked for it by the bare name.
        app.assets->AddAsset(std::string(name) + ".clip", readFile(std::string(BUILD_DIR "/site/assets/swf/") + name + ".clip"));
        auto clip = factory.CreateSwf(clips, 240, name);
        clip->Resize(120, 120);
        // Held at one frame, so the picture does not depend on how much time has passed. The clips
        // are 120 wide and 150 apart.
        clip->StopAtFrame(15);
        clips += 150;
    }

    Frame(20, 460, 984, 280, "Progress bars");
    double bars = 40;
    // Empty, partly filled and full: 7 of 20 is 35 percent.
    for (int done : {0, 7, 20}) {
        factory.CreateProgressBar(20, bars, "craft_level_progress", 440, {.color = 0x2C8F3E})->SetProgress(done, 20);
        auto bar = factory.CreateProgressBar(500, bars, "craft_level_progress", 440, {.color = 0xB02020, .ellipseHeight = 20, .ellipseWidth = 20,
                                                                                     .fontSize = 24, .outlineColor = 0xFECE10, .showAsPercent = true});
        bar->SetProgress(done, 20);
        // The preview runs three steps ahead of the progress. In the last row that is 23 of 20, so
        // a preview beyond the full bar is drawn as well.
        bar->PreviewProgress(done + 3, 20, true);
        bars += 75;
    }

    // The frame starts at 520, 30 and the hovered arrow at 340, 40 within it, so this point lies
    // 10 right of and 10 below its corner.
    Move({520 + 350, 30 + buttons + 10});
    EXPECT_EQ(brightness(*hovered), 1.5f);
    app.Screen();
    expectLooksLike(app.Screen(), "kivo", "pictures_small_widgets");
}

namespace {
// A tile that shows its number and hides itself when it has no row.
struct rdrTile : rdrNumber {                            // with its number to be read
    // While the base is being constructed a virtual call cannot reach this class, so the first row
    // is shown from here. By then mLabel exists, since members are initialised before the body
    // runs.
    explicit rdrTile(cRendererArgs args) : rdrNumber(std::move(args)) { rdrTile::UpdateData(Data()); }
    void UpdateData(const cKivoRow& row) override {
        rdrNumber::UpdateData(row);
        // A null row must not reach numberOf. The label then keeps its old number, unseen until
        // the next row arrives.
        visible = row != nullptr;
        if (visible) mLabel->SetText(std::to_string(numberOf(*row)));
    }
    ui::Ref<cKivoLabel> mLabel = Add(ui::New<cKivoLabel>("Komika", 18, cKivoLabelOptions{.fontColor = 0xFFFFFF}));
};
}

TEST_F(cLooksTest, Lists) {
    LoadPictures();
    screen->Add(Panel(1024, 768, 0xFF3B2A1C));
    const cRendererClass tiles = RendererClass<rdrTile>();
    const std::string left = "arrow_small_blue_left", right = "arrow_small_blue_right";

    Frame(20, 30, 480, 200, "Pages");
    // Twelve numbers for seven places leave five over, so index 3 lies between the two ends and
    // there is something to scroll to on either side.
    factory.CreateHGrid(80, 60, tiles, numbers(12), 1, 7, {.hGap = 6, .leftOneButtonImageName = left, .leftOnePageButtonImageName = left,
                                                           .rightOneButtonImageName = right, .rightOnePageButtonImageName = right})->SetCurIndex(3);
    factory.CreateHGrid(80, 120, tiles, numbers(20), 2, 7, {.hGap = 6, .leftOnePageButtonImageName = left,
                                                            .rightOnePageButtonImageName = right, .vGap = 6});

    Frame(520, 30, 484, 200, "Pages of the same renderers");
    // A page holds 4 * 7 = 28 tiles, so fifty numbers fill one page and put 22 on the second,
    // where six places are without a number. The page buttons stay visible even when they lead
    // nowhere.
    auto swap = factory.CreateSwapGrid(80, 40, tiles, numbers(50), 4, 7, {.hGap = 6, .hideDisabledPageButtons = false,
                                                                          .nextPageButtonImageName = right, .previousPageButtonImageName = left,
                                                                          .vGap = 6});
    swap->SetCurrentPage(1);

    Frame(20, 270, 300, 470, "By a bar");
    // Eleven rows of 30 with gaps of 6 are 11 * 36 - 6 = 390 high, the same as the touch grid
    // beside it. Four to a row, 200 numbers make 50 rows, far more than fit.
    auto smooth = factory.CreateSmoothGrid(40, 40, 11, 4, tiles, numbers(200), {.hGap = 6, .useScrollBar = true, .vGap = 6});
    smooth->Scroll(100);

    Frame(340, 270, 300, 470, "By the finger");
    factory.CreateTouchGrid(40, 40, 180, 390, 4, tiles, numbers(200), {.hGap = 6, .vGap = 6});
    // The touch grid covers x from 380 to 560 and y from 310 to 700, so the whole drag of 110
    // upwards stays inside it. The time that passes afterwards lets the movement settle before the
    // picture is taken.
    Drag({400, 600}, {400, 490}, 1);
    app.time.Advance(1);

    Frame(660, 270, 344, 470, "Steps and strips");
    auto column = factory.CreateVGrid(60, 60, tiles, numbers(30), 10, 1, {.downOneButtonImageName = "arrow_down", .upOneButtonImageName = "arrow_up",
                                                                          .vGap = 6});
    // The bar works on the column made just before, which therefore has to exist first. It starts
    // at 660 + 140 = 800 and 270 + 60 = 330, so the drag below begins on it, 8 across and 70 down,
    // and goes 40 further down.
    factory.CreateScrollbar(140, 60, *column, {"tooltip", {13, 9, 1, 1}});
    Drag({808, 400}, {808, 440}, 0);
    // The height of 354 equals ten tiles of 30 with nine gaps of 6, the same as the column on the
    // left.
    factory.CreateSmoothVGrid(220, 60, 40, 354, tiles, numbers(30), {.gap = 6})->Scroll(-100);

    app.Screen();
    expectLooksLike(app.Screen(), "kivo", "lists");
}
