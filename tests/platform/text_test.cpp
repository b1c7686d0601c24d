#include "App.h"
#include "Clipboard.h"
#include "Painter.h"
#include "TextInput.h"
#include <gtest/gtest.h>

using namespace ui;

namespace {

TextStyle komika(double size, double leading = 0, double wrap = 0) { return {"Komika", size, leading, wrap}; }

TEST(Text, MeasuresDependOnTheSizeAlone) {
    auto line = New<Text>(komika(18, -8), "Draw a card.");
    EXPECT_EQ(line->Lines(), 1);
    EXPECT_NEAR(line->TextHeight(), 14.5, .01) << "one line of a card's rules is lower than 15";
    for (const char* font : {"KelmScot", "Komika", "Chinese", "Japanese"}) {
        auto text = New<Text>(TextStyle{font, 20}, "Ag\n12");
        EXPECT_NEAR(text->TextHeight(), 50, .1) << font;
        EXPECT_EQ(text->Lines(), 2);
    }
    auto empty = New<Text>();
    EXPECT_EQ(empty->TextWidth() + empty->TextHeight(), 0);
}

TEST(Text, CapitalsLieInTheMiddleOfTheirLine) {
    for (const char* font : {"KelmScot", "Komika", "Chinese"}) {
        auto text = New<Text>(TextStyle{font, 40}, "H");
        Bitmap picture(60, 50);
        DrawInto(picture, *text);
        int first = 50, last = 0;
        for (int i = 0; i < 60 * 50; ++i)
            if (picture.Read()[i] >> 24 > 128) first = std::min(first, i / 60), last = i / 60;
        EXPECT_NEAR((first + last + 1) / 2., 25, 1) << font;
    }
}

TEST(Text, WrapsAndGrows) {
    auto text = New<Text>(komika(18, 0, 120), "When this creature enters, draw a card");
    EXPECT_GT(text->Lines(), 2);
    EXPECT_LE(text->TextWidth(), 120);
    EXPECT_EQ(text->Width(), 120) << "a wrapped text is as wide as it may be";
    text->SetStyle(komika(18));
    EXPECT_EQ(text->Lines(), 1);
    EXPECT_EQ(text->Width(), text->TextWidth());
    const double withSlash = New<Text>(komika(18), "Now type /")->TextWidth();
    EXPECT_LT(New<Text>(komika(18, 0, withSlash + 3), "Now type /help")->TextWidth(), withSlash) << "a command stays together";
}

TEST(Text, ReadsTheTagsItKnows) {
    const std::pair<const char*, const char*> cases[] = {
        {"one<br>two<BR/>three", "one\ntwo\nthree"}, {"a &lt;b&gt; &amp; &#39;c&#x27; &nope; &", "a <b> & 'c' &nope; &"},
        {"<img src='x'><script>1</script>", "1"}, {"</b>left <b>open", "left open"}, {"cut <font color=", "cut "},
        {"&#99999999;&#0;", "&#99999999;&#0;"}};
    for (auto& [html, plain] : cases) EXPECT_EQ(RichText::FromHtml(html).plain, plain);
    EXPECT_EQ(RichText::FromHtml(EscapeHtml("<b>\"A\" & 'B'</b>")).plain, "<b>\"A\" & 'B'</b>");

    auto rich = RichText::FromHtml("a<font color='#FF8000' size=\"+4\" face=KelmScot>b<b><font size='-2'>c</font></b></font><font size='9'>d</font>");
    ASSERT_EQ(rich.runs.size(), 4u);
    TextFormat b = rich.runs[1].format, c = rich.runs[2].format, d = rich.runs[3].format;
    EXPECT_EQ(b.colour, 0xFFFF8000);
    EXPECT_EQ(b.font, "KelmScot");
    EXPECT_EQ(b.size, 4);
    EXPECT_TRUE(b.relative && c.relative && c.bold && !b.bold);
    EXPECT_EQ(c.size, 2) << "relative to the text around it";
    EXPECT_TRUE(d.size == 9 && !d.relative && !d.colour);
}

TEST(Text, FollowsLinks) {
    auto text = New<Text>(komika(20));
    text->SetHtml("See <a href='event:profile'>Tavisk</a> or <a href='http://x'>this</a>");
    double before = New<Text>(komika(20), "See ")->TextWidth();
    EXPECT_EQ(text->LinkAt({before + 5, 10}), "profile");
    EXPECT_EQ(text->LinkAt({before - 8, 10}), "");
    EXPECT_EQ(text->LinkAt({text->TextWidth() - 5, 10}), "") << "only links within the game";
    EXPECT_EQ(text->LinkAt({before + 5, 100}), "");
}

struct InputTest : testing::Test {
    App app;
    Stage& stage = *app.stage;
    Ref<TextInput> input = stage.Add(New<TextInput>(komika(20)));
    int changes = 0;

