#pragma once
#include "Clip.h"
#include "cKivoComponent.h"

class cKivoSwf;

struct cKivoSwfOptions {
    std::function<void(cKivoSwf&)> loadedCB;            // each time a clip has come in
    std::optional<double> scale;
    bool updateTopLevelParentAfterLoad = false;         // then places the outermost component around it anew
};

// An animated clip, loaded by its path when nobody has loaded it yet. Its loaded callback always comes later, so that
// the caller can first keep what he has made.
class cKivoSwf : public cKivoComponent {
public:
    explicit cKivoSwf(const std::string& source, bool autoplay = true, cKivoSwfOptions options = {});
    explicit cKivoSwf(std::shared_ptr<ui::ClipFile> clip, bool autoplay = true, cKivoSwfOptions options = {});
    std::string_view ClassName() const override { return "cKivoSwf"; }
    void CleanUp() override;
    void SetSource(const std::string& path);
    void SetClip(std::shared_ptr<ui::ClipFile>);
    void SetLoadedCB(std::function<void(cKivoSwf&)> loadedCB) { mOptions.loadedCB = std::move(loadedCB); }
    bool HasClip() const { return mClip && mClip->file; }
    const std::string& SourceUrl() const { return mUrl; }       // the base name of the clip's file

    // Frames count from 1; 0 stands for the first.
    void Play() { PlayAtFrame(1); }
    void PlayAtFrame(int frame);
    void PlayForDuration(double seconds, std::function<void(cKivoSwf&)> doneCB = nullptr);      // not called if stopped earlier
    void Stop();
    void StopAtFrame(int frame);
    double Width() const override;                      // as authored, times the scale
    double Height() const override;

    bool Autoplay;
    double Volume = 1;                                  // 0 to 1, for sounds in the clip; the format of today's clips has none
private:
    void TellLoaded();

    ui::Ref<ui::Clip> mClip;
    std::string mUrl;
    cKivoSwfOptions mOptions;
    ui::Timer mPlaybackTimer;
};
