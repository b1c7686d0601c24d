#include "cmpCoinTossPopup.h"
#include "blink.h"
#include "cBattleMgr.h"
#include "cResourceMgr.h"
#include "cUtils.h"
#include "cardface/cSwfCache.h"
#include "frame/shortcuts.h"

using Look = cQuorvansUiConstants;

static constexpr double MESSAGE_TOP = 504;

cmpCoinTossPopup::cmpCoinTossPopup(eTeam starting, std::function<void()> closedCB, bool isLivePlay)
    : mIsLivePlay(isLivePlay), mClosedCB(std::move(closedCB)) {
    const bool isMyTurn = starting == cBattleMgr::MY_TEAM;
    CreateMessage(isMyTurn);
    CreateBanner(mMessage->Width());
    mOverlay = mUiFactory.CreateRectangle(0, 0, mMainContainer->Width(), mMainContainer->Height(), {.outlineThickness = 0}, {.alpha = 0});
    mOverlay->SetIsButton(true);
    const std::string side = isMyTurn ? "coinToss_left_win" : "coinToss_right_win";
    mToss = CreateClip(side);
    mIdle = CreateClip(side + "_idle");
    StartCoinToss();
}

void cmpCoinTossPopup::CleanUp() {
    SafeCleanUpSwf(mToss);
    SafeCleanUpSwf(mIdle);
    cmpPopup::CleanUp();
    // Taken away before its time, it must not keep the battle waiting.
    if (const auto closed = std::exchange(mClosedCB, nullptr)) timer().After(0, closed);
}

void cmpCoinTossPopup::CreateBanner(double messageWidth) {
    constexpr double TOP = 173, TITLE_SIZE = 36, MESSAGE_ENDS = 1.5;
    const auto title = mUiFactory.CreateLabelWithStyle(0, 0, Look::LabelStyleHeaderKelmScot, TITLE_SIZE, {.text = L("coin_toss_popup_title")},
        {.hAlign = eKivoHAlign::CENTER, .vAlign = eKivoVAlign::CENTER});
    const double end = Look::HeaderBannerThreeSliceDef.MiddleSliceOffsetX;
    const auto banner = mUiFactory.CreateThreeSliceImage(0, TOP, Look::HeaderBannerThreeSliceDef,
        std::max(messageWidth + MESSAGE_ENDS * end, title->Width() + 2 * end), {}, {.filters = std::vector{Look::DropShadow}, .hAlign = eKivoHAlign::CENTER});
    banner->colour = Look::STAR_COLOR_TRANSFORMS(eRarities::RARE);
    mMainContainer->AddChildComponent(title);           // over the banner, whose colour is not for it
    title->SetVerticalAlignment(eKivoVAlign::NONE);
    title->y = TOP + (banner->Height() - title->Height()) / 2;
}

void cmpCoinTossPopup::CreateMessage(bool isMyTurn) {
    constexpr double WIDER = 1.45, RESULT_SIZE = 30, PROMPT_SIZE = 20;
    mMessage = mUiFactory.CreateImageFromBitmapData(0, mMainContainer->Height(),
        cResourceMgr::GetInstance().getBitmapAssetScaled("cointoss_messagebox", WIDER, 1), {}, {.hAlign = eKivoHAlign::CENTER});
    const cKivoOptions centred{.hAlign = eKivoHAlign::CENTER};
    const auto result = mUiFactory.CreateLabelWithStyle(0, 0, Look::LabelStyleHeaderKelmScot, RESULT_SIZE,
        {.fontColor = Look::COLOR_GOLDEN_YELLOW, .text = L(isMyTurn ? "coin_toss_popup_you_go_first_text" : "coin_toss_popup_they_go_first_text")}, centred);
    mPrompt = mUiFactory.CreateLabelWithStyle(0, 0, Look::LabelStyleBodyKomika, PROMPT_SIZE,
        {.text = ReplaceClickText(L("coin_toss_popup_click_to_continue"))}, centred);
    mMessage->AddChildComponent(mUiFactory.CreateVGroup(0, 0, {result, mPrompt}, 0,
        {.hAlign = eKivoHAlign::CENTER, .vAlign = eKivoVAlign::CENTER}));
}

ui::Ref<cKivoSwf> cmpCoinTossPopup::CreateClip(const std::string& name) {
    constexpr double TOP = 282;
    const auto clip = cGlobals::SwfCache->GetSwf("assets/swf/" + name, Bind([this](cKivoSwf&) { StartCoinToss(); }));
    clip->SetAlignmentProperties({.hAlign = eKivoHAlign::CENTER, .top = TOP, .vAlign = eKivoVAlign::TOP});
    clip->pointer = clip->pointerChildren = false;
    clip->visible = false;
    return mMainContainer->AddChildComponent(clip);
}

void cmpCoinTossPopup::StartCoinToss() {
    constexpr double DELAY = 2.25, SLIDE = 1;
    if (mState != LOADING || !mToss || !mToss->HasClip() || !mIdle || !mIdle->HasClip()) return;
    mState = TOSSING;
    for (const auto& clip : {mToss, mIdle}) clip->Redraw();             // they know their width only now
    mToss->visible = true;
    mToss->Play();
    timer().Animate(mMessage, SLIDE).To<&ui::Node::y>(MESSAGE_TOP).Ease(ui::ease::BackInOut()).Delay(DELAY)
        .Done([this] { CoinTossCompleteCB(); });
    mOverlay->SetCustomClickCB([this](cComponentData&) {
        if (mState == TOSSING) CoinTossCompleteCB();
        else Leave();
    });
}

void cmpCoinTossPopup::CoinTossCompleteCB() {
    mState = WAITING;
    timer().KillTweens(mMessage);
    mMessage->y = MESSAGE_TOP;
    mToss->visible = false;
    mToss->Stop();
    mIdle->visible = true;
    mIdle->Play();
    if (mIsLivePlay) Leave();                           // neither player waits for the other's tap
    else blink(*mPrompt);
}

void cmpCoinTossPopup::Leave() {
    constexpr double SECONDS = .65, SINK = .9;
    mState = LEAVING;
    timer().KillTweens(mPrompt);
    mPrompt->alpha = 1;
    mOverlay->pointer = false;
    timer().Animate(mMainContainer, SECONDS).To<&ui::Node::alpha>(0).To<&ui::Node::y>(mMainContainer->Height() * SINK).Done([this] {
        const auto closed = std::exchange(mClosedCB, nullptr);
        popups().CloseGenericKivoComponentPopup();
        if (closed) closed();
    });
}
