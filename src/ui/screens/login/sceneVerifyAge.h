#pragma once
#include "accountForm.h"
#include "frame/sceneBase.h"

using scenedataVerifyAge = scenedataAccount<cVerifyAgeForm>;

// The first question to whoever registers by a link. He may choose his language, too.
class sceneVerifyAge : public sceneBase {
public:
    explicit sceneVerifyAge(std::shared_ptr<scenedataVerifyAge> data);
    std::string_view ClassName() const override { return "sceneVerifyAge"; }

private:
    void CreateCheckBox();
    void CheckBoxClickedCB();
    void LanguageClickedCB(const std::string& code);
    void OkClickedCB();

    const scenedataVerifyAge& mData;
    ui::Ref<cKivoImage> mCheckBoxImage, mOkButton;
    bool mAgeVerified = false;
};
