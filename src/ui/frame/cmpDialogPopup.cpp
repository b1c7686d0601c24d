#include "cmpDialogPopup.h"
#include "cDefDataMgr.h"
#include "cResourceMgr.h"
#include "cTutorialSequenceMgr.h"
#include "cardface/cSwfCache.h"
#include "frame/shortcuts.h"

using Look = cQuorvansUiConstants;

static constexpr double DIMMED = .5;

static const cDialogDef* dialogDef(int id) {
    if (const cDialogDef* def = game().GetDialogDef(id)) return def;
    throw cGameError("There is no dialog " + std::to_string(id));
}

cmpDialogPopup::cmpDialogPopup(cDialogPopupData data)
    : mData(std::move(data)), mDef(dialogDef(mData.DialogDefId)), mIsOverBattle(mDef->BattleDialog) {
    OverrideBackgroundAlpha = mDef->AllowInput ? 0 : DIMMED;
    StencilComponents = mData.StencilComponents;
    FadeIn = mData.FadeIn;
    if (mIsOverBattle) CreateBattleFrame();
    else CreateStoryFrame();
    mButton = mUiFactory.CreateQuorvansButton(0, 0, Look::BUTTON_SIZE_44_146, [this](cComponentData&) { Next(); }, L("close"),
        {.fontSizeOverride = 26}, {.mouseEnabled = false, .mouseOverSound = cKivoSounds::MOUSE_DEFAULT_MOUSEOVER, .name = "dialog_button",
                                   .visible = mData.CloseButtonVisible});
    mContent->Add(mButton);
    if (mIsOverBattle) {
        mButton->SetAlignmentProperties({.bottom = -43, .hAlign = eKivoHAlign::CENTER, .vAlign = eKivoVAlign::BOTTOM});
        ShowPopupCB = [this] { ShowPage(); };
    } else {
        mButton->SetAlignmentProperties({.bottom = 22, .hAlign = eKivoHAlign::RIGHT, .right = 26, .vAlign = eKivoVAlign::BOTTOM});
        LoadClips();
    }
}

void cmpDialogPopup::CreateStoryFrame() {
    constexpr double WIDTH = 802, HEIGHT = 248, FRAME_X = 190, MARGIN = 32;
    mBody = mUiFactory.CreateContainer((mMainContainer->Width() - WIDTH) / 2, (mMainContainer->Height() - HEIGHT) / 2, WIDTH, HEIGHT);
    mSpeaker = mBody->Add(ui::New<cKivoContainer>(WIDTH, HEIGHT));
    mFrame = mUiFactory.CreateImage(FRAME_X, 0, "dialog_frame", {}, {.visible = false});
    mContent = mBody->Add(ui::New<cKivoContainer>(mFrame->Width(), mFrame->Height()));
    mContent->x = FRAME_X;
    mContent->alpha = 0;
    mLabel = mUiFactory.CreateLabel(MARGIN, 18, "Komika", 24,
        {.fontColor = Look::COLOR_BLACK, .maxTextWidth = int(mFrame->Width() - 2 * MARGIN) + 2, .textAlign = ui::TextStyle::Justify, .verticalSpacing = -5});
    mContent->Add(mLabel);
}

void cmpDialogPopup::CreateBattleFrame() {
    cResourceMgr& assets = cResourceMgr::GetInstance();
    const ui::BitmapRef panel = assets.getBitmapAsset("tutorial_textFrame"), pointer = assets.getBitmapAsset("tutorial_textFrame_direction");
    if (!panel || !pointer) throw cGameError("The frame of battle dialogs has no pictures");
    constexpr int OVERLAP = 4, FROM_RIGHT = 30;
    auto composed = std::make_shared<ui::Bitmap>(panel->w, panel->h + pointer->h - OVERLAP);
    const auto draw = [&composed](const ui::Bitmap& part, double x, double y) {
        composed->Draw(part, {0, 0, double(part.w), double(part.h)}, {x, y, double(part.w), double(part.h)});
    };
    draw(*panel, 0, pointer->h - OVERLAP);
    draw(*pointer, panel->w - FROM_RIGHT - pointer->w, 0);

    const double width = composed->w, height = composed->h, textY = pointer->h + 8;
    mBody = mUiFactory.CreateContainer((mMainContainer->Width() - width) / 2, (mMainContainer->Height() - height) / 2, width, height);
    mFrame = mUiFactory.CreateImageFromBitmapData(0, 0, composed);
    mFrame->visible = false;
    mContent = mBody->Add(ui::New<cKivoContainer>(width, height));
    mContent->alpha = 0;
    constexpr int TEXT_WIDTH = 351 - 50;
    mLabel = mUiFactory.CreateLabel((width - TEXT_WIDTH) / 2, textY + 10, "Komika", 20,
        {.fontColor = Look::COLOR_BLACK, .maxTextWidth = TEXT_WIDTH, .textAlign = ui::TextStyle::Justify, .verticalSpacing = -6});
    mContent->Add(mLabel);
}

