#include "readableCard.h"
#include "cmpCardTooltip.h"
#include "frame/cQuorvansUiConstants.h"

ui::Ref<cmpStaticCard> createReadableCard(int card, double scalePercent, bool isLimitedEdition, bool isAlternateArt) {
    auto picture = ui::New<cmpStaticCard>(card, scalePercent, false, isLimitedEdition, isAlternateArt);
    picture->filters = {cQuorvansUiConstants::DropShadow};
    picture->SetTooltipDelay(cQuorvansUiConstants::TOOLTIP_CARD_DELAY);
    picture->SetTooltipFunction([picture = picture.get(), isLimitedEdition] {
        if (!picture->Tooltip()) picture->SetTooltip(ui::New<cmpCardTooltip>(picture->CardDefId(), false, eTeam::None, false, isLimitedEdition));
    });
    return picture;
}
