/*
 * Checks labels and text inputs, whose looks depend on the current language. A label works out its
 * font, size and line spacing when it is made and again when its looks change, so setting the
 * global language alone alters nothing on screen. An input shows either its text, dots or a
 * placeholder, which is why the tests compare Text with what Seen reads from the field. Typing,
 * taps and time go through the app, and heard collects the reported changes.
 */
#include "cGlobals.h"
#include "cKivoTextInput.h"
#include "toolkit.h"

struct cTextTest : cToolkitTest {
    // The language is shared by the whole program, so it is set back for the tests that follow.
    ~cTextTest() override { cGlobals::Language = "eng"; }
    ui::Ref<cKivoLabel> Label(std::string font, cKivoLabelOptions options) {
        return screen->AddChildComponent(ui::New<cKivoLabel>(std::move(font), 20, std::move(options)));
    }
};

TEST_F(cTextTest, LanguagesHaveTheirOwnFonts) {
    struct cCase { const char* language; std::string font, shownFont; double size, leading; };
    // Each label asks for size 20. Komika shrinks to 13 in Chinese and Japanese, whereas KelmScot
    // keeps its 20.
    for (const cCase& test : std::vector<cCase>{
             {"eng", "Komika", "Komika", 20, -2},
             {"chi", "Komika", "Chinese", 13, 0},
             {"chi", "KelmScot", "Chinese", 20, 0},
             {"jpn", "Komika", "Japanese", 13, 4}}) {
        cGlobals::Language = test.language;
        ui::TextStyle style = Label(test.font, {.text = "7"})->GetTextField()->Style();
        EXPECT_EQ(style.font, test.shownFont);
        EXPECT_EQ(style.size, test.size);
        EXPECT_EQ(style.leading, test.leading);
    }
    // Made while the language is still Japanese, the last case of the table.
    auto label = Label("Komika", {});
    cGlobals::Language = "eng";
    label->SetFontSize(30);
    EXPECT_EQ(label->GetTextField()->Style().font, "Komika") << "a change of language comes with the next change of looks";
}

TEST_F(cTextTest, HtmlIsLostWithItsLook) {
    auto label = Label("Komika", {.htmlText = "<font size='40'>A</font>b"});
    double big = label->Height();
    EXPECT_EQ(label->Text(), "Ab");
    // A new colour sets the text again without its markup: the words stay, but the size of 40 is
    // gone and the label gets lower.
    label->SetColour(0xFF0000);
    EXPECT_EQ(label->Text(), "Ab");
    EXPECT_LT(label->Height(), big);
}

TEST_F(cTextTest, OnlyColouredTextHasAShadow) {
    auto shadows = [](cKivoLabel& label) { return label.GetTextField()->filters.size(); };
    auto label = Label("Komika", {.filters = {cKivoConstants::GetTextOutlineFilter()}, .text = "A"});
    EXPECT_EQ(shadows(*label), 2u);
    // Black removes the shadow and leaves the outline, and going on to white does not restore it.
    label->SetColour(0);
    label->SetColour(0xFFFFFF);
    EXPECT_EQ(shadows(*label), 1u) << "once black, it never comes back";
    EXPECT_EQ(shadows(*Label("Komika", {.fontColor = 0, .text = "A"})), 0u);
}

TEST_F(cTextTest, LabelsStayAlignedAsTheyGrow) {
    auto label = Label("Komika", {.text = "1"});
    label->SetAlignmentProperties({.hAlign = eKivoHAlign::RIGHT, .right = 10});
    label->SetText("1,000,000");
    // The right edge stays 10 short of the screen's 1024 while the text grows, so x has to be
    // worked out again with each new text.
    EXPECT_DOUBLE_EQ(label->x + label->Width(), 1014);
    label->SetMaxTextWidth(60);
    label->SetWordWrap(true);
    label->SetText("several words on several lines");
    EXPECT_GT(label->NumberOfLines(), 2);
    EXPECT_EQ(label->Width(), 60);
    // The text jumps to 48 at once and is back at 36 after .25 seconds.
    label->PopText(48, 36, .25);
    EXPECT_EQ(label->FontSize(), 48);
    app.time.Advance(.3);
    EXPECT_EQ(label->FontSize(), 36);
    label->CleanUp();
    EXPECT_EQ(label->NumberOfLines(), 1);
}