void cmpDialogPopup::CleanUp() {
    timer().KillTweens(this);
    ReturnClips();
    cmpPopup::CleanUp();
}

void cmpDialogPopup::ReturnClips() {
    for (auto& clip : mClips) SafeCleanUpSwf(clip);
}

void cmpDialogPopup::LoadClips() {
    ReturnClips();
    mIsIdling = false;
    mAwaitsClips = true;
    static constexpr std::array<const char*, CLIPS> endings{"_intro", "_idle", "_outro"};
    const std::string speaker = "assets/swf/hero_dialogs/hero_dialog_" + std::to_string(mDef->Dialog.at(mNextPage).HeroId);
    for (std::size_t i = 0; i < CLIPS; ++i) {
        const auto loaded = Bind([this](cKivoSwf& clip) {
            if (!mAwaitsClips) return;                  // clips that were there already tell it again
            clip.visible = false;
            mAwaitsClips = !std::ranges::all_of(mClips, [](const auto& other) { return other && other->HasClip(); });
            ShowPage();
        });
        mClips[i] = cGlobals::SwfCache->GetSwf(speaker + endings[i], loaded);
        mSpeaker->Add(mClips[i]);
        if (mClips[i]->HasClip()) loaded(*mClips[i]);
    }
}

// ---- pages

void cmpDialogPopup::Align(const cDialogPanelDef& page) {
    const auto place = [](std::string_view align, std::string_view far, int offset, double rest) {
        return align == far ? rest - Scale(offset) : Scale(offset) + (align == "CENTER" ? rest / 2 : 0);
    };
    mBody->x = place(page.HorizontalAlign, "RIGHT", page.HorizontalOffset, mMainContainer->Width() - mBody->Width());
    mBody->y = place(page.VerticalAlign, "BOTTOM", page.VerticalOffset, mMainContainer->Height() - mBody->Height());
}

static std::string escaped(const std::string& text) {
    std::string result;
    for (char c : text) result += c == '<' ? "&lt;" : c == '&' ? "&amp;" : std::string(1, c);
    return result;
}

std::string withLargeInitial(const std::string& text, double size) {
    std::size_t first = text.find_first_not_of('(') + 1;                // a bracket belongs to its letter
    while (first < text.size() && (text[first] & 0xC0) == 0x80) ++first;            // in UTF-8
    return "<font face=\"KelmScot\" size=\"" + std::to_string(int(size)) + "\">" + escaped(text.substr(0, first)) + "</font>" + escaped(text.substr(first));
}

void cmpDialogPopup::SetPageText(const std::string& text) {
    const std::string words = replaceFirst(replaceFirst(text, "[click]", L("click")), "[click_lower]", L("click_lower"));
    mLabel->SetHtmlText(withLargeInitial(words, mLabel->FontSize() + (mIsOverBattle ? 5 : 6)));
}

void cmpDialogPopup::ShowPage() {
    if (mAwaitsClips) return;                           // the speaker comes first
    const cDialogPanelDef& page = mDef->Dialog.at(mNextPage);
    Align(page);
    const std::string text = L("dialog_" + std::to_string(mDef->DefId) + "_" + std::to_string(mNextPage++));
    const bool isLast = mNextPage == mDef->Dialog.size();
    if (auto* caption = dynamic_cast<cKivoLabel*>(mButton->Find("label")))
        caption->SetText(!page.ButtonTextOverrideToken.empty() ? L(page.ButtonTextOverrideToken)
                         : L(isLast ? "dialog_popup_close_button" : "dialog_popup_next_button"));
    mButton->pointer = false;
    if (!mData.UpdateExistingPopup) {
        SetPageText(text);
        return OpenFrame();
    }
    constexpr double FADE = .3;
    mButton->alpha = 0;
    mFrame->visible = true;
    FrameSize() = 1;
    Idle();
    timer().Animate(mContent, FADE).To<&ui::Node::alpha>(0).Done(Bind([this, text] {
        SetPageText(text);
        mButton->pointer = true;
        timer().Animate(mContent, FADE).To<&ui::Node::alpha>(1);
        timer().Animate(mButton, FADE).To<&ui::Node::alpha>(1).Delay(2 * FADE);
    }));
}

