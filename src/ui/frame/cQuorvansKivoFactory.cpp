/*
 * Builds the game's buttons, prices and labels on top of the toolkit's own factory methods. A
 * button is a picture with its text as a child, which is found again by name; a purchase button
 * starts as such a button and has its label reworked into a price. FitLabel is the one place where
 * text is shrunk to a width, so text, font size and filters are set before it is called.
 */
#include "cQuorvansKivoFactory.h"
#include "cResourceMgr.h"
#include "json.h"
#include "cTooltipMgr.h"
#include "tint.h"

using ui::Ref;

// Works on its own copy of the list. The shadow goes to the front, and a list that already holds
// it stays as it is, so that it is not applied twice.
static std::vector<ui::Filter> withDropShadow(std::vector<ui::Filter> filters) {
    const ui::Filter& shadow = cQuorvansUiConstants::DropShadow;
    if (std::ranges::find(filters, shadow) == filters.end()) filters.insert(filters.begin(), shadow);
    return filters;
}

// Shrinks but does not enlarge. A text 200 wide at size 36 that gets a width of 150 is set to 36 *
// 150 / 200 = 27. A broken size is rounded down, since rounding up could make the text too wide
// again.
void cQuorvansKivoFactory::FitLabel(cKivoLabel& label, double width) {
    if (label.TextWidth() > width) label.SetFontSize(std::floor(label.FontSize() * width / label.TextWidth()));
}

// The full size is set first because FitLabel cannot enlarge. Without that, a label once shrunk
// for a long text would stay small for a short one.
void cQuorvansKivoFactory::SetFittingText(cKivoLabel& label, const std::string& text, double fontSize, double width) {
    label.SetFontSize(fontSize);
    label.SetText(text);
    FitLabel(label, width);
}

static constexpr double BUTTON_SIDES = 16;

// Needs a child "label" that is a cKivoLabel. A purchase button has none, as its label is renamed
// "cost".
void cQuorvansKivoFactory::SetButtonText(const cKivoImage& button, const std::string& text, double fontSize) {
    SetFittingText(dynamic_cast<cKivoLabel&>(*button.Find("label")), text, fontSize, button.Width() - BUTTON_SIDES);
}

Ref<cKivoImage> cQuorvansKivoFactory::CreateQuorvansButton(double x, double y, const std::string& imageName, cKivoCB clickCB,
                                                           const std::string& text, const cQuorvansButtonOptions& button,
                                                           cKivoOptions options) {
    constexpr double BELOW_CENTRE = 2;
    const double scale = button.bitmapDataScale.value_or(1);
    Ref<cKivoImage> image;
    // One of the two scales is enough to come here: the other axis then counts as 1, and
    // bitmapDataScale has no effect.
    if (button.bitmapDataScaleX || button.bitmapDataScaleY) {
        image = CreateImageFromBitmapData(x, y, cResourceMgr::GetInstance().getBitmapAssetScaled(
            imageName, button.bitmapDataScaleX.value_or(1), button.bitmapDataScaleY.value_or(1)));
        if (clickCB) {
            image->SetIsButton(true);
            image->SetCustomClickCB(std::move(clickCB));
        }
    } else if (clickCB) {
        image = CreateImageButton(x, y, imageName, {.bitmapDataScale = scale, .clickCB = std::move(clickCB)});
    } else {
        image = CreateImage(x, y, imageName, {.bitmapDataScale = scale});
    }

    auto label = CreateLabelWithStyle(0, 0, cQuorvansUiConstants::LabelStyleWhiteKelmScot, std::floor(button.fontSizeOverride.value_or(BUTTON_FONT_SIZE)),
        {.text = text, .textAlign = ui::TextStyle::Centre},
        {.hAlign = eKivoHAlign::CENTER, .name = "label", .vAlign = eKivoVAlign::CENTER, .vCenter = BELOW_CENTRE});
    if (button.textFilters) label->SetFilters(*button.textFilters);
    // The text may use the picture's width less 16. A picture without a width is passed over,
    // because its room would be -16 and the font size would come out below zero.
    if (image->Width() > 0) FitLabel(*label, image->Width() - BUTTON_SIDES);
    image->AddChildComponent(label);

    // The caller's own filters are kept beside the shadow. The options go on here, once for all
    // three ways in which the picture can be made.
    options.filters = withDropShadow(options.filters.value_or(std::vector<ui::Filter>()));
    CheckForGlobalOptions(*image, options);
    return image;
}

static std::string_view currencyIcon(eCurrencyType currency) {
    switch (currency) {
    case eCurrencyType::CURRENCY_ONE: return "store_coin";
    case eCurrencyType::CURRENCY_TWO: return "store_gem";
    case eCurrencyType::CURRENCY_HONOR: return "honor_small";
    default: return "";
    }
}

Ref<cKivoImage> cQuorvansKivoFactory::CreateQuorvansPurchaseButton(const std::string& imageName, cKivoCB clickCB, eCurrencyType currency,
                                                                   int amount, const cQuorvansButtonOptions& button, cKivoOptions options) {
    constexpr double FONT_SIZE = 24, RIGHT = 10;
    // Replaces any mouse-over sound that the caller has put into the options.
    options.mouseOverSound = cKivoSounds::MOUSE_DEFAULT_MOUSEOVER;
    auto image = CreateQuorvansButton(0, 0, imageName, std::move(clickCB), std::to_string(amount), button, std::move(options));
    auto icon = CreateImage(7, 0, currencyIcon(currency), {}, {.name = "icon", .vAlign = eKivoVAlign::CENTER, .vCenter = 1});
    image->AddChildComponent(icon);

    Ref<cKivoLabel> cost = dynamic_cast<cKivoLabel*>(image->Find("label"));
    cost->name = "cost";
    image->Add(cost);                                   // over the icon
    // This size replaces the one that CreateQuorvansButton chose when it fitted the label.
    cost->SetFontSize(std::floor(button.fontSizeOverride.value_or(FONT_SIZE)));
    if (button.labelHCenter) cost->SetHorizontalCenter(*button.labelHCenter);
    if (button.labelAlignRight) {
        cost->SetHorizontalAlignment(eKivoHAlign::RIGHT);
        cost->SetRight(RIGHT);
    }
    return image;
}

