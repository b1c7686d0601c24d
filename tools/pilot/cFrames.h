#pragma once
#include "App.h"
#include <map>
#include <vector>

// How long the game's own thread works on each frame, as drawn in a window. It is asked for its processor time, so that other
// programs do not count.
class cFrames {
public:
    void Turn(ui::App& app, double seconds);
    void Print() const;                                 // each screen's slowest frames, and the memory in use
private:
    struct cScreen {
        std::vector<double> Opening, Later;             // milliseconds
    };
    std::map<std::string, cScreen> mScreens;
    std::string mShown;
    int mFramesShown = 0;
};
