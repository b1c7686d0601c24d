#include "TextInput.h"
#include "Clipboard.h"
#include "Painter.h"
#include "Stage.h"
#include "TextLayout.h"
#include "utf8.h"

namespace ui {

TextInput::TextInput(TextStyle style, std::string value) : Text(std::move(style)) {
    tab = true;
    mAdvances = true;
    MakeSelectable();
    Listen(On::Key, this, [this](Event& event) { KeyPressed(event); });
    Listen(On::FocusOut, this, [this](Event&) { Compose({}); });
    SetValue(std::move(value));
}

void TextInput::Restrict(std::string_view characters) {
    struct Range { char32_t from, to; bool isAllowed; };
    std::vector<Range> ranges;
    std::u32string pattern = Decode(characters);
    bool isAllowed = true;
    for (std::size_t i = 0; i < pattern.size(); ++i) {
        if (pattern[i] == '^') {                        // turns what follows round
            isAllowed = !isAllowed;
            continue;
        }
        auto next = [&] { return pattern[i] == '\\' && i + 1 < pattern.size() ? pattern[++i] : pattern[i]; };
        char32_t from = next(), to = from;
        if (i + 2 < pattern.size() && pattern[i + 1] == '-') i += 2, to = next();
        ranges.push_back({from, to, isAllowed});
    }
    allowed = [ranges, othersAre = pattern.starts_with('^')](char32_t character) {
        bool result = othersAre;
        for (auto& range : ranges)
            if (character >= range.from && character <= range.to) result = range.isAllowed;
        return result;
    };
}

void TextInput::SetPassword(bool isPassword) {
    mPassword = isPassword;
    Refresh();
}

void TextInput::SetField(double width, double height) {
    mFieldWidth = width, mFieldHeight = height;
    clip = width > 0 && height > 0 ? std::optional(Rect{0, 0, width, height}) : std::nullopt;
    CaretMoved();
}

void TextInput::SetHtml(std::string_view html) { SetValue(RichText::FromHtml(html).plain); }

void TextInput::SetValue(std::string value) {
    mValue = std::move(value);
    mComposing.clear();
    Refresh();
    PlaceCaret(CountCharacters(mValue), false);
}

// What is seen: the value, or as many dots, with the unfinished composition at the caret.
void TextInput::Refresh() {
    auto shown = [this](std::string_view text) {
        std::string dots;
        for (std::size_t i = CountCharacters(text); mPassword && i > 0; --i) dots += "\u2022";
        return mPassword ? dots : std::string(text);
    };
    std::string value = shown(mValue), composing = shown(mComposing);
    std::size_t at = ByteOf(value, CaretPlace()), end = at + composing.size();
    RichText text(value.insert(at, composing));
    if (!composing.empty()) {
        TextFormat underlined;
        underlined.underline = true;
        text.runs = {{0, at, {}}, {at, end, underlined}, {end, text.plain.size(), {}}};
    }
    Show(std::move(text));
}

void TextInput::Compose(std::string_view utf8) {
    if (utf8 == mComposing || !editable) return;
    mComposing = utf8;
    Refresh();
    CaretMoved();
}

void TextInput::Commit(std::string_view utf8) {
    mComposing.clear();
    if (!editable) return Refresh();
    std::size_t count = CountCharacters(mValue) - (SelectionEnd() - SelectionStart());
    std::string accepted;
    for (char32_t character : Decode(utf8)) {
        bool isText = character == '\n' ? multiline : character >= ' ' && character != 0x7F;
        if (!isText || (allowed && !allowed(character)) || (maxChars && count >= maxChars)) continue;
        Append(accepted, character);
        ++count;
    }
    Replace(SelectionStart(), SelectionEnd(), accepted);
}

void TextInput::Erase(int characters) {
    if (!editable) return;
    std::size_t from = SelectionStart(), to = SelectionEnd();
    for (; characters < 0 && !HasSelection(); ++characters) from = Layout().PlaceBeside(from, -1);
    for (; characters > 0 && !HasSelection(); --characters) to = Layout().PlaceBeside(to, 1);
    Replace(from, to, {});
}

void TextInput::Replace(std::size_t from, std::size_t to, std::string_view with) {
    std::string before = mValue;
    std::size_t first = ByteOf(mValue, from), last = ByteOf(mValue, to);
    mValue.replace(first, last - first, with);
    PlaceCaret(from, false);                            // in the text still shown
    Refresh();
    PlaceCaret(from + CountCharacters(with), false);
    if (auto changed = onChange; changed && mValue != before) changed(std::string(mValue));
}

void TextInput::Select(std::size_t fromCharacter, std::size_t toCharacter) {
    std::size_t last = CountCharacters(mValue);
    PlaceCaret(std::min(fromCharacter, last), false);
    PlaceCaret(std::min(toCharacter, last), true);
}

std::string TextInput::Selected() const { return mPassword ? "" : Text::Selected(); }

// ---- keys

std::size_t TextInput::PlaceFor(const Event& event) const {
    auto beside = [&](int direction) {
        if (HasSelection() && !event.shift && !event.ctrl) return direction < 0 ? SelectionStart() : SelectionEnd();
        return event.ctrl ? Layout().WordBeside(CaretPlace(), direction) : Layout().PlaceBeside(CaretPlace(), direction);
    };
    Rect caret = Layout().CaretAt(CaretPlace());
    double middle = caret.y + caret.h / 2;
    constexpr double FAR = 1e5;
    switch (event.key) {
        case key::LEFT: return beside(-1);
        case key::RIGHT: return beside(1);
        case key::HOME: return event.ctrl ? 0 : Layout().NearestPlace({-FAR, middle});
        case key::END: return event.ctrl ? CountCharacters(mValue) : Layout().NearestPlace({FAR, middle});
        case key::UP: return Layout().NearestPlace({caret.x, middle - caret.h});
        case key::DOWN: return Layout().NearestPlace({caret.x, middle + caret.h});
        default: return CaretPlace();
    }
}

void TextInput::KeyPressed(const Event& event) {
    bool isWord = event.ctrl && !HasSelection();
    switch (event.key) {
        case key::LEFT: case key::RIGHT: case key::HOME: case key::END: case key::UP: case key::DOWN:
            return PlaceCaret(PlaceFor(event), event.shift);
        case key::BACKSPACE:
            if (isWord) PlaceCaret(Layout().WordBeside(CaretPlace(), -1), true);
            return Erase(-1);
        case key::DELETE:
            if (isWord) PlaceCaret(Layout().WordBeside(CaretPlace(), 1), true);
            return Erase(1);
        case key::ENTER:
            return multiline ? Commit("\n") : void();
        case 'x':
            if (!event.ctrl || !HasSelection() || mPassword) return;
            SetClipboard(Selected());
            return Erase(-1);
        case 'v':
            return event.ctrl ? Commit(Clipboard()) : void();
    }
}

// ---- looks

bool TextInput::HasFocus() const {
    Stage* stage = OnStage();
    return stage && stage->Focused() == this;
}

Rect TextInput::Caret() const {
    constexpr double THICKNESS = 1.5;
    Rect caret = Layout().CaretAt(CaretPlace() + CountCharacters(mComposing));
    return {caret.x - mScroll.x, caret.y - mScroll.y, THICKNESS, caret.h};
}

Rect TextInput::OwnBounds() const {
    Rect bounds = Text::OwnBounds(), caret = Layout().CaretAt(0);
    return {0, 0, mFieldWidth > 0 ? mFieldWidth : std::max(bounds.w, caret.h), mFieldHeight > 0 ? mFieldHeight : std::max(bounds.h, caret.h)};
}

// Keeps the caret within the field, and a text that fits where its alignment wants it.
void TextInput::CaretMoved() {
    mSinceCaretMoved = 0;
    if (mFieldWidth <= 0 || mFieldHeight <= 0) return;
    Rect caret = Caret();
    auto scroll = [](double& from, double caretFrom, double caretTo, double field, double text, double aligned) {
        if (text <= field) return void(from = aligned);
        if (caretTo > field) from += caretTo - field;
        if (caretFrom < 0) from += caretFrom;
        from = std::clamp(from, 0., text - field);
    };
    double share = Style().align == TextStyle::Right ? 1 : Style().align == TextStyle::Centre ? .5 : 0;
    double width = Style().wrap > 0 ? Style().wrap : TextWidth() + caret.w;
    scroll(mScroll.x, caret.x, caret.x + caret.w, mFieldWidth, width, share * (width - mFieldWidth));
    scroll(mScroll.y, caret.y, caret.y + caret.h, mFieldHeight, TextHeight(), 0);
}

void TextInput::Advance(double seconds) { mSinceCaretMoved += seconds; }

void TextInput::Paint(Painter& painter) {
    Text::Paint(painter);
    bool isLit = std::fmod(mSinceCaretMoved, 1) < .5;
    if (isLit && editable && HasFocus()) painter.Fill(Caret(), Style().colour);
}

}
