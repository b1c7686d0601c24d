/*
 * Drives a text field whose style is worked out anew from the label's own settings. Setters store
 * a value and Format makes a style of them all, replacing font and spacing for languages with a
 * single font. UpdateTextFormat applies it and writes the plain text back, which also redraws the
 * label; the setters for wrapping only apply the style.
 */
#include "cKivoLabel.h"
#include "App.h"
#include "cGlobals.h"

// A copy of the text in black, outline and all.
static const ui::Filter SHADOW{.kind = ui::Filter::Shadow, .blur = 0, .strength = 1, .distance = 1.4142f, .angle = 45};

static std::string languageFont() { return cGlobals::Language == "chi" ? "Chinese" : "Japanese"; }

cKivoLabel::cKivoLabel(std::string font, double size, cKivoLabelOptions options)
    : cKivoLabel(std::move(font), size, std::move(options), ui::New<ui::Text>()) {}

// mHasShadow may read mFontColour because members are initialised in the order of their
// declaration. A label that starts out black never gets a shadow, whatever its later colour.
cKivoLabel::cKivoLabel(std::string font, double size, cKivoLabelOptions options, ui::Ref<ui::Text> field)
    : mTextField(std::move(field)), mFont(std::move(font)), mFontSize(size), mVerticalSpacing(options.verticalSpacing.value_or(-2)),
      mMaxTextWidth(options.maxTextWidth), mFontColour(options.fontColor.value_or(0xFFFFFF)), mAlign(options.textAlign),
      mWordWrap(options.maxTextWidth > 0), mHasShadow(mFontColour != 0) {
    mTextField->SetStyle(Format());
    mTextField->SetText(std::move(options.text));
    SetFilters(std::move(options.filters));
    Add(mTextField);
    if (!options.htmlText.empty()) SetHtmlText(std::move(options.htmlText));
}

ui::TextStyle cKivoLabel::Format() const {
    ui::TextStyle style{.font = mFont, .size = mFontSize, .leading = mVerticalSpacing, .wrap = mWordWrap ? mMaxTextWidth : 0,
                        .colour = opaque(mFontColour), .align = mAlign};
    if (!cGlobals::UsesSingleFont()) return style;
    constexpr double KOMIKA_SHARE = .65;                // body text is set smaller in these scripts
    // Asks for mFont, as the style's font is about to be replaced. Size 20 becomes 13.
    if (mFont == "Komika") style.size *= KOMIKA_SHARE;
    style.font = languageFont();
    // This overrides the label's own spacing, so SetVerticalSpacing shows no effect in these
    // languages.
    style.leading = cGlobals::Language == "chi" ? 0 : 4;
    return style;
}

void cKivoLabel::UpdateTextFormat() {
    // After a clean-up, setters such as SetFontSize merely store their value.
    if (CleanedUp()) return;
    std::string text = Text();
    mTextField->SetStyle(Format());
    SetText(text);                                      // html loses its formats: its own colours and sizes no longer fit
}

void cKivoLabel::SetText(const std::string& text) {
    mTextField->SetText(text);
    Redraw();
}

void cKivoLabel::SetHtmlText(std::string html) {
    // Html can name fonts itself and so bypass Format, hence the exchange here.
    if (cGlobals::UsesSingleFont())
        for (const char* font : {"KelmScot", "Komika"}) html = replaceFirst(std::move(html), font, languageFont());
    mTextField->SetHtml(html);
}

void cKivoLabel::SetColour(std::uint32_t colour) {
    if (colour == mFontColour) return;
    mFontColour = colour;
    if (colour == 0 && mHasShadow) {
        mHasShadow = false;                             // for good
        // Filters are compared by value, so an equal one that the owner supplied goes too.
        std::erase(mTextField->filters, SHADOW);
    }
    UpdateTextFormat();
}

void cKivoLabel::SetFontSize(double size) {
    mFontSize = size;
    UpdateTextFormat();
}

void cKivoLabel::SetFont(const std::string& font) {
    mFont = cGlobals::UsesSingleFont() ? languageFont() : font;
    UpdateTextFormat();
}

void cKivoLabel::SetVerticalSpacing(double spacing) {
    if (spacing == mVerticalSpacing) return;
    mVerticalSpacing = spacing;
    UpdateTextFormat();
}

void cKivoLabel::SetLabelStyle(const cKivoLabelStyleDef& style) {
    mFont = style.FontName;
    mFontColour = style.Color;
    SetFilters(style.Filters);
    UpdateTextFormat();
}

void cKivoLabel::SetFilters(std::vector<ui::Filter> filters) {
    mTextField->filters = std::move(filters);
    // The assignment has replaced the whole list, the shadow included, so it is appended each
    // time.
    if (mHasShadow) mTextField->filters.push_back(SHADOW);
}

void cKivoLabel::SetWordWrap(bool wraps) {
    mWordWrap = wraps;
    mTextField->SetStyle(Format());
}

void cKivoLabel::SetMaxTextWidth(double width) {
    mMaxTextWidth = width;
    mTextField->SetStyle(Format());
}

void cKivoLabel::PopText(double fromSize, double toSize, double seconds) {
    // Each size goes through UpdateTextFormat, so a label with html is plain text from here on.
    SetFontSize(fromSize);
    ui::App::Current().time.Animate(this, seconds).To<&cKivoLabel::FontSize, &cKivoLabel::SetFontSize>(toSize);
}
