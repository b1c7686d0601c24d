#pragma once
#include "cKivoFactory.h"
#include "cQuorvansScrollView.h"
#include "cQuorvansTouchView.h"
#include "cQuorvansUiConstants.h"

struct cQuorvansButtonOptions {
    std::optional<double> bitmapDataScale, bitmapDataScaleX, bitmapDataScaleY;  // of its picture; the last two go together
    std::optional<double> fontSizeOverride;
    std::optional<std::vector<ui::Filter>> textFilters;
    // Of a purchase button's price:
    bool labelAlignRight = false;
    std::optional<double> labelHCenter;
};

struct cColouredImageOptions {
    double bitmapDataScale = 1;
    cKivoCB clickCB;
    bool isButton = true;
    std::uint32_t threshold = 0xFF000000;               // pixels above it take the colour
};

// Makes the game's own standard widgets beside those of the toolkit. Every screen, popup and list row has one over itself.
class cQuorvansKivoFactory : public cKivoFactory {
public:
    using cKivoFactory::cKivoFactory;

    // Its text is the child "label". Without a click callback it is a plain picture. It has the drop shadow in any case.
    ui::Ref<cKivoImage> CreateQuorvansButton(double x, double y, const std::string& imageName, cKivoCB clickCB, const std::string& text,
                                             const cQuorvansButtonOptions& = {}, cKivoOptions = {});
    static constexpr double BUTTON_FONT_SIZE = 36;
    static void SetButtonText(const cKivoImage& button, const std::string& text, double fontSize = BUTTON_FONT_SIZE);    // if it fits
    // Its price is the child "cost", beside the currency's "icon".
    ui::Ref<cKivoImage> CreateQuorvansPurchaseButton(const std::string& imageName, cKivoCB clickCB, eCurrencyType, int amount,
                                                     const cQuorvansButtonOptions& = {}, cKivoOptions = {});
    ui::Ref<cKivoImage> CreateQuorvansCloseButton(double x, double y, cKivoCB clickCB, const cKivoOptions& alignment = {});
    ui::Ref<cQuorvansScrollView> CreateQuorvansScrollview(double x, double y, double width, double height, ui::Ref<cKivoComponent> content,
                                                          const cScrollViewOptions& view = {}, const cKivoOptions& options = {}) {
        return AddComponent(x, y, ui::New<cQuorvansScrollView>(width, height, std::move(content), view), options);
    }
    ui::Ref<cQuorvansTouchView> CreateQuorvansTouchView(double x, double y, double width, double height, ui::Ref<cKivoComponent> content,
                                                        const cKivoOptions& options = {}) {
        return AddComponent(x, y, ui::New<cQuorvansTouchView>(width, height, std::move(content)), options);
    }
    // A label within a box of the layout: in the middle of its height, and smaller where it would be too wide.
    ui::Ref<cKivoLabel> CreateLabelIn(ui::Rect box, const cKivoLabelStyleDef&, double fontSize, cKivoLabelOptions, const cKivoOptions& = {});
    // Text in pieces, with an icon in place of each "[token]".
    std::vector<ui::Ref<cKivoComponent>> CreateLabelIconArray(std::string_view text, const std::vector<std::string>& tokens,
                                                              const std::vector<ui::Ref<cKivoComponent>>& icons, const cKivoLabelStyleDef&,
                                                              double fontSize, const cKivoLabelOptions& = {}, const cKivoOptions& = {});

    // These are added by whoever asked for them.
    ui::Ref<cKivoImage> CreateColouredGrayscaleImage(const std::string& imageName, std::uint32_t colour, const cColouredImageOptions& = {},
                                                     const cKivoOptions& = {});
    static ui::Ref<cKivoComponent> CreateCustomTooltip(const std::string& text);

    static std::string_view GetLeagueIcon(int tier);    // its picture's name; "" for what is no tier
    static void FitLabel(cKivoLabel&, double width);    // a text that is wider becomes smaller
    static void SetFittingText(cKivoLabel&, const std::string& text, double fontSize, double width);    // in that size, if it fits
};
