#pragma once
#include "ClipFile.h"
#include "Node.h"

namespace ui {

// Plays an animation as one timeline, over and over, while it is on the stage. Frame 0 stands for the first.
class Clip : public Node {
public:
    explicit Clip(std::shared_ptr<ClipFile> = {});
    void Play(int from = 1);
    void Stop() { mPlaying = false; }                   // where it is
    void StopAt(int frame);
    int Frame() const { return int(mFrame); }
    bool Playing() const { return mPlaying; }
    void Advance(double seconds) override;
    double Width() const override;                      // as authored, whatever it draws
    double Height() const override;

    std::shared_ptr<ClipFile> file;
protected:
    Rect OwnBounds() const override;
    void Paint(Painter&) override;
private:
    double mFrame = 1;
    BitmapRef mImage;
    bool mPlaying = false;
};

}
