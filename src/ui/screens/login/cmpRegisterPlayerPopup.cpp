#include "cmpRegisterPlayerPopup.h"
#include "cResourceMgr.h"
#include "frame/shortcuts.h"
#include "portal/cPortalMgr.h"
#include "services/cLogServices.h"

using Look = cQuorvansUiConstants;

static constexpr double FRAME_WIDTH = 580, FRAME_HEIGHT = 420;

// Something, an @, something, and at least one full stop with something behind it; no blanks, which the server refuses.
bool cmpRegisterPlayerPopup::IsEmail(const std::string& text) {
    const std::size_t at = text.find('@', 1);
    const std::size_t dot = at == std::string::npos ? at : text.find('.', at + 2);
    return dot != std::string::npos && dot + 1 < text.size() && text.find_first_of(" \t") == std::string::npos;
}

void cmpRegisterPlayerPopup::cField::Show(bool isValid) {
    Mark->SetBitmap(eKivoButtonState::NORMAL, cResourceMgr::GetInstance().getBitmapAssetScaled(isValid ? "check" : "not_yet", .75, .75));
    Mark->visible = !Text().empty();
}

cmpRegisterPlayerPopup::cmpRegisterPlayerPopup(const accountForm::cTyped& typed, const cLook& look) : mLook(look) {
    pointerChildren = false;
    const double below = mMainContainer->Height();
    mRegisterFairyImage = mUiFactory.CreateImage(-4, below, "register_fairy");
    mFrameContainer = mUiFactory.CreateContainer((mMainContainer->Width() - FRAME_WIDTH) / 2, below, FRAME_WIDTH, FRAME_HEIGHT);
    CreateFrame();
    CreateFields();
    if (!typed.Email.empty()) {
        mEmail.Box->SetText(typed.Email), mPassword.Box->SetText(typed.Password), mConfirm.Box->SetText(typed.Confirmation);
        ValidateInput();
    }
    ShowPopupCB = [this] { Enter(); };
}

void cmpRegisterPlayerPopup::CreateFrame() {
    accountForm::addPanel(mUiFactory, {0, 0, FRAME_WIDTH, FRAME_HEIGHT}, "register_frame");
    cResourceMgr& assets = cResourceMgr::GetInstance();
    const ui::BitmapRef side = assets.getBitmapAsset("register_frame"), middle = assets.getBitmapAsset("splash_screen_frame_center");
    if (side && middle)
        mUiFactory.CreateImageFromBitmapData(side->Width(), 0,
            assets.getBitmapAssetScaled("splash_screen_frame_center", (FRAME_WIDTH - 2 * side->Width()) / middle->Width(), 1));

    const auto centred = [this](ui::Rect box, const cKivoLabelStyleDef& style, double size, const char* key) {
        return mUiFactory.CreateLabelIn(box, style, size, {.text = L(key), .textAlign = ui::TextStyle::Centre});
    };
    centred({70, 16, 440, 44}, Look::LabelStyleGoldKelmScot, 34, cGlobals::IsIpad ? "register_popup_title_ipad" : "register_popup_title");
    centred({20, 58, 540, 26}, Look::LabelStyleWhiteKomika, 20, "register_popup_please_register_text");
    const auto word = [this](const cKivoLabelStyleDef& style, double size, const std::string& text) {
        return mUiFactory.CreateLabelWithStyle(0, 0, style, size, {.text = text}, {.vAlign = eKivoVAlign::CENTER});
    };
    auto gift = mUiFactory.CreateHGroup(0, 78, {
        word(Look::LabelStyleWhiteKomika, 20, L("register_popup_give_you_text")), word(Look::LabelStyleGoldKomika, 24, "15"),
        mUiFactory.CreateImage(0, 0, "drop_gem_icon", {.bitmapDataScale = .7}, {.vAlign = eKivoVAlign::CENTER}),
        word(Look::LabelStyleGoldKomika, 20, L("register_popup_free_text"))}, 5);
    gift->SetHorizontalAlignment(eKivoHAlign::CENTER);
    centred({40, mLook.FreeToPlayY, 500, 26}, Look::LabelStyleGoldKomika, 20, "register_popup_free_to_play_text");
    mUiFactory.CreateQuorvansCloseButton(522, 17, [](cComponentData&) {
        popups().GoOn();                // guests register in the middle of the game
    });
}

