#include "../shared/pictures.h"
#include "App.h"
#include "Picture.h"
#include "Shape.h"
#include "TextInput.h"

using namespace ui;

namespace {

template <class T> Ref<T> put(Node& parent, Ref<T> node, double x, double y) {
    node->x = x, node->y = y;
    return parent.Add(node);
}

Ref<Shape> panel(double w, double h, Colour colour) {
    return New<Shape>(Rect{0, 0, w, h}, [=](Pen& pen) { pen.Rectangle({0, 0, w, h}, 24, 24).Draw(colour, 2, 0xFF604020); }, 1);
}

Ref<Text> label(const char* font, double size, Colour colour, std::string words) { return New<Text>(TextStyle{font, size, 0, 0, colour}, std::move(words)); }

// Faces, outlines, shadows, blends, a mask, a hole and an input on one small screen.
TEST(Scene, LooksAsItDid) {
    App app(false, 420, 260);
    Stage& stage = *app.stage;
    put(stage, New<Shape>(Rect{0, 0, 420, 260}, [](Pen& pen) {
        pen.Rectangle({0, 0, 420, 260}).Draw(0xFF506880);
        for (int i = 0; i < 6; ++i) pen.Ellipse({i * 80. - 40, 150, 120, 160}).Draw(0xFF385068 + Colour(i) * 0x040804);
    }), 0, 0);

    auto notice = put(stage, panel(250, 100, 0xFFE8DCC0), 14, 14);
    notice->filters = {Filter{Filter::Shadow, 0xB2000000, 4, 1, 4, 90}};
    put(*notice, label("KelmScot", 26, 0xFF402010, "The Silver Fox"), 14, 6);
    auto rules = put(*notice, New<Text>(TextStyle{"Komika", 16, -3, 222, 0xFF402010}), 14, 42);
    rules->SetHtml("Deals <font color='#B02020' size='+4'>3</font> damage, then <u>draws</u> a card &amp; rests.");

    auto title = put(stage, label("KelmScot", 34, 0xFFFFFFFF, "12 銀狐"), 285, 14);
    title->filters = {Filter{}};
    auto glowing = put(stage, label("Komika", 24, 0xFFFFE080, "Glow"), 290, 66);
    glowing->filters = {Filter{Filter::Glow, 0xFF40FFA0, 10, 2}};
    glowing->rotation = 8;

    auto badges = put(stage, New<Node>(), 24, 140);
    for (int i = 0; i < 5; ++i) put(*badges, panel(44, 44, 0xFFC08040), i * 50, 0);
    badges->Children()[1]->colour.mul = {1.5f, 1.5f, 1.5f, 1};
    badges->Children()[2]->colour.mul = {.4f, .4f, .4f, 1};
    for (std::size_t i : {3u, 4u}) {
        auto tint = put(*badges, New<Shape>(Rect{0, 0, 44, 22}, [](Pen& pen) { pen.Rectangle({0, 0, 44, 22}).Draw(0xFF40A0FF); }), double(i) * 50, 0);
        tint->blend = i == 3 ? Blend::Overlay : Blend::Multiply;
    }

    auto curtain = put(stage, New<Node>(), 290, 110);
    curtain->layer = true;
    curtain->alpha = .6;
    put(*curtain, panel(116, 74, 0xFF000000), 0, 0);
    put(*curtain, New<Shape>(Rect{0, 0, 40, 40}, [](Pen& pen) { pen.Ellipse({0, 0, 40, 40}).Draw(0xFFFFFFFF); }), 38, 17)->blend = Blend::Erase;

    put(stage, panel(240, 34, 0xFFFFFFFF), 24, 206);
    auto input = put(stage, New<TextInput>(TextStyle{"Komika", 20, 0, 0, 0xFF000000}), 32, 210);
    input->SetField(224, 26);
    stage.Focus(input);
    stage.Type("Typed, and rather more than fits");
    input->Select(21, 26);
    expectLooksLike(app.Screen(1.5), "platform", "scene");
}

}
