// What the screens of the account share.
#pragma once
#include "cKivoTextInput.h"
#include "frame/cQuorvansKivoFactory.h"
#include "frame/scenedataBase.h"
#include "portal/accountForms.h"
#include <optional>

// Opens a screen with what its portal has said.
template <class Form> struct scenedataAccount : scenedataBase, Form {
    explicit scenedataAccount(Form form) : scenedataBase(true, false), Form(std::move(form)) {}
};

namespace accountForm {
inline constexpr int MOST_CHARACTERS = 250;
std::string addressOf(const std::string& typed);        // tablets write the first letter large, and add a blank
bool isLongEnough(const std::string& email);            // to ask the server about it
std::string whyNot(const std::string& refusal);         // of a new account: the server names what the forms know, and says the rest itself
// Black panel with the frame's picture on its left, and mirrored on its right.
void addPanel(cQuorvansKivoFactory& factory, ui::Rect place, const std::string& frameName);
// A white field to type into.
ui::Ref<cKivoTextInput> addField(cQuorvansKivoFactory& factory, ui::Rect place, cKivoTextInputOptions options);
// A sheet of paper in a frame, with the title on its plate. What the factory makes next lies on it.
void addSheet(cQuorvansKivoFactory& factory, const char* titleKey);
// At the sheet's foot, for what its screen is there for.
ui::Ref<cKivoImage> addMainButton(cQuorvansKivoFactory& factory, const char* textKey, const std::string& name, bool isEnabled, cKivoCB clickCB, double y = 242);
void addCancelButton(cQuorvansKivoFactory& factory, cKivoCB clickCB);           // below the sheet, and made before it

// Words about what has been typed. They stay in the middle of their box, however many lines they take.
class cNote {
public:
    cNote() = default;
    cNote(cQuorvansKivoFactory& factory, ui::Rect box, double fontSize, ui::TextStyle::Align align = ui::TextStyle::Centre,
          const cKivoLabelStyleDef& style = cQuorvansUiConstants::LabelStyleBodyKomika);
    void Say(const std::string& text, std::uint32_t colour = cQuorvansUiConstants::COLOR_RED);          // "" for nothing

private:
    ui::Ref<cKivoLabel> mLabel;
    ui::Rect mBox;
};

// On a sheet: a caption, a line to write on, and a mark that says whether it is good.
struct cLineLook {
    ui::Rect Caption, Box, Note;
    ui::Point Mark;
    double CaptionSize = 20, FontSize = 22, NoteSize = 20;
    ui::TextStyle::Align NoteAlign = ui::TextStyle::Centre;
    cLineLook Below(double distance) const;             // the same, further down
};
struct cLine {
    cLine() = default;
    cLine(cQuorvansKivoFactory& factory, const cLineLook& look, const char* captionKey, cKivoTextInputOptions options, const std::string& name);
    std::string Text() const { return Box->Text(); }
    void Show(bool isGood, const char* noteKey = nullptr);          // the mark, and what is wrong
    void Clear();
    ui::Ref<cKivoTextInput> Box;
    ui::Ref<cKivoImage> Mark;
    cNote Note;
};
bool checkNewPassword(cLine& password, cLine& repetition);          // shows what is wrong with them
cKivoTextInputOptions passwordOptions(std::function<void(const std::string&)> onChange);
// The address of whoever came last, kept on this device.
std::string storedEmail();
void storeEmail(const std::string& email);
// What has been typed, while the server has not answered yet: when the game must start again, the form comes back as it was.
struct cTyped {
    std::string Email, Name, Password, Confirmation;    // the name: of an account by link
    bool IsRegistration = false;
};
inline std::optional<cTyped> Unanswered;
ui::BitmapRef mirrored(const ui::BitmapRef& bitmap);
}