Ref<cKivoImage> cQuorvansKivoFactory::CreateQuorvansCloseButton(double x, double y, cKivoCB clickCB, const cKivoOptions& alignment) {
    auto button = CreateImageButton(x, y, "close", {.bitmapFilter = cQuorvansUiConstants::DropShadow, .clickCB = std::move(clickCB)},
        {.mouseClickSound = cKivoSounds::MOUSE_DEFAULT_CLICK, .mouseOverSound = cKivoSounds::MOUSE_DEFAULT_MOUSEOVER});
    button->SetAlignmentProperties(alignment);
    return button;
}

Ref<cKivoLabel> cQuorvansKivoFactory::CreateLabelIn(ui::Rect box, const cKivoLabelStyleDef& style, double fontSize, cKivoLabelOptions text,
                                                    const cKivoOptions& options) {
    // Both values are read here because text is moved from in the call that makes the label.
    const bool isWrapped = text.maxTextWidth > 0;
    const double side = text.textAlign == ui::TextStyle::Centre ? .5 : text.textAlign == ui::TextStyle::Right ? 1 : 0;
    auto label = CreateLabelWithStyle(0, 0, style, fontSize, std::move(text), options);
    if (!isWrapped) FitLabel(*label, box.w);
    // Comes after the fitting, which can change the label's width. In a box at x 100 that is 200
    // wide, a label of 120 goes to x 100, 140 or 180 for left, centre or right.
    label->x = box.x + side * (box.w - label->Width());
    label->y = box.y + (box.h - label->Height()) / 2;
    return label;
}

// Eats text from the front until none is left and returns the pieces in reading order. With the
// token "gem", "Pay [gem]5" gives a label "Pay ", the icon and a label "5". Brackets are not
// shown: of an unknown "[x]" only a label "x" remains. Every pass removes at least one character,
// so the loop ends.
std::vector<Ref<cKivoComponent>> cQuorvansKivoFactory::CreateLabelIconArray(
    std::string_view text, const std::vector<std::string>& tokens, const std::vector<Ref<cKivoComponent>>& icons,
    const cKivoLabelStyleDef& style, double fontSize, const cKivoLabelOptions& labels, const cKivoOptions& options) {
    std::vector<Ref<cKivoComponent>> pieces;
    while (!text.empty()) {
        auto stands = [&](const std::string& token) { return text.starts_with("[" + token + "]"); };
        if (const auto token = std::ranges::find_if(tokens, stands); token != tokens.end()) {
            // Icons belong to tokens by their position in the lists. With fewer icons than tokens,
            // at() throws std::out_of_range.
            pieces.push_back(icons.at(std::size_t(token - tokens.begin())));
            text.remove_prefix(token->size() + 2);
        } else if (const std::string_view run = text.substr(0, text.find_first_of("[]")); run.empty()) {
            text.remove_prefix(1);                      // a bracket around no token
        } else {
            auto label = CreateLabelWithStyle(0, 0, style, fontSize, labels, options);
            label->SetHtmlText(std::string(run));
            pieces.push_back(label);
            text.remove_prefix(run.size());
        }
    }
    return pieces;
}

Ref<cKivoImage> cQuorvansKivoFactory::CreateColouredGrayscaleImage(const std::string& imageName, std::uint32_t colour,
                                                                   const cColouredImageOptions& look, const cKivoOptions& options) {
    const ui::BitmapRef source = cResourceMgr::GetInstance().getBitmapAssetScaled(imageName, look.bitmapDataScale, look.bitmapDataScale);
    if (!source) throw cGameError("There is no picture to colour", {{"imageName", imageName}});
    // Scaling by 1 yields a bitmap of its own to tint, so the picture from the resource manager
    // keeps its greys.
    auto coloured = cResourceMgr::ScaleBitmapData(*source, 1, 1);
    TintGrey(*coloured, colour, look.threshold);
    auto image = ui::New<cKivoImage>(std::move(coloured), cKivoImageOptions{.isButton = look.isButton});
    image->filters = {cQuorvansUiConstants::DropShadow};
    if (look.clickCB) image->SetCustomClickCB(look.clickCB);
    CheckForGlobalOptions(*image, options);
    return image;
}

Ref<cKivoComponent> cQuorvansKivoFactory::CreateCustomTooltip(const std::string& text) { return cTooltipMgr::CreateTitleTextTooltip("", text); }

// Tiers count down from the top: 0 is the epic league and 3 the bronze one, while -1 and 4 give
// "". The test for a negative tier must stay ahead of the cast to an unsigned index.
std::string_view cQuorvansKivoFactory::GetLeagueIcon(int tier) {
    constexpr std::array<std::string_view, 4> icons{"icon_epic_league", "icon_gold_league", "icon_silver_league", "icon_bronze_league"};
    return tier >= 0 && tier < int(icons.size()) ? icons[std::size_t(tier)] : "";
}
