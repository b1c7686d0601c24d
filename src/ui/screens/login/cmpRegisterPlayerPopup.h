#pragma once
#include "accountForm.h"
#include "frame/cmpPopup.h"

// Makes a new account, over the login screen.
class cmpRegisterPlayerPopup : public cmpPopup {
public:
    explicit cmpRegisterPlayerPopup(const accountForm::cTyped& typed = {}) : cmpRegisterPlayerPopup(typed, {}) {}
    std::string_view ClassName() const override { return "cmpRegisterPlayerPopup"; }
    static bool IsEmail(const std::string& text);       // whether it is an address

protected:
    struct cLook {
        std::optional<double> TextTop;                  // within its field; none: in the middle
        double FreeToPlayY = 352;
    };
    cmpRegisterPlayerPopup(const accountForm::cTyped& typed, const cLook& look);
    virtual void Register(const std::string& email, const std::string& password);           // ends in `RegisterCB`
    virtual std::function<void()> WayOn(const cServiceResult& result);          // once the form has gone
    void RegisterCB(const cServiceResult& result);
    void ShowError(const std::string& text);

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

    const cLook mLook;
    ui::Ref<cKivoImage> mRegisterFairyImage;
    ui::Ref<cKivoContainer> mFrameContainer;
    cField mEmail, mPassword, mConfirm;
    ui::Ref<cKivoLabel> mEmailLabel;
    ui::Ref<cKivoImage> mOkayButton;
};

// Behind "china_web": Chinese letters are higher.
class cmpRegisterPlayerChinaPopup : public cmpRegisterPlayerPopup {
public:
    explicit cmpRegisterPlayerChinaPopup(const accountForm::cTyped& typed = {}) : cmpRegisterPlayerPopup(typed, {.TextTop = 0, .FreeToPlayY = 354}) {}
    std::string_view ClassName() const override { return "cmpRegisterPlayerChinaPopup"; }
};
