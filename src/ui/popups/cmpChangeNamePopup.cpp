#include "cmpChangeNamePopup.h"
#include "cDefDataMgr.h"
#include "cPlayerDataMgr.h"
#include "cResourceMgr.h"
#include "frame/cQuorvansSounds.h"
#include "frame/cmpHeader.h"
#include "frame/cmpSmallMessagePopup.h"
#include "frame/shortcuts.h"
#include "portal/cPortalMgr.h"
#include "services/cAmfMgr.h"
#include "smartfox/cConnectionMgr.h"
#include "smartfox/clients/cZonePlayerClient.h"

using Look = cQuorvansUiConstants;

bool cmpChangeNamePopup::IsFree() { return !player().IsPlayerFlagSet(ePlayerFlags::USED_FREE_RENAME); }
bool cmpChangeNamePopup::CanPay() { return IsFree() || player().CurrencyTwo() >= game().PlayerRenameCostGems; }

cmpChangeNamePopup::cmpChangeNamePopup()
    : mBackground(mUiFactory.CreateImage(0, Scale(cConstants::GAME_HEIGHT), "campaign_basic_popup", {}, {.hAlign = eKivoHAlign::CENTER})),
      mPanelFactory(*mBackground) {
    constexpr double SPEED = .85;
    mPanelFactory.CreateContainer(0, 0, mBackground->Width(), mBackground->Height());
    const auto text = [this](ui::Rect box, const cKivoLabelStyleDef& style, double size, const char* key) {
        return mPanelFactory.CreateLabelIn({Scale(box.x), Scale(box.y), Scale(box.w), Scale(box.h)}, style, Scale(size),
                                           {.text = L(key), .textAlign = ui::TextStyle::Centre});
    };
    text({145, 14, 287, 46}, Look::LabelStyleHeaderKelmScot, 36, "change_name_popup_title");
    text({60, 88, 457, 40}, Look::LabelStyleBodyKelmScot, 30, "change_name_popup_enter_a_name_text");
    text({60, 192, 457, 28}, Look::LabelStyleBodyKelmScot, 20, "change_name_popup_first_change_free_text")->visible = mIsFree;
    mPanelFactory.CreateQuorvansCloseButton(Scale(531), Scale(30), [this](cComponentData&) { Close(); })->name = "close";
    CreateNameBox();
    CreateConfirmButton();
    ShowPopupCB = [this] {
        SlideIn(*mBackground, Look::POPUP_SLIDE_UP_SPEED * SPEED);
        timer().After(this, Look::POPUP_SLIDE_UP_SPEED * SPEED, [this] { mNameInputBox->SetFocusWithText(""); });
    };
}

void cmpChangeNamePopup::CreateNameBox() {
    constexpr double X = 141, Y = 142, WIDTH = 295, HEIGHT = 33, MARGIN = 10, ICON_ASIDE = 10, ICON_ABOVE = 2;
    mPanelFactory.CreateRectangle(Scale(X), Scale(Y), Scale(WIDTH), Scale(HEIGHT),
        {.ellipseHeight = 8, .ellipseWidth = 8, .fillColor = Look::COLOR_WHITE, .outlineColor = Look::COLOR_DARK_BROWN, .outlineThickness = 2});
    mNameInputBox = mPanelFactory.AddComponent(Scale(X + MARGIN), Scale(Y), ui::New<cKivoTextInput>("Komika", Scale(24), Look::COLOR_BLACK, cKivoTextInputOptions{
        .height = Scale(HEIGHT), .maxChars = int(cConstants::USERNAME_MAX_LENGTH), .onChange = [this](const std::string& text) { InputBoxChanged(text); },
        .restrict = cPortalMgr::GetInstance().Portal().PlayerNameRestrictString(), .width = Scale(WIDTH - 2 * MARGIN)}), {.name = "name_input"});
    mNameStatusIcon = mPanelFactory.CreateImage(Scale(X + WIDTH + ICON_ASIDE), Scale(Y - ICON_ABOVE), "check", {}, {.filters = {{Look::DropShadow}}, .visible = false});
}

