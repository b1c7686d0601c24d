#pragma once
#include "cmpCardPoolPopup.h"

// The player opens the packs that he is dealt, one after the other, and goes on to build his deck.
class cmpSealedCardPoolPopup : public cmpCardPoolPopup {
public:
    cmpSealedCardPoolPopup(std::vector<std::vector<int>> packContents, std::vector<int> packDefIds);
    std::string_view ClassName() const override { return "cmpSealedCardPoolPopup"; }

private:
    ui::Ref<cKivoImage> CreateButton(double x, const char* look, const char* textKey, void (cmpSealedCardPoolPopup::*clicked)());
    std::int64_t EndTime() const override;
    void ShowNextPack();
    void Appear(cKivoImage& button);
    void OpenNextClicked();
    void BuildDeckClicked();

    const std::vector<std::vector<int>> mPackContents;
    const std::vector<int> mPackDefIds;
    std::size_t mPackIndex = 0;                         // of the next one to open
    ui::Ref<cKivoImage> mOpenNextButton, mSkipButton;
};
