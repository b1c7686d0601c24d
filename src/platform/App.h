#pragma once
#include "Audio.h"
#include "Http.h"
#include "Scheduler.h"
#include "Stage.h"
#include <exception>
#include <mutex>

class cResourceMgr;

namespace ui {

class Compositor;
class Window;

// The display, its clock, its sound, its downloads and, if wanted, its window. Tests make it without a window.
class App {
public:
    explicit App(bool window = false, double unitsWide = 1024, double unitsHigh = 768);
    ~App();
    static App& Current() { return *sCurrent; }         // there is one in a process, made before any widget
    bool HasWindow() const { return mWindow != nullptr; }               // none where there is no display
    bool IsFullScreen() const;
    void ToggleFullScreen();                            // nothing without a window
    void Run();                                         // turns until the window is closed or `Quit` is called
    void Quit() { mQuit = true; }
    void Turn(double seconds);                          // input, replies, posted work, timers, tweens, clips, picture
    void Post(std::function<void()>);                   // from any thread: runs in the next turn
    // One more frame of what a player sees, also without a window. What has just grown is sharp from the second one on.
    const Bitmap& Screen(double density = 1);

    static void Guarded(const std::function<void()>&);  // errors end in the one top-level handler
    static inline std::function<void(std::exception_ptr)> onError;      // none: they travel on

    const Ref<Stage> stage;
    Http http;                                          // outlives what waits in `time`, which may still say goodbye
    Scheduler time;
    const std::unique_ptr<Audio> audio;
    const std::unique_ptr<cResourceMgr> assets;

private:
    App(bool window, Ref<Stage>);
    App(Ref<Stage>, std::unique_ptr<Window>);
    std::vector<Rect> Draw(double density);             // the areas that changed
    void RunPosted();

    static inline App* sCurrent = nullptr;
    std::unique_ptr<Window> mWindow;
    std::unique_ptr<Compositor> mCompositor;            // from the first picture on
    std::unique_ptr<Bitmap> mScreen;
    std::mutex mPostedMutex;
    std::vector<std::function<void()>> mPosted;
    bool mQuit = false;
};

}
