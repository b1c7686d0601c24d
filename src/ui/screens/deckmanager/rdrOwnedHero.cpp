#include "rdrOwnedHero.h"
#include "cDeckRules.h"
#include "cDefDataMgr.h"
#include "cLadderRules.h"
#include "cTimeMgr.h"
#include "cUtils.h"
#include "cardface/cCardCache.h"
#include "frame/shortcuts.h"

using Look = cQuorvansUiConstants;

rdrOwnedHero::rdrOwnedHero(cRendererArgs args) : rdrKivoBase(std::move(args)) {
    constexpr double COUNTDOWN_TOP = 131;
    mUiFactory.CreateContainer(0, 0, RDR_WIDTH, RDR_HEIGHT);
    mCard = mUiFactory.CreateImageFromBitmapData(0, 0, nullptr);
    mCard->scaleX = mCard->scaleY = int(CARD_SCALE_MEDIUM) / 100.;
    mCountdown = mUiFactory.CreateLabel(0, Scale(COUNTDOWN_TOP), "KelmScot", Scale(24),
        {.filters = {cKivoConstants::GetTextOutlineFilter(0x220000)}, .fontColor = 0xFF0000}, {.hAlign = eKivoHAlign::CENTER, .mouseEnabled = false});
    mRefusal = mUiFactory.AddComponent(Scale(8), Scale(65), ui::New<cmpRefusal>());
    SetIsButton(true);
    MouseOverSound = cKivoSounds::MOUSE_DEFAULT_MOUSEOVER;
    SetCustomClickCB(mMouseClickRendererCB);
    SetTooltipFunction([this] {
        if (Data() && !Tooltip()) SetTooltip(ui::New<cKivoImage>(cGlobals::CardCache->GetStaticHeroCard(Row().HeroDefId)));
    });
    mSecondPassed = cGlobals::TimeMgr->SecondPassed.Listen(Bind([this] { SecondPassedCB(); }));
    rdrOwnedHero::UpdateData(Data());
}

void rdrOwnedHero::UpdateData(const cKivoRow& row) {
    rdrKivoBase::UpdateData(row);
    SetTooltip(nullptr);
    visible = row != nullptr;
    if (!row) return;
    name = "hero_" + std::to_string(Row().HeroDefId);
    mCard->SetBitmap(eKivoButtonState::NORMAL, cGlobals::CardCache->GetStaticHeroCard(Row().HeroDefId));
    const int ladder = Row().CurrentDeck ? Row().CurrentDeck->EnrolledLadderId : -1;
    const bool mayLead = ladder == -1 || cLadderRules::GetLadderRules(ladder).DeckRules.IsHeroValid(Row().HeroDefId);
    mRefusal->Show(mayLead ? "" : "deck_manager_card_disabled_ladder_rules");
    mCard->SetEnabled(mayLead);
    SetClicksEnabled(mayLead);
    colour = {};                                        // the picture alone is dark
    SecondPassedCB();
}

void rdrOwnedHero::SecondPassedCB() {
    if (!Data()) return;
    const std::int64_t expiry = player().GetHeroUnlockedExpireTime(Row().HeroDefId);
    mCountdown->visible = expiry > 0;
    if (expiry <= 0) return;
    mCountdown->SetText(ConvertSecondsToHMSString(std::max<std::int64_t>(expiry - cGlobals::TimeMgr->CurrentTime(), 0)));
    mCountdown->UpdatePosition();
}
