#include "cmpTipIcon.h"
#include "cUtils.h"
#include "cardface/cSwfCache.h"

cmpTipIcon::cmpTipIcon(std::function<void()> clickCB) : cBattleWidget(CMP_WIDTH, CMP_HEIGHT), mClickCB(std::move(clickCB)) {
    mIdleSwf = AddSwf("assets/swf/tip_idle");
    mIntroSwf = AddSwf("assets/swf/tip_intro");
    mArea = mUiFactory.CreateRectangle(0, 0, CMP_WIDTH, CMP_HEIGHT, {.fillAlpha = 0, .outlineThickness = 0}, {.visible = false});
    mArea->hand = true;
    mArea->MouseOverSound = cKivoSounds::MOUSE_DEFAULT_MOUSEOVER;
    mArea->SetCustomClickCB([this](cComponentData&) { Clicked(); });
    mArea->SetTooltip(cQuorvansKivoFactory::CreateCustomTooltip(ReplaceClickText(L("battle_tooltip_tips"))));
}

void cmpTipIcon::CleanUp() {
    SafeCleanUpSwf(mIdleSwf);
    SafeCleanUpSwf(mIntroSwf);
    mClickCB = nullptr;
    cBattleWidget::CleanUp();
}

ui::Ref<cKivoSwf> cmpTipIcon::AddSwf(const std::string& path) {
    auto swf = Add(cGlobals::SwfCache->GetSwf(path, [this](cKivoSwf&) { SwfLoaded(); }));
    swf->visible = false;
    swf->scaleX = swf->scaleY = 1;
    swf->x = swf->y = 0;
    return swf;
}

void cmpTipIcon::SwfLoaded() {
    if (std::exchange(mIsWanted, false)) ShowTip();
}

void cmpTipIcon::ShowTip() {
    constexpr double SECONDS = 2;
    if (mArea->visible) return;
    if (!mIdleSwf->HasClip() || !mIntroSwf->HasClip()) {
        mIsWanted = true;
        return;
    }
    mArea->visible = mIntroSwf->visible = true;
    mIntroSwf->PlayForDuration(SECONDS, [this](cKivoSwf&) { ShowIdle(); });
}

void cmpTipIcon::ShowIdle() {
    mIntroSwf->visible = false;
    mIdleSwf->visible = true;
    mIdleSwf->Play();
}

void cmpTipIcon::HideTip() {
    mIsWanted = false;
    mIntroSwf->Stop();
    mArea->visible = mIdleSwf->visible = mIntroSwf->visible = false;
}

void cmpTipIcon::Clicked() {
    if (!mIdleSwf->visible) return;                     // not while it is being announced
    cKivoSounds::Play(cKivoSounds::MOUSE_DEFAULT_CLICK);
    if (auto callback = mClickCB) callback();
}
