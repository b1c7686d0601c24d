#include "cmpLightBeads.h"

static constexpr double CLIP_WIDTH = 100, CLIP_HEIGHT = 18;

cmpLightBeads::cmpLightBeads(double sizeX, double sizeY, std::uint32_t lightColour) : cKivoContainer(Scale(CLIP_WIDTH) * sizeX, Scale(CLIP_HEIGHT) * sizeY) {
    SetLight(lightColour);
    pointer = pointerChildren = false;
    const auto play = [sizeX, sizeY](cKivoSwf& clip) {
        clip.scaleX = Scale(sizeX), clip.scaleY = Scale(sizeY);
        clip.x = clip.y = 0;
        clip.Play();
    };
    mClip = Add(cGlobals::SwfCache->GetSwf("assets/swf/ladderButton_lightbeads", play));
    if (mClip->HasClip()) play(*mClip);
}

void cmpLightBeads::SetLight(std::uint32_t lightColour) {
    const auto channel = [lightColour](int shift) { return float(lightColour >> shift & 255); };
    colour = {.mul{0, 0, 0, 1}, .add{channel(16), channel(8), channel(0), 0}};
}

void cmpLightBeads::CleanUp() {
    SafeCleanUpSwf(mClip);
    cKivoContainer::CleanUp();
}
