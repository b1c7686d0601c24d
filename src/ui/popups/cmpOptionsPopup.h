#pragma once
#include "cKivoSwapGrid.h"
#include "frame/cmpPopup.h"

// The player's options and the language. They are saved when the popup is accepted.
class cmpOptionsPopup : public cmpPopup {
public:
    // In a battle there is a row for leaving it. The callback comes once the popup is gone.
    explicit cmpOptionsPopup(std::function<void()> exitBattleCB = nullptr);
    std::string_view ClassName() const override { return "cmpOptionsPopup"; }
    void CleanUp() override;

private:
    void CreateOptions();
    void CreateGuestRow();
    void CreateLanguages();
    void OptionClicked(cComponentData&);
    void LanguageClicked(const std::string& code);
    void Accept();
    void Saved();
    void Close();

    const std::function<void()> mExitBattleCB;
    bool mQuitsBattle = false;
    std::string mLanguage = cGlobals::Language;         // the chosen one
    const ui::Ref<cKivoImage> mBackground;
    cQuorvansKivoFactory mPanelFactory;                 // of what stands on it
    cKivoRows mLanguages;
    ui::Ref<cKivoSwapGrid> mFlags;
};
