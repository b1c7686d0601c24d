#include "Audio.h"
#include <mpg123.h>
#include <utility>

namespace ui {

static double secondsOf(const std::string& mp3) {       // counts the frames, without decoding them
    std::unique_ptr<mpg123_handle, void (*)(mpg123_handle*)> reader(mpg123_new(nullptr, nullptr), mpg123_delete);
    mpg123_param(reader.get(), MPG123_ADD_FLAGS, MPG123_QUIET, 0);
    mpg123_open_feed(reader.get());
    mpg123_feed(reader.get(), reinterpret_cast<const unsigned char*>(mp3.data()), mp3.size());
    double seconds = 0;
    for (int result; (result = mpg123_framebyframe_next(reader.get())) == MPG123_OK || result == MPG123_NEW_FORMAT;) {
        mpg123_frameinfo frame;
        if (mpg123_info(reader.get(), &frame) == MPG123_OK && frame.rate > 0) seconds += double(mpg123_spf(reader.get())) / double(frame.rate);
    }
    return seconds;
}

namespace {

class SilentAudio : public Audio {
public:
    void Play(const File&, double) override {}

    void PlayMusic(const File& file, double from, double, std::function<void()> ended) override {
        mEnded = std::move(ended);
        mRest = secondsOf(*file) - from;
    }

    void MusicVolume(double) override {}
    void StopMusic() override { mEnded = nullptr; }

    void Advance(double seconds) override {
        mRest -= seconds;
        if (mRest > 0) return;
        if (auto ended = std::exchange(mEnded, nullptr)) ended();
    }

private:
    std::function<void()> mEnded;
    double mRest = 0;
};

}

std::unique_ptr<Audio> Audio::Silent() { return std::make_unique<SilentAudio>(); }

}
