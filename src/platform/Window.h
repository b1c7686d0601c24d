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
    bool IsSeen() const;                                // neither minimised nor hidden
    bool IsOutdated();                                  // the desktop has another size since it was opened: open it anew
    void Show(const Bitmap&, const std::vector<Rect>& changed);

private:
    struct Place { double left, top, density; };        // of the stage, in device pixels
    explicit Window(const Stage&);
    void SetIcon();
    void Fit();
    Place StagePlace() const;
    Point ToUnits(double x, double y) const;            // from the window's own coordinates
    void Handle(const SDL_Event&, Stage&);
    void HandleFinger(const SDL_Event&, Stage&);

    static constexpr int AFTER_A_CHANGE = 3;            // pictures: the system may show the first ones in the old size
    static constexpr int ONCE_A_SECOND = 60;            // turns
    const double mUnitsWide, mUnitsHigh;
    SDL_Window* mWindow = nullptr;
    SDL_Renderer* mRenderer = nullptr;
    SDL_Texture* mTexture = nullptr;
    SDL_Cursor *mArrow = nullptr, *mHand = nullptr;
    int mTextureWide = 0, mTextureHigh = 0, mStaleTurns = AFTER_A_CHANGE, mTurns = 0;
    std::int64_t mFinger = 0;
    bool mFingerIsDown = false, mIsClosed = false, mShowsHand = false, mIsFramed = false;
    Rect mRoom;                                         // that the display has for windows
    Point mDesktop;
    Weak<TextInput> mInput;
    Rect mCaret;
};

}
