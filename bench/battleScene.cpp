#include "battleScene.h"
#include "Shape.h"
#include <array>

using namespace ui;

namespace {

constexpr double CARD_WIDTH = 256, CARD_HEIGHT = 358, TURN = 6.283185307;

BitmapRef draw(double w, double h, const Shape::Drawing& drawing) {
    auto bitmap = std::make_shared<Bitmap>(int(w), int(h));
    DrawInto(*bitmap, *New<Shape>(Rect{0, 0, w, h}, drawing));
    return bitmap;
}

Colour shade(int step, Colour alpha = 0xFF) {           // some colour, always the same for a step
    auto part = [&](int factor) { return Colour(60 + step * factor % 180); };
    return alpha << 24 | part(67) << 16 | part(41) << 8 | part(97);
}

BitmapRef landscape(double w, double h, int seed) {
    return draw(w, h, [=](Pen& pen) {
        pen.Rectangle({0, 0, w, h}).Draw(shade(seed));
        for (int hill = 0; hill < 9; ++hill) {
            double top = h * (.3 + .07 * hill);
            pen.MoveTo({0, h});
            for (double x = 0; x <= w; x += w / 60) pen.LineTo({x, top + h * .05 * std::sin(x * 11 / w + hill * 2 + seed)});
            pen.LineTo({w, h}).Close().Draw(shade(seed + hill * 3, 0xC0));
        }
    });
}

BitmapRef icon(int seed) {
    return draw(46, 46, [=](Pen& pen) {
        pen.Ellipse({2, 2, 42, 42}).Draw(shade(seed * 5), 3, 0xFFFFE699);
        for (int point = 0; point < 5; ++point) {
            double angle = point * TURN / 5;
            pen.Ellipse({20 + 10 * std::cos(angle), 20 + 10 * std::sin(angle), 6, 6}).Draw(0xFFFFE699);
        }
    });
}

struct Art {
    BitmapRef background = landscape(1407, 768, 1), panel, frame, foil;
    std::array<BitmapRef, 12> cards;
    std::array<BitmapRef, 8> icons;

    Art() {
        background->opaque = true;
        panel = draw(300, 90, [](Pen& pen) { pen.Rectangle({2, 2, 296, 86}, 24, 24).Draw(0xFFB8A890, 2, 0xFF604830); });
        frame = draw(CARD_WIDTH, CARD_HEIGHT, [](Pen& pen) {
            pen.Rectangle({5, 5, 246, 348}, 20, 20).Draw(0, 10, 0xFFD0A050);
            for (Point badge : {Point{232, 24}, {28, 330}, {228, 330}}) pen.Ellipse({badge.x - 23, badge.y - 23, 46, 46}).Draw(0xFF802060);
        });
        foil = draw(CARD_WIDTH, CARD_HEIGHT, [](Pen& pen) {
            for (int band = 0; band < 12; ++band) {
                double x = band * 40 - 120;
                pen.MoveTo({x, CARD_HEIGHT}).LineTo({x + 120, 0}).LineTo({x + 138, 0}).LineTo({x + 18, CARD_HEIGHT}).Close().Draw(shade(band, 0x80));
            }
        });
        for (int i = 0; i < 12; ++i) cards[std::size_t(i)] = landscape(238, 340, i);
        for (int i = 0; i < 8; ++i) icons[std::size_t(i)] = icon(i);
    }
};

const Art& art() {
    static const Art shared;
    return shared;
}

Ref<Text> label(std::string font, double size, std::string words, double x, double y, double wrap = 0, double leading = 0) {
    auto text = New<Text>(TextStyle{std::move(font), size, leading, wrap}, std::move(words));
    text->filters = {Filter{}};
    text->x = x, text->y = y;
    return text;
}

template <class T> Ref<T> put(Ref<T> node, double x, double y, double scale = 1) {
    node->x = x, node->y = y;
    node->scaleX = node->scaleY = scale;
    return node;
}

// A shape that pulses, in the form that artists' tools write.
std::shared_ptr<ClipFile> pulse(int w, int h, const std::string& shape) {
    auto still = [](const std::string& value) { return R"({"a":0,"k":)" + value + "}"; };
    auto moving = [](const std::string& from, const std::string& to) {
        auto key = [](int time, const std::string& value) { return R"({"t":)" + std::to_string(time) + R"(,"s":)" + value; };
        const std::string eased = R"(,"i":{"x":[0.6],"y":[1]},"o":{"x":[0.4],"y":[0]}},)";
        return R"({"a":1,"k":[)" + key(0, from) + eased + key(15, to) + eased + key(30, from) + "}]}";
    };
    std::string layers, centre = "[" + std::to_string(w / 2) + "," + std::to_string(h / 2) + ",0]";
    for (int i = 0; i < 4; ++i) {
        std::string size = std::to_string(100 - i * 8);
        layers += std::string(i ? "," : "") + R"({"ddd":0,"ind":)" + std::to_string(i + 1) + R"(,"ty":4,"sr":1,"ks":{"o":)"
            + moving("[100]", "[20]") + R"(,"r":)" + still("0") + R"(,"p":)" + still(centre) + R"(,"a":)" + still("[0,0,0]")
            + R"(,"s":)" + moving("[60,60,100]", "[" + size + "," + size + ",100]") + R"(},"ao":0,"shapes":[{"ty":"gr","it":[)" + shape
            + R"(,{"ty":"tr","p":{"a":0,"k":[0,0]},"a":{"a":0,"k":[0,0]},"s":{"a":0,"k":[100,100]},"r":{"a":0,"k":0},"o":{"a":0,"k":100}}]}],)"
            + R"("ip":0,"op":30,"st":0,"bm":0})";
    }
    return ClipFile::Decode(R"({"v":"5.5.0","fr":30,"ip":0,"op":30,"w":)" + std::to_string(w) + R"(,"h":)" + std::to_string(h)
                            + R"(,"nm":"pulse","ddd":0,"assets":[],"layers":[)" + layers + "]}");
}

std::shared_ptr<ClipFile> clip(std::size_t kind) {
    static const std::string STROKE = R"(,{"ty":"st","c":{"a":0,"k":[1,0.85,0.3,1]},"o":{"a":0,"k":45},"w":{"a":0,"k":7},"lc":2,"lj":2})";
    static const std::array<std::shared_ptr<ClipFile>, 3> clips{
        pulse(256, 358, R"({"ty":"rc","d":1,"s":{"a":0,"k":[236,338]},"p":{"a":0,"k":[0,0]},"r":{"a":0,"k":14}})" + STROKE),
        pulse(200, 200, R"({"ty":"el","d":1,"s":{"a":0,"k":[180,180]},"p":{"a":0,"k":[0,0]}})" + STROKE),
        pulse(200, 240, R"({"ty":"el","d":1,"s":{"a":0,"k":[90,190]},"p":{"a":0,"k":[0,0]}})" + STROKE)};
    return clips[kind];
}

}

