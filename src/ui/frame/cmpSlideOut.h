#pragma once
#include "cKivoSwf.h"
#include "cServiceResult.h"
#include "cmpPopup.h"

// Base of the notices that slide in at the lower right: each tells the server of a goal that the player has reached, stays
// for a moment and makes room for the next one. Derived ones put their texts on the background.
class cmpSlideOut : public cmpPopup {
public:
    void CleanUp() override;

protected:
    struct cLook {
        std::string BackgroundName, IconName, EffectPath;
        double IconX;
        int Sound;
    };
    explicit cmpSlideOut(const cLook&);
    // Calls back with the server's answer.
    virtual void Report(std::function<void(const cServiceResult&)> answered) = 0;
    virtual void OpenScreen() = 0;                      // that has more to tell

    const ui::Ref<cKivoImage> mBgImage;

private:
    void Reported();
    void ShowIcon();
    void Clicked();
    double Whiteness() const { return mWhiteness; }
    void SetWhiteness(double);

    const std::string mEffectPath;
    const int mSound;
    ui::Ref<cKivoImage> mIcon;
    ui::Ref<cKivoSwf> mBlingSwf;
    double mWhiteness = 0;                              // of the icon
};
