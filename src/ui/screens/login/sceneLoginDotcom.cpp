#include "sceneLoginDotcom.h"
#include "App.h"
#include "cDefDataMgr.h"
#include "cmpRegisterPlayerPopup.h"
#include "frame/cPopupMgr.h"
#include "frame/cSceneMgr.h"
#include "iOnlineScreen.h"
#include "rdrLanguage.h"
#include "sceneForgotPasswordDotcom.h"
#include "services/cLogServices.h"

using Look = cQuorvansUiConstants;

sceneLoginDotcom::sceneLoginDotcom(std::shared_ptr<scenedataLoginDotcom> data) : sceneBase(data) {
    mBackground = mUiFactory.CreateContainer(0, 0, mMainContainer->Width(), mMainContainer->Height());
    mMainContainer->Add(mBackground);
    CreateForm();
    CreateRegistration();
    if (cGlobals::GameData->Languages.size() > 1) CreateLanguages();
    if (!data->InitialErrorMessage.empty()) {
        mErrorText->SetText(data->InitialErrorMessage);
        mErrorText->visible = true;
    }
    mBackground->alpha = 0;
    ui::App::Current().time.Animate(mBackground, 1).To<&ui::Node::alpha>(1);
    const auto typed = std::exchange(accountForm::Unanswered, std::nullopt);
    if (typed && typed->IsRegistration) {
        cPopupMgr::GetInstance().ShowGenericKivoComponentPopup(ui::New<cmpRegisterPlayerPopup>(*typed));
        return;
    }
    if (typed) mEmailTextBox->SetText(typed->Email), mPasswordTextBox->SetText(typed->Password);
    if (data->CameFromAd) RegisterClickCB();
}

void sceneLoginDotcom::CreateForm() {
    accountForm::addPanel(mUiFactory, {277, 212, 470, 420}, "splash_screen_frame");
    mUiFactory.CreateImage(287, 52, "logo_final", {.bitmapDataScale = .5});
    mUiFactory.CreateLabelIn({312, 226, 400, 42}, Look::LabelStyleGoldKelmScot, 32,
                             {.text = L("login_account_login_text"), .textAlign = ui::TextStyle::Centre});
    mUiFactory.CreateLabelIn({342, 268, 340, 24}, Look::LabelStyleHeaderKelmScot, 18, {.text = L("login_email_text")});
    mEmailTextBox = accountForm::addField(mUiFactory, {342, 292, 340, 36}, {.text = accountForm::storedEmail()});
    mUiFactory.CreateLabelIn({342, 334, 340, 24}, Look::LabelStyleHeaderKelmScot, 18, {.text = L("login_password_text")});
    mPasswordTextBox = accountForm::addField(mUiFactory, {342, 358, 340, 36}, {.displayAsPassword = true});
    mEmailTextBox->name = "email";
    mPasswordTextBox->name = "password";
    mPasswordTextBox->Listen(ui::On::Key, this, [this](ui::Event& event) {
        if (event.key == ui::key::ENTER) LoginClickCB();
    });

    mUiFactory.CreateQuorvansButton(457, 404, Look::BUTTON_SIZE_44_110_GREEN, [this](cComponentData&) { LoginClickCB(); },
                                    L("login_login_button"), {.fontSizeOverride = 22},
                                    {.mouseOverSound = cKivoSounds::MOUSE_DEFAULT_MOUSEOVER, .name = "login_button"});
    auto forgot = mUiFactory.CreateLabelIn({342, 450, 340, 24}, Look::LabelStyleHeaderKomika, 18,
                                           {.htmlText = L("login_forgot_password"), .textAlign = ui::TextStyle::Centre}, {.name = "forgot_password"});
    forgot->SetIsButton(true);
    forgot->SetCustomClickCB([this](cComponentData&) { ForgotPasswordClickCB(); });
    mErrorText = mUiFactory.CreateLabelWithStyle(322, 476, Look::LabelStyleRedKomika, 18,
        {.fontColor = 0xFF0000, .maxTextWidth = 380, .textAlign = ui::TextStyle::Centre}, {.name = "error", .visible = false});
}

