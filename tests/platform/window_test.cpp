#include "App.h"
#include "TextInput.h"
#include <SDL2/SDL.h>
#include <gtest/gtest.h>

using namespace ui;

namespace {

struct WindowTest : testing::Test {
    WindowTest() {
        setenv("SDL_VIDEODRIVER", "dummy", 1);
        setenv("SDL_AUDIODRIVER", "dummy", 1);
    }
    ~WindowTest() override { unsetenv("SDL_VIDEODRIVER"); }
};

void push(SDL_Event event, unsigned type) {
    event.type = type;
    SDL_PushEvent(&event);
}

TEST_F(WindowTest, HandsItsInputToTheStage) {
    App app(true);
    ASSERT_TRUE(app.HasWindow());
    auto input = app.stage->Add(New<TextInput>());
    input->SetField(200, 30);
    app.Turn(0);
    int taps = 0;
    app.stage->Listen(On::Tap, app.stage, [&](Event& event) { taps += event.touch ? 100 : 1; });

    SDL_Event click{};
    click.button.button = SDL_BUTTON_LEFT;
    click.button.x = 20, click.button.y = 10;
    push(click, SDL_MOUSEBUTTONDOWN), push(click, SDL_MOUSEBUTTONUP);
    app.Turn(1. / 60);
    EXPECT_EQ(taps, 1);
    EXPECT_EQ(app.stage->Focused(), input);
    EXPECT_TRUE(SDL_IsTextInputActive());

    SDL_Event text{}, key{};
    SDL_strlcpy(text.text.text, "hi!", sizeof text.text.text);
    key.key.keysym.sym = SDLK_BACKSPACE;
    push(text, SDL_TEXTINPUT), push(key, SDL_KEYDOWN);
    app.Turn(1. / 60);
    EXPECT_EQ(input->Value(), "hi");

    SDL_Event first{}, second{};
    first.tfinger.fingerId = 1, second.tfinger.fingerId = 2;
    first.tfinger.x = second.tfinger.x = .9f;
    push(first, SDL_FINGERDOWN), push(second, SDL_FINGERDOWN), push(second, SDL_FINGERUP), push(first, SDL_FINGERUP);
    app.Turn(1. / 60);
    EXPECT_EQ(taps, 101) << "only the first finger counts";
    EXPECT_FALSE(SDL_IsTextInputActive());

    push({}, SDL_QUIT);
    app.Run();                                          // returns
}

TEST(Window, IsNotOpenedWhereNobodySeesIt) {
    if (getenv("DISPLAY") || getenv("WAYLAND_DISPLAY")) GTEST_SKIP() << "there is a display";
    EXPECT_FALSE(App(true).HasWindow());
}

}
