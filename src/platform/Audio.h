#pragma once
#include <functional>
#include <memory>
#include <string>

namespace ui {

// One music track, and any number of effects, each sounding once at a time.
class Audio {
public:
    using File = std::shared_ptr<const std::string>;    // bytes of an MP3; music streams from them
    static std::unique_ptr<Audio> Open();               // silent where there is no sound device
    static std::unique_ptr<Audio> Silent();             // its music lasts as long as it would sound

    virtual ~Audio() = default;
    virtual void Play(const File&, double from = 0) = 0;                // a file that still sounds starts again
    virtual void PlayMusic(const File&, double from, double volume, std::function<void()> ended) = 0;
    virtual void MusicVolume(double) = 0;               // 0 mutes, the track runs on
    virtual void StopMusic() = 0;                       // does not call `ended`
    virtual void Advance(double seconds) = 0;           // calls `ended` when it is time
};

}
