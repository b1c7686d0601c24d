#include "cmpNumberNotifier.h"
#include "cardface/cSwfCache.h"

using Look = cQuorvansUiConstants;

cmpNumberNotifier::cmpNumberNotifier(int count) : cKivoContainer(Scale(34), Scale(38)) {
    cQuorvansKivoFactory factory(*this);
    factory.CreateContainer(0, 0, Width(), Height());
    auto badge = factory.CreateImage(0, 0, "news_banner", {}, {.filters = {{Look::DropShadow}}});
    mGlow = badge->Add(cGlobals::SwfCache->GetSwf("assets/swf/newsBanner_glow", [](cKivoSwf& glow) { glow.Play(); }));
    mGlow->x = mGlow->y = 0;
    mGlow->Play();                                      // one from the cache has its animation already
    mCount = badge->AddChildComponent(factory.CreateLabelWithStyle(0, 0, Look::LabelStyleHeaderKelmScot, Scale(24),
        {.text = std::to_string(count)}, {.hAlign = eKivoHAlign::CENTER}));
}

void cmpNumberNotifier::CleanUp() {
    SafeCleanUpSwf(mGlow);
    cKivoContainer::CleanUp();
}