BitmapRef ComposeCard(int card, double density) {
    auto tree = New<Node>();
    auto shadeOver = [&](double y, double height) {
        tree->Add(New<Shape>(Rect{9, y, 238, height}, [=](Pen& pen) { pen.Rectangle({9, y, 238, height}).Draw(0x88000000); }));
    };
    tree->Add(put(New<Picture>(art().cards[std::size_t(card) % 12]), 9, 9));
    auto rules = label("Komika", 18, "When this creature enters, deal " + std::to_string(2 + card % 5) + " damage to the enemy hero and draw a card.",
                       9, 0, 238, -8);
    rules->y = CARD_HEIGHT - 50 - rules->TextHeight();
    shadeOver(9, 48);
    shadeOver(rules->y - 6, rules->TextHeight() + 47);
    tree->Add(rules);
    tree->Add(New<Picture>(art().frame));
    for (Point number : {Point{220, -6}, {16, 300}, {216, 300}}) tree->Add(label("KelmScot", 40, std::to_string(1 + card % 9), number.x, number.y));
    for (int i = 0; i < 4; ++i) tree->Add(put(New<Picture>(art().icons[std::size_t(card + i) % 8]), 212, 55 + i * 31, 34 / 46.));

    auto bitmap = std::make_shared<Bitmap>(int(CARD_WIDTH * density), int(CARD_HEIGHT * density), density);
    DrawInto(*bitmap, *tree);
    return bitmap;
}

BattleScene::BattleScene(double cardDensity) {
    stage->Add(New<Picture>(art().background));
    auto panel = stage->Add(put(New<Node>(), 20, 20));
    panel->Add(New<Picture>(art().panel));
    panel->filters = {Filter{Filter::Shadow, 0xB2000000, 4, 1, 2, 90}};
    stage->Add(put(New<Picture>(art().panel), 1080, 20))->blend = Blend::Multiply;

    for (int i = 0; i < 12; ++i) {                      // the board's two rows, and a hand of five
        bool isInHand = i >= 7;
        double x = isInHand ? 330 + (i - 7) * 150 : i < 3 ? 420 + i * 190 : 260 + (i - 3) * 235;
        auto card = stage->Add(put(New<Node>(), x, isInHand ? 545 : i < 3 ? 120 : 320, isInHand ? .62 : i < 3 ? .5 : .55));
        card->Add(New<Picture>(ComposeCard(i, cardDensity)));
        cards.push_back(card);
    }
    cards[7]->rotation = -6, cards[11]->rotation = 6;
    cards[4]->filters = {Filter{Filter::Glow, 0xFF40FFA0, 14, 3}};
    cards[5]->colour.mul = {1.5f, 1.5f, 1.5f, 1};
    cards[2]->colour.mul = {.4f, .4f, .4f, 1};
    for (std::size_t i : {1u, 6u}) {
        auto foil = cards[i]->Add(New<Picture>(art().foil));
        foil->blend = Blend::Overlay;
        foil->alpha = .8;
    }
    for (int i = 0; i < 30; ++i)
        stage->Add(put(New<Picture>(art().icons[std::size_t(i) % 8]), (i < 15 ? 20 : 1230) + i % 3 * 50, 140 + i % 15 / 3 * 60, i % 3 ? .8 : 1));
    constexpr const char* WORDS[] = {"Attack", "Health 24", "Mana 7/9", "End turn", "Silver Fox", "Elder Oak", "Shield +2", "Burning", "12", "x3"};
    for (int i = 0; i < 40; ++i) {
        double x = i < 12 ? cards[std::size_t(i)]->x + 12 : 40 + i % 7 * 190;
        double y = i < 12 ? cards[std::size_t(i)]->y + 8 : i < 19 ? 60 : i < 26 ? 100 : i < 33 ? 290 : 720;
        stage->Add(label(i % 2 ? "Komika" : "KelmScot", 16 + i % 4 * 4, WORDS[i % 10], x, y));
    }
    for (std::size_t i = 0; i < 3; ++i) {
        Node* below = cards[i == 0 ? 3 : i == 1 ? 1 : 5];
        clips.push_back(stage->Add(put(New<Clip>(clip(i)), below->x, below->y, i == 0 ? .55 : .7)));
    }
}
