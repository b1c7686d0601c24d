#pragma once
#include "cDialogDef.h"
#include "cKivoSwf.h"
#include "cmpPopup.h"

struct cDialogPopupData {
    explicit cDialogPopupData(int dialogDefId) : DialogDefId(dialogDefId) {}
    int DialogDefId;
    std::function<void()> ClosedCB;
    bool CloseButtonVisible = true;
    std::vector<std::string> StencilComponents;         // of the screen below that stay bright
    double FadeIn = 0, FadeOut = 0;                     // seconds, of the black around it
    bool UpdateExistingPopup = false;                   // the text changes in place
    bool TutorialWaitForCloseClicked = false;           // then the button only tells the tutorial
};

// Somebody of the story speaks, page after page. Over a battle there is a small frame without the speaker.
class cmpDialogPopup : public cmpPopup {
public:
    explicit cmpDialogPopup(cDialogPopupData data);
    std::string_view ClassName() const override { return "cmpDialogPopup"; }
    void CleanUp() override;
    void UpdatePopupData(cDialogPopupData data);        // another dialog in the same popup
    void TutorialClosePopup(std::function<void()> closedCB);        // without showing the next popup

private:
    void CreateStoryFrame();
    void CreateBattleFrame();
    void LoadClips();
    void ReturnClips();
    void ShowPage();
    void Align(const cDialogPanelDef& page);
    void SetPageText(const std::string& text);
    void OpenFrame();
    void Next();
    void CloseClicked();
    void PlayExit();
    void Close();
    double& FrameSize() { return mDef->BattleDialog ? mFrame->scaleY : mFrame->scaleX; }

    cDialogPopupData mData;
    const cDialogDef* mDef;
    std::size_t mNextPage = 0;
    bool mIsClosedByTutorial = false, mIsIdling = false, mAwaitsClips = false;
    ui::Ref<cKivoContainer> mBody, mSpeaker, mContent;  // what is aligned; the clips; text and button
    ui::Ref<cKivoImage> mFrame, mButton;
    ui::Ref<cKivoLabel> mLabel;
    enum eClip { INTRO, IDLE, OUTRO, CLIPS };
    std::array<ui::Ref<cKivoSwf>, CLIPS> mClips;
};

// A picture that fades into the next one.
class cmpFadeImage : public cKivoContainer {
public:
    explicit cmpFadeImage(const std::string& imageName);
    std::string_view ClassName() const override { return "cmpFadeImage"; }
    void FadeToImage(const std::string& imageName);     // nothing when it is the one shown
    void FadeToBitmapData(const ui::BitmapRef& bitmap);
private:
    std::string mImageName;
    ui::Ref<cKivoImage> mBack, mFront;
};