void cmpDialogPopup::OpenFrame() {
    constexpr double ENTRANCE = .14, GROW = .16, PAUSE = .08, FADE = .08;
    const double start = mIsIdling ? GROW : ENTRANCE;
    mContent->alpha = 0;
    mFrame->visible = true;
    if (mIsIdling) GrowFrame(0, GROW);
    else {
        FrameSize() = 0;
        PlayClip(INTRO);
    }
    GrowFrame(1, GROW).Delay(start);
    timer().Animate(mContent, FADE).To<&ui::Node::alpha>(1).Delay(start + GROW + PAUSE).Done(Bind([this] {
        mButton->pointer = true;
        Idle();
    }));
}

ui::Tween<cKivoImage> cmpDialogPopup::GrowFrame(double size, double seconds) {
    auto growing = timer().Animate(mFrame, seconds);
    return mIsOverBattle ? growing.To<&ui::Node::scaleY>(size) : growing.To<&ui::Node::scaleX>(size);
}

void cmpDialogPopup::PlayClip(eClip played) {
    if (mIsOverBattle) return;
    for (const auto& clip : mClips) clip->visible = clip == mClips[played];
    mClips[played]->Play();
}

void cmpDialogPopup::Idle() {
    if (mIsIdling || mIsOverBattle) return;
    mIsIdling = true;
    PlayClip(IDLE);
}

void cmpDialogPopup::Next() {
    mButton->pointer = false;                           // a second tap is not meant for what comes next
    if (mNextPage >= mDef->Dialog.size()) return CloseClicked();
    cKivoSounds::Play(cKivoSounds::MOUSE_DEFAULT_CLICK);
    mData.UpdateExistingPopup = false;
    if (mIsOverBattle) ShowPage();
    else LoadClips();
}

void cmpDialogPopup::UpdatePopupData(cDialogPopupData data) {
    timer().KillTweens(this);
    data.FadeOut = mData.FadeOut;
    mData = std::move(data);
    mDef = dialogDef(mData.DialogDefId);
    mNextPage = 0;
    mButton->visible = mData.CloseButtonVisible;
    popups().ChangeDimming(mDef->AllowInput ? 0 : std::max(OverrideBackgroundAlpha, DIMMED), mData.StencilComponents);
    ShowPage();
}

// ---- the end

void cmpDialogPopup::CloseClicked() {
    cKivoSounds::Play(cKivoSounds::MOUSE_DEFAULT_CLICK);
    timer().KillTweens(this, true);
    if (mData.TutorialWaitForCloseClicked) cGlobals::TutorialSequenceMgr->ActionComplete();
    else PlayExit();
}

void cmpDialogPopup::TutorialClosePopup(std::function<void()> closedCB) {
    timer().KillTweens(this);
    mIsClosedByTutorial = true;
    mData.ClosedCB = std::move(closedCB);
    PlayExit();
}

void cmpDialogPopup::PlayExit() {
    constexpr double SHRINK = .15;
    mButton->pointer = false;
    mContent->visible = false;
    mAwaitsClips = false;
    PlayClip(OUTRO);
    GrowFrame(0, SHRINK).Done(Bind([this] {
        if (mData.FadeOut <= 0 || !Parent()) return Close();
        timer().Animate(Parent(), mData.FadeOut).To<&ui::Node::alpha>(0).Ease(ui::ease::CubicInOut).Done(Bind([this] { Close(); }));
    }));
}

void cmpDialogPopup::Close() {
    const ui::Ref<cmpDialogPopup> hold = this;
    const bool isClosedByTutorial = mIsClosedByTutorial;
    const auto closed = mData.ClosedCB;
    popups().CloseGenericKivoComponentPopup();
    if (closed) closed();
    if (!isClosedByTutorial) popups().ShowNextPopup();
}