void cmpChangeNamePopup::CreateConfirmButton() {
    constexpr double Y = 252, FONT_SIZE = 30;
    const auto clicked = [this](cComponentData&) { PurchaseClicked(); };
    const cKivoOptions place{.enabled = false, .hAlign = eKivoHAlign::CENTER, .mouseOverSound = cKivoSounds::MOUSE_DEFAULT_MOUSEOVER, .name = "okay"};
    mConfirmButton = mIsFree ? mPanelFactory.CreateQuorvansButton(0, Scale(Y), Look::BUTTON_SIZE_54_135, clicked, L("okay"), {.fontSizeOverride = Scale(FONT_SIZE)}, place)
                             : mPanelFactory.CreateQuorvansPurchaseButton(Look::BUTTON_SIZE_54_135_ORANGE, clicked, eCurrencyType::CURRENCY_TWO,
                                   game().PlayerRenameCostGems, {.fontSizeOverride = Scale(FONT_SIZE), .labelAlignRight = true}, place);
    mConfirmButton->y = Scale(Y);
}

// ---- is the name free?

void cmpChangeNamePopup::InputBoxChanged(const std::string& text) {
    mInputChangedTimer.Cancel();
    mNameStatusIcon->visible = false;
    mConfirmButton->SetEnabled(false);
    if (text.size() > cConstants::USERNAME_MIN_LENGTH) mInputChangedTimer = timer().After(this, CHECK_USERNAME_DELAY, [this] { CheckName(); });
}

void cmpChangeNamePopup::CheckName() {
    pointerChildren = false;
    const std::string name = mNameInputBox->Text();
    cPortalMgr::GetInstance().Portal().ValidateInputText(name, Bind([this, name](bool isAcceptable) {
        if (!isAcceptable) return ShowAnswer(name, false);
        cAmfMgr::GetInstance().IsPlayerNameAvailable(name, Bind([this, name](const cServiceResult& result) { ShowAnswer(name, result.result == cServiceResult::OK); }));
    }));
}

void cmpChangeNamePopup::ShowAnswer(const std::string& name, bool isAvailable) {
    pointerChildren = true;
    if (name != mNameInputBox->Text()) return;          // he has typed on, and will be told of that name
    mNameStatusIcon->SetBitmap(eKivoButtonState::NORMAL, cResourceMgr::GetInstance().getBitmapAsset(isAvailable ? "check" : "close"));
    mNameStatusIcon->SetTooltip(cQuorvansKivoFactory::CreateCustomTooltip(
        L(isAvailable ? "change_name_popup_name_available_tooltip" : "change_name_popup_name_unavailable_tooltip")));
    mNameStatusIcon->visible = true;
    mConfirmButton->SetEnabled(isAvailable && CanPay());
}

// ---- the change itself

void cmpChangeNamePopup::PurchaseClicked() {
    cKivoSounds::Play(cKivoSounds::MOUSE_DEFAULT_CLICK);
    pointerChildren = false;
    const std::string name = mNameInputBox->Text();
    cAmfMgr::GetInstance().PurchasePlayerRename(name, Bind([this, name](const cServiceResult& result) {
        if (result.result == cServiceResult::OK) Renamed(name, result.data);
        Close();
    }));
}

// The game server hears of it when the player has read that it is done, and takes him in anew under the new name.
static void tellGameServer() {
    server().ZonePlayerClient.SendPlayerNameChanged().Then([] {
        popups().CloseGenericKivoComponentPopup();
        server().ReconnectToSmartfox();
    });
}

void cmpChangeNamePopup::Renamed(const std::string& name, const cJson& account) {
    player().PlayerName(name);
    if (has(account, "flags")) player().UpdatePlayerFlags(asInt(member(account, "flags")));
    if (has(account, "currencyData")) player().UpdateCurrencyData(member(account, "currencyData"));
    if (!mIsFree) cKivoSounds::Play(cQuorvansSounds::STORE_PURCHASE);
    cGlobals::Header->Update();
    popups().QueueGenericKivoComponentPopup(ui::New<cmpSmallMessagePopup>(cSmallMessagePopupData{
        .TitleText = L("name_changed_popup_title"), .MessageText = L("name_changed_popup_message"), .IconName = "popup_icon_save_deck",
        .Buttons = {cSmallMessagePopupButtonData{L("okay"), tellGameServer}}}));
}

void cmpChangeNamePopup::Close() {
    constexpr double SPEED = .9;
    SlideOut(*mBackground, [] { popups().GoOn(); }, Look::POPUP_SLIDE_DOWN_SPEED * SPEED);
}
