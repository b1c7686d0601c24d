#include "Clip.h"
#include "Painter.h"

namespace ui {

Clip::Clip(std::shared_ptr<ClipFile> played) : file(std::move(played)) { mAdvances = true; }

void Clip::Play(int from) {
    StopAt(from);
    mPlaying = true;
}

void Clip::StopAt(int frame) {
    mFrame = std::clamp(frame, 1, file ? file->frames : 1);
    mPlaying = false;
}

void Clip::Advance(double seconds) {
    if (mPlaying && file) mFrame = 1 + std::fmod(mFrame - 1 + seconds * file->rate, file->frames);
}

double Clip::Width() const { return file ? file->width * std::abs(scaleX) : 0; }
double Clip::Height() const { return file ? file->height * std::abs(scaleY) : 0; }
Rect Clip::OwnBounds() const { return file ? Rect{0, 0, file->width, file->height} : Rect{}; }

void Clip::Paint(Painter& painter) {
    if (!file) return;
    double density = painter.DensityFor(mImage);
    mImage = file->Frame(Frame(), density);
    painter.Image(mImage, OwnBounds());
}

}
