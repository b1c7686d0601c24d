#include "cEffect.h"

// `done` comes at the end of an effect that has one.
static ui::Ref<cKivoSwf> show(ui::Node& layer, const cEffectDef& def, const cEffectPlace& place, std::function<void(cKivoSwf&)> done) {
    auto start = [def, place, done = std::move(done)](cKivoSwf& clip) {
        if (!clip.HasClip()) return;
        clip.SetLoadedCB(nullptr);                      // once is enough
        clip.visible = true;
        clip.scaleX = clip.scaleY = place.Scale;
        clip.x = place.X - (place.IsMiddle ? clip.Width() / 2 : 0);
        clip.y = place.Y - (place.IsMiddle ? clip.Height() / 2 : 0);
        if (def.Seconds > 0) clip.PlayForDuration(def.Seconds, done);
        else clip.Play();
    };
    auto clip = layer.Add(cGlobals::SwfCache->GetSwf(def.Path, start));
    start(*clip);
    return clip;
}

void playEffect(ui::Node& layer, const cEffectDef& def, cEffectPlace place) {
    if (!def.IsOn()) return;
    show(layer, def, place, [](cKivoSwf& played) {
        ui::Ref<cKivoSwf> clip(&played);
        SafeCleanUpSwf(clip);
    });
}

void cEffect::Play(ui::Node& layer, const cEffectDef& def, cEffectPlace place, std::function<void()> done) {
    Stop();
    auto ended = [this, done = std::move(done)] {
        Stop();
        if (done) done();
    };
    if (def.IsOn()) mClip = show(layer, def, place, [ended](cKivoSwf&) { ended(); });
    else ended();
}