    InputTest() {
        stage.Focus(input);
        input->onChange = [this](const std::string&) { ++changes; };
    }
    void Press(std::initializer_list<int> keys, bool ctrl = false, bool shift = false) {
        for (int key : keys) stage.Key(key, ctrl, false, shift);
    }
};

TEST_F(InputTest, EditsWithTheUsualKeys) {
    stage.Type("héllo wörld");
    Press({key::BACKSPACE});
    EXPECT_EQ(input->Value(), "héllo wörl");
    Press({key::HOME, key::RIGHT, key::DELETE});
    EXPECT_EQ(input->Value(), "hllo wörl");
    stage.Type("a");
    EXPECT_EQ(input->Value(), "hallo wörl");
    Press({key::LEFT}, true);
    Press({key::DELETE}, true);
    EXPECT_EQ(input->Value(), " wörl");
    Press({key::END});
    Press({key::LEFT, key::LEFT}, false, true);
    stage.Type("n");
    EXPECT_EQ(input->Value(), " wön");
    EXPECT_EQ(changes, 6);
    Press({key::ENTER, key::LEFT, key::UP, key::DOWN, key::TAB});
    EXPECT_EQ(input->Value(), " wön");
    EXPECT_EQ(changes, 6);
}

TEST_F(InputTest, CopiesAndPastes) {
    stage.Type("one two");
    Press({'a', 'c'}, true);
    Press({key::END});
    Press({'v'}, true);
    EXPECT_EQ(input->Value(), "one twoone two");
    input->Select(0, 4);
    Press({'x'}, true);
    EXPECT_EQ(Clipboard(), "one ");
    EXPECT_EQ(input->Value(), "twoone two");
    input->SetPassword(true);
    Press({'a', 'c', 'x'}, true);
    EXPECT_EQ(Clipboard(), "one ") << "a password stays where it is";
    EXPECT_EQ(input->Plain(), "••••••••••");
    EXPECT_EQ(input->Value(), "twoone two");
}

TEST_F(InputTest, LimitsWhatIsTyped) {
    input->maxChars = 4;
    input->Restrict("A-Za-z0-9_\\-");
    stage.Type("ä-b c\nd_e");
    EXPECT_EQ(input->Value(), "-bcd");
    input->Select(0, 2);
    stage.Type("xyz");
    EXPECT_EQ(input->Value(), "xycd") << "what is replaced makes room";
    input->Restrict("^ \t'\"");
    input->maxChars = 0;
    stage.Type(" 'ü龍\"");
    EXPECT_EQ(input->Value(), "xyü龍cd");
    input->editable = false;
    stage.Type("no");
    Press({key::BACKSPACE});
    EXPECT_EQ(input->Value(), "xyü龍cd");
}

TEST_F(InputTest, ComposesBeforeItCommits) {
    stage.Type("ab");
    Press({key::LEFT});
    changes = 0;
    stage.Compose("にほ");
    EXPECT_EQ(input->Plain(), "aにほb");
    EXPECT_EQ(input->Value(), "ab");
    Press({key::BACKSPACE, key::LEFT});
    EXPECT_EQ(input->Plain(), "aにほb") << "keys belong to the input method";
    EXPECT_EQ(changes, 0);
    stage.Type("日本");
    EXPECT_EQ(input->Value(), "a日本b");
    EXPECT_EQ(changes, 1);
    stage.Compose("か");
    stage.Focus(nullptr);
    EXPECT_EQ(input->Plain(), "a日本b") << "dropped with the focus";
}

TEST_F(InputTest, ScrollsToItsCaret) {
    input->SetField(60, 26);
    stage.Type("a longer text than fits");
    EXPECT_EQ(input->Width(), 60);
    EXPECT_LE(input->Caret().Right(), 60.01);
    EXPECT_GT(input->Caret().x, 50);
    Press({key::HOME});
    EXPECT_NEAR(input->Caret().x, 0, .01);
    input->SetValue("");
    TextStyle centred = komika(20);
    centred.align = TextStyle::Centre;
    input->SetStyle(centred);
    input->SetValue("i");
    EXPECT_NEAR(input->Caret().x, 30, 5);
}

TEST_F(InputTest, SelectsWithTheMouse) {
    stage.Type("select me");
    double end = input->TextWidth();
    stage.Pointer(On::Down, {1, 10});
    stage.Pointer(On::Move, {end + 50, 300});           // outside the field
    stage.Pointer(On::Up, {end + 50, 300});
    stage.Pointer(On::Move, {1, 10});
    EXPECT_EQ(input->Selected(), "select me");
    stage.Pointer(On::Down, {500, 500});
    EXPECT_EQ(stage.Focused(), nullptr);
    EXPECT_EQ(input->Selected(), "");
}

TEST_F(InputTest, WritesSeveralLines) {
    input->multiline = true;
    stage.Type("one");
    Press({key::ENTER});
    stage.Type("two");
    Press({key::UP, key::END});
    stage.Type("!");
    EXPECT_EQ(input->Value(), "one!\ntwo");
    EXPECT_EQ(input->Lines(), 2);
}

}
