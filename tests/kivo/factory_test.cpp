/*
 * Checks that a factory builds components, puts them into the container it made last and applies
 * the options handed to it. The parent is therefore a matter of call order: a container has to be
 * created first, and each new one takes over from the one before. The later tests cover generated
 * names, the options shared by components, and label styles.
 */
#include "cKivoFactory.h"
#include "cKivoTooltipMgr.h"
#include "toolkit.h"

struct cFactoryTest : cToolkitTest {
    cKivoFactory factory{*screen};
};

TEST_F(cFactoryTest, FillsTheContainerItMadeLast) {
    EXPECT_THROW(factory.CreateLabel(0, 0, "Komika", 12), std::exception);
    auto first = factory.CreateContainer(0, 0, 200, 100);
    // The x of 5 gives way to the right alignment, while the y of 6 holds because no vertical
    // alignment is set.
    auto label = factory.CreateLabel(5, 6, "Komika", 12, {.text = "A"}, {.hAlign = eKivoHAlign::RIGHT, .name = "title"});
    EXPECT_DOUBLE_EQ(label->x, 200 - label->Width()) << "alignment counts for more than the place";
    EXPECT_EQ(label->y, 6);
    auto second = factory.CreateContainer(0, 0);
    auto row = factory.CreateHGroup(0, 0, {factory.CreateLabel(0, 0, "Komika", 12), factory.CreateLabel(0, 0, "Komika", 12)}, 4);
    EXPECT_EQ(label->Parent(), first);
    EXPECT_EQ(row->Parent(), second);
    EXPECT_EQ(second->Parent(), screen);
    EXPECT_EQ(screen->Find("title"), label);
}

TEST_F(cFactoryTest, NamesWhatHasNoName) {
    auto first = factory.CreateContainer(0, 0);
    // Read from the name rather than assumed, since the counter may have moved on in earlier
    // tests. A named container uses up no number, and another factory goes on with the same count,
    // hence number + 1 below.
    int number = std::stoi(first->name.substr(std::string("cKivoContainer").size()));
    factory.CreateContainer(0, 0, 0, 0, {.name = "named"});
    EXPECT_EQ(cKivoFactory(*first).CreateContainer(0, 0)->name, "cKivoContainer" + std::to_string(number + 1));
}

TEST_F(cFactoryTest, AppliesWhatEveryComponentKnows) {
    // The tooltip manager is shared by the whole run, so this function has to be taken out again
    // at the end of the test.
    cKivoTooltipMgr::GetInstance().CustomTooltipCreationFunction = [](const std::string& text) -> ui::Ref<cKivoComponent> {
        return ui::New<cKivoLabel>("Komika", 12, cKivoLabelOptions{.text = text});
    };
    auto box = factory.CreateContainer(0, 0, 10, 10, {
        .alpha = .5, .enabled = false, .filters = {{cKivoConstants::DropShadow()}}, .mouseChildren = false, .mouseClickSound = 3,
        .mouseEnabled = false, .mouseOverSound = 4, .tabChildren = false, .tabEnabled = true, .tooltipDelay = .5, .tooltipText = "tip",
        .useHandCursor = true, .visible = false});
    EXPECT_TRUE(box->alpha == .5 && !box->Enabled() && box->filters.size() == 1 && !box->pointerChildren && !box->pointer);
    EXPECT_TRUE(box->MouseClickSound == 3 && box->MouseOverSound == 4 && !box->tabChildren && box->tab);
    EXPECT_TRUE(box->TooltipDelay() == .5 && box->hand && !box->visible);
    EXPECT_EQ(dynamic_cast<cKivoLabel&>(*box->Tooltip()).Text(), "tip");
    cKivoTooltipMgr::GetInstance().CustomTooltipCreationFunction = nullptr;
}

TEST_F(cFactoryTest, LabelsTakeTheirLookFromAStyle) {
    factory.CreateContainer(0, 0);
    const cKivoLabelStyleDef body{"Komika", 0, {}}, title{"KelmScot", 0xFECE10, {cKivoConstants::GetTextOutlineFilter()}};
    // The empty filter list among the component options does not clear the filters of the text
    // field.
    auto label = factory.CreateLabelWithStyle(0, 0, title, 30, {.text = "A"}, {.filters = std::vector<ui::Filter>{}});
    EXPECT_EQ(label->GetTextField()->Style().colour, 0xFFFECE10);
    EXPECT_EQ(label->GetTextField()->Style().leading, 0) << "-2 only without the factory";
    EXPECT_EQ(label->GetTextField()->filters.size(), 2u);
    // A colour in the options wins over that of the style, and Text() returns the HTML without its
    // tags.
    label = factory.CreateLabelWithStyle(0, 0, body, 30, {.fontColor = 0xFF0000, .htmlText = "<b>A</b>b"});
    EXPECT_EQ(label->Colour(), 0xFF0000u);
    EXPECT_TRUE(label->GetTextField()->filters.empty()) << "a style without a shadow stays without";
    EXPECT_EQ(label->Text(), "Ab");
}
