#pragma once
#include "accountForm.h"
#include "frame/cmpPopup.h"

// Makes a new account, over the login screen.
class cmpRegisterPlayerPopup : public cmpPopup {
public:
    explicit cmpRegisterPlayerPopup(const accountForm::cTyped& typed = {});
    std::string_view ClassName() const override { return "cmpRegisterPlayerPopup"; }
    static bool IsEmail(const std::string& text);       // whether it is an address

private:
    struct cField {
        ui::Ref<cKivoTextInput> Box;
        ui::Ref<cKivoImage> Mark;
        std::string Text() const { return Box->Text(); }
        void Show(bool isValid);                        // no mark while nothing is typed
    };
    void CreateFrame();
    void CreateFields();
    cField AddField(double y, const char* captionKey, bool isPassword);
    void Enter();
    void ValidateInput();
    void OkayClickedCB();
    void RegisterCB(const cServiceResult& result);

    ui::Ref<cKivoImage> mRegisterFairyImage;
    ui::Ref<cKivoContainer> mFrameContainer;
    cField mEmail, mPassword, mConfirm;
    ui::Ref<cKivoLabel> mEmailLabel;
    ui::Ref<cKivoImage> mOkayButton;
};