struct cTextInputTest : cTextTest {
    std::string heard;
    ui::Ref<cKivoTextInput> Input(cKivoTextInputOptions options) {
        // These two replace whatever the caller put into the options.
        options.width = 200;
        options.onChange = [this](const std::string& text) { heard += "[" + text + "]"; };
        return screen->AddChildComponent(ui::New<cKivoTextInput>("Komika", 20, 0, std::move(options)));
    }
    std::string Seen(const cKivoTextInput& input) { return input.GetTextField()->Plain(); }
};

TEST_F(cTextInputTest, ShowsAPlaceholderWhileEmpty) {
    auto input = Input({.defaultText = "Password", .displayAsPassword = true, .maxChars = 5, .restrict = "a-z"});
    EXPECT_EQ(Seen(*input), "Password");
    EXPECT_EQ(input->Text(), "");
    Tap({5, 5});
    EXPECT_EQ(Seen(*input), "");
    input->SetColour(0xFF0000);
    EXPECT_EQ(Seen(*input), "") << "somebody is typing";
    // The digit is not allowed and the sixth letter is one too many, so abcde is left, reported
    // once for the whole input.
    app.stage->Type("a1bcdefg");
    EXPECT_EQ(heard, "[abcde]");
    EXPECT_EQ(Seen(*input), "\u2022\u2022\u2022\u2022\u2022");
    Tap({500, 500});
    input->SetFontSize(10);
    EXPECT_EQ(input->Text(), "abcde") << "not the dots";
    // An empty string does not erase what was typed; ClearText does. After that the field stays
    // blank until SetText("") brings the placeholder back.
    input->SetText("");
    EXPECT_EQ(input->Text(), "abcde");
    input->ClearText();
    EXPECT_EQ(Seen(*input) + input->Text(), "");
    input->SetText("");
    EXPECT_EQ(Seen(*input), "Password");
    input->SetText("x");
    EXPECT_EQ(input->Text(), "x");
    EXPECT_EQ(Seen(*input), "\u2022");
    EXPECT_EQ(Input({.defaultText = "Name", .text = "Ann"})->Text(), "Ann");
}

TEST_F(cTextInputTest, AFingerEndsTheEditingWithItsNextTap) {
    int clicks = 0;
    auto button = Box(*screen, 300, 300, 50, 50, true, [&](auto&) { ++clicks; });
    auto input = Input({.text = "Ann"});
    Tap({5, 5}, true);
    EXPECT_EQ(app.stage->Focused(), input->GetTextField());
    // While a finger's editing is under way, the next tap elsewhere only ends it and never reaches
    // the button.
    Tap({310, 310}, true);
    EXPECT_EQ(clicks, 0);
    EXPECT_FALSE(app.stage->Focused());
    Tap({310, 310}, true);
    EXPECT_EQ(clicks, 1);

    Tap({5, 5});
    EXPECT_EQ(app.stage->Focused(), input->GetTextField());
    Tap({310, 310});
    EXPECT_EQ(clicks, 2) << "a mouse needs no such help";

    Tap({5, 5}, true);
    // Closing the input in the middle of editing has to end its hold on taps too, or the next one
    // would be lost.
    input->CleanUp();
    Tap({310, 310}, true);
    EXPECT_EQ(clicks, 3);
}

TEST_F(cTextInputTest, EditsOnlyWhatItMay) {
    auto input = Input({.multiline = true, .restrict = std::nullopt});
    // The text set here is not reported; heard begins with the typed character.
    input->SetFocusWithText("Hi");
    app.stage->Type("!");
    EXPECT_EQ(input->Text(), "Hi!");
    input->ClearText();
    app.stage->Key(ui::key::ENTER);
    EXPECT_EQ(heard, "[Hi!][]") << "a line break alone says nothing";
    input->SetEnabled(false);
    // The field had the focus until it was disabled, and typing must no longer change it.
    app.stage->Type("x");
    EXPECT_EQ(input->Text(), "");
    auto loose = ui::New<cKivoTextInput>("Komika", 20, 0);
    loose->SetFocusWithText("x");
    EXPECT_EQ(loose->Text(), "") << "it is not on the stage";
}
