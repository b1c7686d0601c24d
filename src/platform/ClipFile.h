#pragma once
#include "Bitmap.h"
#include <string>

namespace ui {

// One loaded animation, shared by all clips that play it. Its frames count from 1.
class ClipFile {
public:
    static std::shared_ptr<ClipFile> Decode(std::string lottieJson);    // throws when it is none, or too large
    static std::shared_ptr<ClipFile> Empty();           // one frame without a picture, for what cannot be had
    ~ClipFile();
    BitmapRef Frame(int number, double density = 1);    // kept for a while: equal clips cost one

    double width = 0, height = 0, rate = 30;            // as authored: game units, frames a second
    int frames = 1;
private:
    struct Animation;
    ClipFile();
    std::unique_ptr<Animation> mAnimation;
};

}
