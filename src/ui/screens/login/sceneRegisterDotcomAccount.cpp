#include "sceneRegisterDotcomAccount.h"
#include "frame/cmpSmallMessagePopup.h"
#include "frame/shortcuts.h"
#include "portal/cPortalMgr.h"
#include "utf8.h"

using Look = cQuorvansUiConstants;

sceneRegisterDotcomAccount::sceneRegisterDotcomAccount(std::shared_ptr<scenedataRegisterDotcomAccount> data) : sceneBase(data), mData(*data) {
    constexpr double DISTANCE = 58;
    const accountForm::cLineLook line{.Caption = {76, 69, 180, 24}, .Box = {76, 93, 400, 30}, .Note = {226, 69, 220, 24}, .Mark = {453, 72},
                                      .FontSize = 20, .NoteAlign = ui::TextStyle::Right};
    accountForm::addSheet(mUiFactory, "register_dotcom_title");
    mDisplayName = {mUiFactory, line, "register_username",
                    {.maxChars = cConstants::USERNAME_MAX_LENGTH, .onChange = [this](const std::string&) { UsernameUpdatedCB(); },
                     .restrict = cPortalMgr::GetInstance().Portal().PlayerNameRestrictString()}, "name"};
    const auto password = accountForm::passwordOptions([this](const std::string&) { PasswordChangeCB(); });
    mPassword = {mUiFactory, line.Below(DISTANCE), "register_password_text", password, "password"};
    mVerifyPassword = {mUiFactory, line.Below(2 * DISTANCE), "register_password2_text", password, "repeat_password"};
    mRegisterButton = accountForm::addMainButton(mUiFactory, "register_submit_button", "register", false, [this](cComponentData&) { RegisterClickCB(); }, 246);
    mNameLeft = mDisplayName.Box->Listen(ui::On::FocusOut, this, [this](ui::Event&) { CheckUsernameCB(); });
    const auto typed = std::exchange(accountForm::Unanswered, std::nullopt);
    if (!typed || typed->Name.empty()) return;
    mDisplayName.Box->SetText(typed->Name), mPassword.Box->SetText(typed->Password), mVerifyPassword.Box->SetText(typed->Confirmation);
    if (!typed->Password.empty()) PasswordChangeCB();
    CheckUsernameCB();
}

void sceneRegisterDotcomAccount::CleanUp() {
    if (!CleanedUp() && accountForm::Unanswered) KeepTyped();           // and what has been added since
    if (mNameLeft) mNameLeft->live = false;             // the field loses the focus when it goes
    sceneBase::CleanUp();
}

void sceneRegisterDotcomAccount::KeepTyped() const {
    accountForm::Unanswered = {.Email = accountForm::addressOf(mData.Email), .Name = mDisplayName.Text(), .Password = mPassword.Text(), .Confirmation = mVerifyPassword.Text()};
}

// ---- the name

static bool isLongEnough(const std::string& name) { return ui::CountCharacters(name) >= cConstants::USERNAME_MIN_LENGTH; }

void sceneRegisterDotcomAccount::UsernameUpdatedCB() {
    mValidUsername = false;
    if (isLongEnough(mDisplayName.Text())) mDisplayName.Clear();
    else mDisplayName.Show(false, "register_error_name_too_short_text");
    CheckRegisterButton();
}

void sceneRegisterDotcomAccount::CheckUsernameCB() {
    const std::string name = mDisplayName.Text();
    if (mCheckUsernameInProgress || !isLongEnough(name)) return;
    mCheckUsernameInProgress = true;
    mDisplayName.Box->SetEnabled(false);
    mDisplayName.Clear();
    mDisplayName.Note.Say(L("register_checking_username"));
    mRegisterButton->SetEnabled(false);
    KeepTyped();
    mData.SyncService->CheckIfUsernameExists(name, Bind([this](const cServiceResult& result) { CheckUsernameAMFCallback(result); }));
}

void sceneRegisterDotcomAccount::CheckUsernameAMFCallback(const cServiceResult& result) {
    accountForm::Unanswered = std::nullopt;
    mValidUsername = result.result == cServiceResult::OK;
    mDisplayName.Show(mValidUsername, mValidUsername ? nullptr : "register_username_taken");
    mCheckUsernameInProgress = false;
    mDisplayName.Box->SetEnabled(true);
    CheckRegisterButton();
}

// ---- all of it

void sceneRegisterDotcomAccount::PasswordChangeCB() {
    mValidPasswords = accountForm::checkNewPassword(mPassword, mVerifyPassword);
    CheckRegisterButton();
}

void sceneRegisterDotcomAccount::SetFormEnabled(bool on) {
    for (const auto& box : {mDisplayName.Box, mPassword.Box, mVerifyPassword.Box}) box->SetEnabled(on);
    mRegisterButton->SetEnabled(on);
}

void sceneRegisterDotcomAccount::RegisterClickCB() {
    SetFormEnabled(false);
    KeepTyped();
    mData.SyncService->RegisterByLink({.VerifyToken = mData.VerifyToken, .Email = mData.Email, .Source = mData.Source, .Age = mData.Age,
                                       .Language = mData.Language, .Name = mDisplayName.Text(), .Password = mPassword.Text()},
                                      Bind([this](const cServiceResult& result) { RegisterCB(result); }));
}

void sceneRegisterDotcomAccount::RegisterCB(const cServiceResult& result) {
    accountForm::Unanswered = std::nullopt;
    if (result.result == cServiceResult::OK) {
        for (accountForm::cLine* line : {&mDisplayName, &mPassword, &mVerifyPassword}) line->Clear();
        accountForm::storeEmail(accountForm::addressOf(mData.Email));           // he has not typed it here
        return cPortalMgr::GetInstance().Portal().SuccessfulLogin(result, mData.LoginCB);
    }
    if (result.message == "IN_USE") {
        mDisplayName.Show(false, "register_username_taken");
        return SetFormEnabled(true);
    }
    const auto backToLogin = [] {
        popups().CloseGenericKivoComponentPopup();
        cPortalMgr::GetInstance().Portal().ShowLoginScreen();
    };
    showMessage({.TitleText = L("register_error_title"),
                 .MessageText = result.message == "BANNED" ? L("banned_message") : accountForm::whyNot(result.message),
                 .IconName = "popup_icon_error", .Buttons = {cSmallMessagePopupButtonData{L("register_error_popup_ok"), backToLogin}}});
}
