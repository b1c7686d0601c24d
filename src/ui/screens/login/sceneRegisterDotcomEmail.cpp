#include "sceneRegisterDotcomEmail.h"
#include "frame/cSceneMgr.h"

using Look = cQuorvansUiConstants;

// Name, @, labels with full stops between them, and at the end two to four letters.
bool sceneRegisterDotcomEmail::ValidateEmail(std::string_view text) {
    const auto isLetter = [](char c) { return (c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z'); };
    const auto begins = [&](std::string_view part) { return !part.empty() && (isLetter(part[0]) || (part[0] >= '0' && part[0] <= '9')); };
    const auto holdsOnly = [&](std::string_view part, std::string_view signs) {
        return std::ranges::all_of(part, [&](char c) { return isLetter(c) || (c >= '0' && c <= '9') || signs.find(c) != signs.npos; });
    };
    const std::size_t at = text.find('@'), dot = text.rfind('.');
    if (at == text.npos || dot == text.npos || dot < at) return false;
    const std::string_view name = text.substr(0, at), labels = text.substr(at + 1, dot - at - 1), end = text.substr(dot + 1);
    return begins(name) && holdsOnly(name, "+,-._") && begins(labels) && holdsOnly(labels, "-._") && end.size() >= 2 && end.size() <= 4 &&
           std::ranges::all_of(end, isLetter);
}

sceneRegisterDotcomEmail::sceneRegisterDotcomEmail(std::shared_ptr<scenedataRegisterDotcomEmail> data) : sceneBase(data), mData(*data) {
    accountForm::addCancelButton(mUiFactory, [](cComponentData&) { cSceneMgr::GetInstance().PopStack(); });
    accountForm::addSheet(mUiFactory, "register_register_email");
    mEmail = {mUiFactory, {.Caption = {96, 72, 360, 26}, .Box = {96, 100, 360, 36}, .Note = {66, 174, 420, 58}}, "register_enter_email",
              {.maxChars = accountForm::MOST_CHARACTERS, .restrict = std::nullopt}, "email"};
    mStatusTitle = {mUiFactory, {96, 146, 360, 28}, 24, ui::TextStyle::Centre, Look::LabelStyleBodyKelmScot};
    mRegisterButton = accountForm::addMainButton(mUiFactory, "register_submit_button", "register", true, [this](cComponentData&) { RegisterClickCB(); });
}

void sceneRegisterDotcomEmail::RegisterClickCB() {
    const std::string email = mEmail.Text();
    const bool isGood = ValidateEmail(email);
    mStatusTitle.Say(isGood ? "" : L("register_invalid"));
    mEmail.Note.Say(isGood ? "" : L("register_error_email_invalid_text"));
    if (!isGood) return;
    mData.SyncService.RegisterStage1(email, mData.Source, mData.RegistrationSessionId,
                                     Bind([this](const cServiceResult& result) { RegisterCB(result); }));
    SetFormEnabled(false);
}

void sceneRegisterDotcomEmail::RegisterCB(const cServiceResult& result) {
    const bool isSent = result.result == cServiceResult::OK;
    const std::uint32_t colour = isSent ? Look::COLOR_GREEN : Look::COLOR_RED;
    mStatusTitle.Say(L(isSent ? "register_email_success" : "register_invalid"), colour);
    mEmail.Note.Say(isSent ? L("register_registration_successul_text") : result.message, colour);
    SetFormEnabled(!isSent);
}

void sceneRegisterDotcomEmail::SetFormEnabled(bool on) {
    mEmail.Box->SetEnabled(on);
    mRegisterButton->SetEnabled(on);
}
