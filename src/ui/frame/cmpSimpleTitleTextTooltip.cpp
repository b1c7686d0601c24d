#include "cmpSimpleTitleTextTooltip.h"
#include "cKivoNinePieceImage.h"
#include "cQuorvansKivoFactory.h"

using Look = cQuorvansUiConstants;

static constexpr double TITLE_Y = 7, BODY_Y = 30, TEXT_X = 10, WIDTH_BUFFER = 27, HEIGHT_BUFFER = 20;
static constexpr int TEXT_WIDTH = Look::TOOLTIP_MAX_WIDTH - 20;

cmpSimpleTitleTextTooltip::cmpSimpleTitleTextTooltip(const std::string& title, std::uint32_t titleColour, std::uint32_t titleOutline,
                                                     const std::string& body) : cKivoContainer(0, 0) {
    mTitle = ui::New<cKivoLabel>("KelmScot", Look::TOOLTIP_TITLE_SIZE, cKivoLabelOptions{
        .filters = {cKivoConstants::GetTextOutlineFilter(titleOutline)}, .fontColor = titleColour, .text = title});
    const double titleHeight = mTitle->TextHeight();
    cQuorvansKivoFactory::FitLabel(*mTitle, TEXT_WIDTH);
    const cKivoLabelStyleDef& style = cGlobals::UsesSingleFont() ? Look::LabelStyleBodyKelmScot : Look::LabelStyleTooltips;
    mBody = ui::New<cKivoLabel>(style.FontName, Look::TOOLTIP_FONT_SIZE, cKivoLabelOptions{
        .fontColor = Look::COLOR_DARK_BROWN, .maxTextWidth = TEXT_WIDTH, .verticalSpacing = -5});
    mBody->SetHtmlText(body);

    const double textWidth = std::max(mTitle->TextWidth(), mBody->TextWidth());
    Resize(std::ceil(std::min<double>(Look::TOOLTIP_MAX_WIDTH, textWidth + WIDTH_BUFFER)),
           std::ceil(titleHeight + mBody->TextHeight() + HEIGHT_BUFFER));
    Add(ui::New<cKivoNinePieceImage>(Look::TooltipNinePieceDef, Width(), Height()));
    Add(mTitle);
    Add(mBody);
    mTitle->x = mBody->x = TEXT_X;
    mTitle->y = TITLE_Y;
    PlaceBody();
}

void cmpSimpleTitleTextTooltip::PlaceBody() { mBody->y = mTitle->TextHeight() == 0 ? TITLE_Y : BODY_Y; }

void cmpSimpleTitleTextTooltip::UpdateText(const std::string& title, const std::string& body) {
    mTitle->SetHtmlText(title);
    mBody->SetHtmlText(body);
    PlaceBody();
}