cmpRegisterPlayerPopup::cField cmpRegisterPlayerPopup::AddField(double y, const char* captionKey, bool isPassword) {
    mUiFactory.CreateLabelIn({28, y, 116, 36}, Look::LabelStyleHeaderKelmScot, 20, {.text = L(captionKey), .textAlign = ui::TextStyle::Right});
    cField field;
    field.Box = accountForm::addField(mUiFactory, {154, y, 330, 36},
                                      {.displayAsPassword = isPassword, .onChange = [this](const std::string&) { ValidateInput(); }});
    field.Box->name = captionKey;
    if (mLook.TextTop) field.Box->y = y + *mLook.TextTop;
    field.Mark = mUiFactory.CreateImage(494, y + 4, "not_yet", {.bitmapDataScale = .75}, {.visible = false});
    return field;
}

void cmpRegisterPlayerPopup::CreateFields() {
    mEmail = AddField(124, "register_popup_email_text", false);
    mEmailLabel = mUiFactory.CreateLabelWithStyle(112, 163, Look::LabelStyleGoldKomika, 18,
        {.maxTextWidth = 414, .text = L("register_popup_this_will_be_text"), .textAlign = ui::TextStyle::Centre});
    mPassword = AddField(190, "register_popup_password_text", true);
    mConfirm = AddField(234, "register_popup_confirm_password_text", true);
    mOkayButton = mUiFactory.CreateQuorvansButton(215, 288, Look::BUTTON_SIZE_60_150_GREEN, [this](cComponentData&) { OkayClickedCB(); },
                                                  L("okay"), {}, {.enabled = false, .mouseOverSound = cKivoSounds::MOUSE_DEFAULT_MOUSEOVER,
                                                                  .name = "okay_button"});
    mConfirm.Box->Listen(ui::On::Key, this, [this](ui::Event& event) {
        if (event.key == ui::key::ENTER && mOkayButton->Enabled() && pointerChildren) OkayClickedCB();
    });
}

void cmpRegisterPlayerPopup::Enter() {
    constexpr double DELAY = .2, FAIRY_Y = 58, BOB = 10;
    SlideIn(*mFrameContainer, Look::POPUP_SLIDE_UP_SPEED * .9, DELAY);
    timer().After(this, DELAY + Look::POPUP_SLIDE_UP_SPEED * .9, [this] { mEmail.Box->SetFieldFocus(); });
    timer().Animate(mRegisterFairyImage, 1).To<&ui::Node::y>(FAIRY_Y).Ease(ui::ease::BackInOut(1)).Delay(DELAY + .05).Done(Bind([this] {
        timer().Animate(mRegisterFairyImage, 1).To<&ui::Node::y>(FAIRY_Y - BOB).Ease(ui::ease::QuadInOut).Repeat(-1, true);
    }));
}

void cmpRegisterPlayerPopup::ValidateInput() {
    const std::string email = accountForm::addressOf(mEmail.Text()), password = mPassword.Text();
    const bool isEmail = IsEmail(email), isPassword = !password.empty(), isConfirmed = isPassword && mConfirm.Text() == password;
    mEmail.Show(isEmail);
    mPassword.Show(isPassword);
    mConfirm.Show(isConfirmed);
    mOkayButton->SetEnabled(isEmail && isConfirmed);
}

void cmpRegisterPlayerPopup::OkayClickedCB() {
    pointerChildren = false;
    SetEnabled(false);
    accountForm::Unanswered = {.Email = mEmail.Text(), .Password = mPassword.Text(), .Confirmation = mConfirm.Text(), .IsRegistration = true};
    Register(accountForm::addressOf(mEmail.Text()), mPassword.Text());
}

void cmpRegisterPlayerPopup::Register(const std::string& email, const std::string& password) {
    cPortalMgr::GetInstance().Portal().Register(email, password, Bind([this](const cServiceResult& result) { RegisterCB(result); }));
}

void cmpRegisterPlayerPopup::RegisterCB(const cServiceResult& result) {
    SetEnabled(true);
    accountForm::Unanswered = std::nullopt;
    if (result.result == cServiceResult::OK) {
        accountForm::storeEmail(accountForm::addressOf(mEmail.Text()));
        return SlideOut(*mFrameContainer, [goOn = WayOn(result)] {
            popups().CloseGenericKivoComponentPopup();
            goOn();
        });
    }
    pointerChildren = true;
    ShowError(accountForm::whyNot(result.message));
}

void cmpRegisterPlayerPopup::ShowError(const std::string& text) {
    mEmailLabel->SetColour(Look::COLOR_RED);
    mEmailLabel->SetText(text);
    mEmail.Show(false);
}

std::function<void()> cmpRegisterPlayerPopup::WayOn(const cServiceResult& result) {
    cDataLogAmfMgr::GetInstance().LogSessionData(cDataLogAmfMgr::TYPE_REGISTER_SUCCESS);
    return [result] { cPortalMgr::GetInstance().Portal().LoginAfterRegister(result); };
}
