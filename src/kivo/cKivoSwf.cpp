#include "cKivoSwf.h"
#include "App.h"
#include "cResourceMgr.h"

cKivoSwf::cKivoSwf(std::shared_ptr<ui::ClipFile> clip, bool autoplay, cKivoSwfOptions options)
    : Autoplay(autoplay), mClip(Add(ui::New<ui::Clip>())), mOptions(std::move(options)) {
    pointer = mClip->pointer = false;                   // clips lie over what is to be clicked
    if (mOptions.scale) scaleX = scaleY = *mOptions.scale;
    if (clip) SetClip(std::move(clip));
}

cKivoSwf::cKivoSwf(const std::string& source, bool autoplay, cKivoSwfOptions options) : cKivoSwf(std::shared_ptr<ui::ClipFile>(), autoplay, std::move(options)) {
    SetSource(source);
}

void cKivoSwf::CleanUp() {
    Stop();
    mClip = nullptr;
    cKivoComponent::CleanUp();
}

void cKivoSwf::SetSource(const std::string& path) {
    mUrl = path.substr(path.rfind('/') + 1);
    auto& assets = cResourceMgr::GetInstance();
    if (auto clip = assets.getSwfAsset(mUrl)) return SetClip(std::move(clip));
    assets.LoadAssets({path + ".clip"}, Bind([this, awaited = mUrl](bool) {
        if (awaited == mUrl) SetClip(cResourceMgr::GetInstance().getSwfAsset(awaited));
    }));
}

void cKivoSwf::SetClip(std::shared_ptr<ui::ClipFile> clip) {
    if (CleanedUp()) return;
    Stop();
    mClip->file = std::move(clip);
    if (!HasClip()) return;
    mClip->StopAt(1);
    if (Autoplay) Play();
    ui::App::Current().time.After(this, 0, [this] { TellLoaded(); });
}

void cKivoSwf::TellLoaded() {
    if (auto callback = mOptions.loadedCB) callback(*this);
    if (mOptions.updateTopLevelParentAfterLoad) GetTopLevelParentComponent()->UpdatePosition();
}

void cKivoSwf::PlayAtFrame(int frame) {
    if (HasClip()) mClip->Play(frame);
}

void cKivoSwf::PlayForDuration(double seconds, std::function<void(cKivoSwf&)> doneCB) {
    if (!HasClip()) return;
    mPlaybackTimer.Cancel();
    mPlaybackTimer = ui::App::Current().time.After(this, seconds, [this, doneCB = std::move(doneCB)] {
        Stop();
        if (doneCB) doneCB(*this);
    });
    Play();
}

void cKivoSwf::Stop() {
    mPlaybackTimer.Cancel();
    if (HasClip()) mClip->Stop();
}

void cKivoSwf::StopAtFrame(int frame) {
    mPlaybackTimer.Cancel();
    if (HasClip()) mClip->StopAt(frame);
}

double cKivoSwf::Width() const { return HasClip() ? mClip->Width() * std::abs(scaleX) : 0; }
double cKivoSwf::Height() const { return HasClip() ? mClip->Height() * std::abs(scaleY) : 0; }
