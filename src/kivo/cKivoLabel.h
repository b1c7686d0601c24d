#pragma once
#include "Text.h"
#include "cKivoComponent.h"

struct cKivoLabelStyleDef {
    std::string FontName;                               // "KelmScot" or "Komika"
    std::uint32_t Color = 0xFFFFFF;
    std::vector<ui::Filter> Filters;
};

struct cKivoLabelOptions {
    std::vector<ui::Filter> filters;                    // of the text itself
    std::optional<std::uint32_t> fontColor;             // none: white, or the style's
    std::string htmlText;                               // shown in place of `text`
    int maxTextWidth = 0;                               // above 0, the text wraps there
    std::string text;
    ui::TextStyle::Align textAlign = ui::TextStyle::Left;
    std::optional<double> verticalSpacing;              // between lines. None: 0 from the factory, else -2
};

// All text on the display. Chinese and Japanese have fonts and spacing of their own. Coloured text has a black shadow, one
// unit down and to the right.
class cKivoLabel : public cKivoComponent {
public:
    cKivoLabel(std::string font, double size, cKivoLabelOptions options = {});
    std::string_view ClassName() const override { return "cKivoLabel"; }

    virtual std::string Text() const { return mTextField->Plain(); }
    virtual void SetText(const std::string&);
    void SetHtmlText(std::string html);                 // its formats last until the label's look changes. Places nothing
    std::uint32_t Colour() const { return mFontColour; }
    void SetColour(std::uint32_t);
    double FontSize() const { return mFontSize; }
    void SetFontSize(double);
    void SetFont(const std::string&);
    void SetVerticalSpacing(double);
    void SetLabelStyle(const cKivoLabelStyleDef&);
    void SetFilters(std::vector<ui::Filter>);
    void SetWordWrap(bool);
    double MaxTextWidth() const { return mTextField->Width(); }
    void SetMaxTextWidth(double);                       // where it wraps
    int NumberOfLines() const { return CleanedUp() ? 1 : mTextField->Lines(); }
    double TextWidth() const { return mTextField->TextWidth(); }
    double TextHeight() const { return mTextField->TextHeight(); }
    ui::Text* GetTextField() const { return mTextField; }
    void MakeSelectable() { mTextField->MakeSelectable(); }
    void PopText(double fromSize, double toSize, double seconds);       // lets a changed number jump

protected:
    cKivoLabel(std::string font, double size, cKivoLabelOptions options, ui::Ref<ui::Text> field);
    ui::TextStyle Format() const;
    void UpdateTextFormat();

private:
    ui::Ref<ui::Text> mTextField;
    std::string mFont;
    double mFontSize, mVerticalSpacing, mMaxTextWidth;
    std::uint32_t mFontColour;
    ui::TextStyle::Align mAlign;
    bool mWordWrap, mHasShadow;
};
