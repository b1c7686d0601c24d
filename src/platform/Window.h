#pragma once
#include "Stage.h"

struct SDL_Cursor;
struct SDL_Renderer;
struct SDL_Texture;
struct SDL_Window;
union SDL_Event;

namespace ui {

class TextInput;

// The window, in the shape of the stage and as large as the screen allows. It shows finished pictures and hands on input.
class Window {
public:
    static std::unique_ptr<Window> Open(const Stage&);  // none where there is no display
    static int DisplayWidth();                          // in pixels; 0 where there is none
    ~Window();
    double Density() const;                             // pixels in a game unit
    bool HandleInput(Stage&);                           // all that has arrived; false once the window is closed
    void Follow(Stage&);                                // the cursor, and the input method with the focused text
    bool IsFullScreen() const;
    void SetFullScreen(bool on);
    void Show(const Bitmap&, const std::vector<Rect>& changed);

private:
    struct Place { double left, top, density; };        // of the stage, in device pixels
    explicit Window(const Stage&);
    void Fit();
    Place StagePlace() const;
    Point ToUnits(double x, double y) const;            // from the window's own coordinates
    void Handle(const SDL_Event&, Stage&);
    void HandleFinger(const SDL_Event&, Stage&);

    const double mUnitsWide, mUnitsHigh;
    SDL_Window* mWindow = nullptr;
    SDL_Renderer* mRenderer = nullptr;
    SDL_Texture* mTexture = nullptr;
    SDL_Cursor *mArrow = nullptr, *mHand = nullptr;
    int mTextureWide = 0, mTextureHigh = 0, mFrameHigh = -1;
    std::int64_t mFinger = 0;
    bool mFingerIsDown = false, mIsClosed = false, mIsStale = true, mShowsHand = false;
    Weak<TextInput> mInput;
    Rect mCaret;
};

}
