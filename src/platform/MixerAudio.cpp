#include "Audio.h"
#include "cGameError.h"
#include <SDL_mixer.h>
#include <algorithm>
#include <atomic>
#include <cmath>
#include <unordered_map>
#include <utility>

namespace ui {

namespace {

class MixerAudio : public Audio {
public:
    static constexpr int RATE = 44100, CHANNELS = 2, BYTES_A_SECOND = RATE * CHANNELS * 2;

    ~MixerAudio() override {
        StopMusic();
        Mix_HaltChannel(-1);
        for (auto& [file, effect] : mEffects) Mix_FreeChunk(effect.all);
        Mix_CloseAudio();
    }

    void Play(const File& file, double from) override {
        auto [found, isNew] = mEffects.try_emplace(file);
        Effect& effect = found->second;
        if (isNew) {
            effect.all = Mix_LoadWAV_RW(SDL_RWFromConstMem(file->data(), int(file->size())), 1);
            effect.channel = int(mEffects.size()) - 1;
            Mix_AllocateChannels(int(mEffects.size()));
            if (!effect.all) throw cGameError(std::string("A sound cannot be decoded: ") + Mix_GetError());
        }
        if (!effect.all) return;                        // it has been reported
        Mix_HaltChannel(effect.channel);
        Uint32 skipped = std::min(effect.all->alen, Uint32(std::max(from, 0.) * BYTES_A_SECOND) / 4 * 4);
        effect.part = {0, effect.all->abuf + skipped, effect.all->alen - skipped, MIX_MAX_VOLUME};
        Mix_PlayChannel(effect.channel, &effect.part, 0);
    }

    void PlayMusic(const File& file, double from, double volume, std::function<void()> ended) override {
        StopMusic();
        mMusic = Mix_LoadMUS_RW(SDL_RWFromConstMem(file->data(), int(file->size())), 1);
        if (!mMusic) throw cGameError(std::string("Music cannot be decoded: ") + Mix_GetError());
        mMusicFile = file;
        MusicVolume(volume);
        Mix_PlayMusic(mMusic, 1);
        if (from > 0) Mix_SetMusicPosition(from);
        mEnded = std::move(ended);
    }

    void MusicVolume(double volume) override { Mix_VolumeMusic(int(std::lround(std::clamp(volume, 0., 1.) * MIX_MAX_VOLUME))); }

    void StopMusic() override {
        mEnded = nullptr;
        if (mMusic) {
            Mix_HaltMusic();
            Mix_FreeMusic(std::exchange(mMusic, nullptr));
        }
        sHasEnded = false;                              // halting sets the mark too
    }

    void Advance(double) override {
        if (!sHasEnded.exchange(false)) return;
        if (auto ended = std::exchange(mEnded, nullptr)) ended();
    }

    static void MarkEnd() { sHasEnded = true; }         // comes on the sound thread

private:
    struct Effect {
        Mix_Chunk* all = nullptr;
        Mix_Chunk part{};
        int channel = 0;
    };
    static inline std::atomic<bool> sHasEnded{false};

    std::unordered_map<File, Effect> mEffects;
    File mMusicFile;                                    // lives as long as its music
    Mix_Music* mMusic = nullptr;
    std::function<void()> mEnded;
};

}

std::unique_ptr<Audio> Audio::Open() {
    if (Mix_OpenAudio(MixerAudio::RATE, AUDIO_S16SYS, MixerAudio::CHANNELS, 1024)) return Silent();
    Mix_HookMusicFinished(MixerAudio::MarkEnd);
    return std::make_unique<MixerAudio>();
}

}
