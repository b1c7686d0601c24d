#pragma once
#include "cKivoSwf.h"
#include "frame/cmpPopup.h"

// The moment between a search and what it turns up. It ends by itself, also where its picture is missing.
class cmpSearchingPopup : public cmpPopup {
public:
    explicit cmpSearchingPopup(double seconds);
    std::string_view ClassName() const override { return "cmpSearchingPopup"; }
    void CleanUp() override;

private:
    void ShowPicture();

    ui::Ref<cKivoContainer> mContent;
    ui::Ref<cKivoSwf> mPicture;
};
