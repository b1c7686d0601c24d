/*
 * Offers parts for account forms: checks and cleaning of typed text, the remembered email, and the
 * building of panels, sheets and input lines. A cLine joins an input box with a mark and a note;
 * checkNewPassword reads the text of two such lines and answers through their Show. The add
 * functions place what they make through the factory they are given. A game error from the
 * device's store stops here, so a caller gets an empty email or simply goes on.
 */
#include "accountForm.h"
#include "LocalStore.h"
#include "cConstants.h"
#include "cGameError.h"
#include "cResourceMgr.h"
#include "texts.h"
#include "utf8.h"

using Look = cQuorvansUiConstants;

namespace accountForm {

// Tests only the length of the text as given; the form of an address is not looked at.
bool isLongEnough(const std::string& email) {
    constexpr std::size_t LEAST_CHARACTERS = 3;
    return ui::CountCharacters(email) >= LEAST_CHARACTERS;
}

std::string addressOf(const std::string& typed) { return toLower(trimmed(typed)); }

std::string whyNot(const std::string& refusal) {
    // A text with a space is taken for a finished sentence and shown as it is. Anything else is a
    // code, and an unknown or empty one gets the general message.
    const bool isSentence = refusal.find(' ') != std::string::npos;
    return isSentence ? refusal : L(refusal == "NOT_VALID"                  ? "register_error_not_valid"
                                    : refusal == "EMAIL_ALREADY_REGISTERED" ? "register_error_email_already_registered"
                                                                            : "register_error_unknown");
}

static constexpr const char* EMAIL_KEY = "email";

std::string storedEmail() {
    try {
        return ui::LocalStore(cConstants::SHARED_OBJECT_NAME).Get(EMAIL_KEY).value_or("");
    } catch (const cGameError&) {                       // without a store on this device, the player types it each time
        return "";
    }
}

void storeEmail(const std::string& email) {
    try {
        ui::LocalStore(cConstants::SHARED_OBJECT_NAME).Set(EMAIL_KEY, email);
    } catch (const cGameError&) {}
}

// The function holds the source by shared pointer, so the source lives as long as it may be
// needed. Scaling by 1 yields a bitmap of the same size to write into, and each row is then turned
// round: a b c becomes c b a.
ui::BitmapRef mirrored(const ui::BitmapRef& bitmap) {
    if (!bitmap) return nullptr;
    return std::make_shared<ui::Bitmap>(ui::Point{double(bitmap->w), double(bitmap->h)}, [bitmap] {
        auto result = cResourceMgr::ScaleBitmapData(*bitmap, 1, 1);
        std::uint32_t* pixels = result->Write();
        for (int row = 0; row < result->h; ++row) std::reverse(pixels + row * result->w, pixels + (row + 1) * result->w);
        return result;
    }, bitmap->density);
}

// The named picture is the left half of the frame; the right half is its mirror image, flush with
// the right edge, and is left out if there is no bitmap to measure. The fill is 4 units smaller on
// each side, so a place 200 wide gets a fill of 192.
void addPanel(cQuorvansKivoFactory& factory, ui::Rect place, const std::string& frameName) {
    constexpr double INSET = 4, CORNER = 8;
    factory.CreateRectangle(place.x + INSET, place.y + INSET, place.w - 2 * INSET, place.h - 2 * INSET,
                            {.ellipseHeight = 2 * CORNER, .ellipseWidth = 2 * CORNER, .fillAlpha = .8, .outlineThickness = 0});
    const ui::BitmapRef frame = cResourceMgr::GetInstance().getBitmapAsset(frameName);
    factory.CreateImageFromBitmapData(place.x, place.y, frame);
    if (frame) factory.CreateImageFromBitmapData(place.Right() - frame->Width(), place.y, mirrored(frame));
}

ui::Ref<cKivoTextInput> addField(cQuorvansKivoFactory& factory, ui::Rect place, cKivoTextInputOptions options) {
    constexpr double CORNER = 6, INDENT = 10, FONT_SIZE = 22;
    factory.CreateRectangle(place.x, place.y, place.w, place.h,
                            {.ellipseHeight = 2 * CORNER, .ellipseWidth = 2 * CORNER, .fillColor = Look::COLOR_WHITE,
                             .outlineColor = Look::COLOR_DARK_BROWN});
    // These four replace what the caller passed; the other options go through. The input is 27.5
    // high and centred, so in a place 40 high it starts 6.25 down.
    options.height = FONT_SIZE * 1.25;
    options.width = place.w - 2 * INDENT;
    options.maxChars = MOST_CHARACTERS;
    options.restrict = std::nullopt;
    return factory.AddComponent(place.x + INDENT, place.y + (place.h - options.height) / 2,
                                ui::New<cKivoTextInput>("Komika", FONT_SIZE, Look::COLOR_BLACK, std::move(options)));
}

// ---- on a sheet

void addSheet(cQuorvansKivoFactory& factory, const char* titleKey) {
    factory.CreateContainer(236, 190, 552, 318);
    factory.CreateImage(0, 0, "login_popup");
    factory.CreateLabelIn({133, 16, 286, 42}, Look::LabelStyleHeaderKelmScot, 36, {.text = L(titleKey), .textAlign = ui::TextStyle::Centre});
}

ui::Ref<cKivoImage> addMainButton(cQuorvansKivoFactory& factory, const char* textKey, const std::string& name, bool isEnabled, cKivoCB clickCB, double y) {
    return factory.CreateQuorvansButton(201, y, Look::BUTTON_SIZE_60_150, std::move(clickCB), L(textKey), {.fontSizeOverride = 30},
                                        {.enabled = isEnabled, .mouseOverSound = cKivoSounds::MOUSE_DEFAULT_MOUSEOVER, .name = name});
}

void addCancelButton(cQuorvansKivoFactory& factory, cKivoCB clickCB) {
    // Not in the sheet's coordinates: 704 lies beyond its height of 318.
    factory.CreateQuorvansButton(439, 704, Look::BUTTON_SIZE_44_146, std::move(clickCB), L("register_cancel"), {.fontSizeOverride = 24},
                                 {.mouseOverSound = cKivoSounds::MOUSE_DEFAULT_MOUSEOVER, .name = "cancel"});
}

cNote::cNote(cQuorvansKivoFactory& factory, ui::Rect box, double fontSize, ui::TextStyle::Align align, const cKivoLabelStyleDef& style)
    : mLabel(factory.CreateLabelWithStyle(box.x, box.y, style, fontSize, {.maxTextWidth = int(box.w), .textAlign = align, .verticalSpacing = -2})), mBox(box) {}

void cNote::Say(const std::string& text, std::uint32_t colour) {
    mLabel->SetColour(colour);
    mLabel->SetText(text);
    // The height depends on the text, so this comes after SetText. In a box 40 high, a text of 24
    // starts 8 down.
    mLabel->y = mBox.y + (mBox.h - mLabel->Height()) / 2;
}

// Returns a moved copy and leaves this look as it was, so one look can serve several lines.
cLineLook cLineLook::Below(double distance) const {
    cLineLook look = *this;
    for (double* y : {&look.Caption.y, &look.Box.y, &look.Note.y, &look.Mark.y}) *y += distance;
    return look;
}

cLine::cLine(cQuorvansKivoFactory& factory, const cLineLook& look, const char* captionKey, cKivoTextInputOptions options, const std::string& name) {
    constexpr double INDENT = 8, LINE = 2;
    const ui::Rect& box = look.Box;
    factory.CreateLabelIn(look.Caption, Look::LabelStyleGoldKelmScot, look.CaptionSize, {.text = L(captionKey)});
    factory.CreateRectangle(box.x, box.y, box.w, box.h, {.fillColor = Look::COLOR_WHITE, .outlineThickness = 0});
    factory.CreateRectangle(box.x, box.Bottom() - LINE, box.w, LINE, {.fillColor = Look::COLOR_BLACK, .outlineThickness = 0});
    options.height = look.FontSize * 1.25;
    options.width = box.w - 2 * INDENT;
    // The black line takes 2 units off the bottom, and the input is centred in what is left: a box
    // of 40 with font size 20 gives (40 - 2 - 25) / 2 = 6.5.
    Box = factory.AddComponent(box.x + INDENT, box.y + (box.h - LINE - options.height) / 2,
                               ui::New<cKivoTextInput>("Komika", look.FontSize, Look::COLOR_BLACK, std::move(options)));
    Box->name = name;
    Mark = factory.CreateImage(look.Mark.x, look.Mark.y, "close", {.bitmapDataScale = .5}, {.visible = false});
    Note = cNote(factory, look.Note, look.NoteSize, look.NoteAlign);
}

// A null noteKey wipes an earlier note.
void cLine::Show(bool isGood, const char* noteKey) {
    Mark->SetBitmap(eKivoButtonState::NORMAL, cResourceMgr::GetInstance().getBitmapAssetScaled(isGood ? "check" : "close", .5, .5));
    Mark->visible = true;
    Note.Say(noteKey ? L(noteKey) : "");
}

void cLine::Clear() {
    Mark->visible = false;
    Note.Say("");
}

// Judges both lines before it returns, so the player sees both results at once. If abc is typed
// twice, the first line gets a cross, the second a check, and the result is false. An empty
// repetition fails even if the password is empty too.
bool checkNewPassword(cLine& password, cLine& repetition) {
    constexpr std::size_t LEAST_CHARACTERS = 4;
    const std::string text = password.Text(), again = repetition.Text();
    const bool isLong = ui::CountCharacters(text) >= LEAST_CHARACTERS, isSame = !again.empty() && again == text;
    password.Show(isLong, isLong ? nullptr : "register_error_password_too_short_text");
    repetition.Show(isSame, isSame ? nullptr : "register_error_password_mismatch_text");
    return isLong && isSame;
}

// Sets the limit itself, because cLine takes over maxChars as given, unlike addField.
cKivoTextInputOptions passwordOptions(std::function<void(const std::string&)> onChange) {
    return {.displayAsPassword = true, .maxChars = MOST_CHARACTERS, .onChange = std::move(onChange), .restrict = std::nullopt};
}

}