void sceneLoginDotcom::CreateRegistration() {
    mUiFactory.CreateLabelIn({312, 557, 190, 52}, Look::LabelStyleHeaderKelmScot, 24,
                             {.text = L("login_new_player"), .textAlign = ui::TextStyle::Right});
    mUiFactory.CreateQuorvansButton(516, 557, Look::BUTTON_SIZE_70_235, [this](cComponentData&) { RegisterClickCB(); },
                                    L("login_register_button"), {.bitmapDataScale = .75, .fontSizeOverride = 24},
                                    {.mouseOverSound = cKivoSounds::MOUSE_DEFAULT_MOUSEOVER, .name = "register_button"});
}

void sceneLoginDotcom::CreateLanguages() {
    constexpr double GAP = 10, BOTTOM = 10;
    const cKivoRows rows = languageRows([this](const std::string& code) { LanguageClickedCB(code); });
    const int count = int(rows->size());
    const double width = count * (rdrLanguage::RDR_WIDTH + GAP) - GAP;
    mUiFactory.CreateHGrid((mMainContainer->Width() - width) / 2, mMainContainer->Height() - rdrLanguage::RDR_HEIGHT - BOTTOM,
                           RendererClass<rdrLanguage>(), rows, 1, count, {.hGap = GAP});
}

void sceneLoginDotcom::PopulateAndLogin(const std::string& email, const std::string& password) {
    mEmailTextBox->SetText(email);
    mPasswordTextBox->SetText(password);
    LoginClickCB();
}

void sceneLoginDotcom::LoginClickCB() {
    const std::string typed(trimmed(mEmailTextBox->Text())), email = accountForm::addressOf(typed), password = mPasswordTextBox->Text();
    if (mLoggingIn || !accountForm::isLongEnough(email) || password.empty()) return;
    mLoggingIn = true;
    SetEnabled(false);
    accountForm::storeEmail(email);
    accountForm::Unanswered = {.Email = email, .Password = password};
    mErrorText->SetText("");
    accountPortal().Service().Login(email, password, Bind([=, this](const cServiceResult& result) {
        if (result.result != cServiceResult::FAILED || result.message == "BANNED" || typed == email) return LoginCB(result);
        // Whoever registered when large letters still counted gets in as he typed it then.
        accountPortal().Service().Login(typed, password, Bind([this](const cServiceResult& second) { LoginCB(second); }));
    }));
}

void sceneLoginDotcom::LoginCB(const cServiceResult& result) {
    accountForm::Unanswered = std::nullopt;
    if (result.result == cServiceResult::OK) {
        ui::App::Current().time.Animate(mBackground, .5).To<&ui::Node::alpha>(0).Done(Bind([this] { mBackground->visible = false; }));
        return accountPortal().LoginSucceeded(result);
    }
    SetEnabled(true);
    mLoggingIn = false;
    if (result.message == "BANNED") return cPopupMgr::GetInstance().ShowBannedPopup();
    mErrorText->SetText(result.message);
    mErrorText->visible = true;
}

void sceneLoginDotcom::ForgotPasswordClickCB() {
    cSceneMgr::GetInstance().ShowScene(SCENE_TYPE_FORGOT_PASSWORD, std::make_shared<scenedataForgotPassword>());
}

void sceneLoginDotcom::RegisterClickCB() {
    cDataLogAmfMgr::GetInstance().LogSessionData(cDataLogAmfMgr::TYPE_REGISTER_STARTED);
    cPopupMgr::GetInstance().ShowGenericKivoComponentPopup(ui::New<cmpRegisterPlayerPopup>());
}

void sceneLoginDotcom::LanguageClickedCB(const std::string& code) {
    if (code == cGlobals::Language) return;
    onlineScreen().SetInput(false);
    cGlobals::Language = code;
    cGlobals::LanguageChangedBeforeLogin = true;
    cGlobals::ReloadLocalization([] { onlineScreen().SetInput(true); });        // and makes this scene anew
}
