#include "rdrTournamentCreditPack.h"
#include "cPlayerDataMgr.h"
#include "cTournamentCreditStoreDef.h"
#include "frame/cBoxLabel.h"
#include "frame/shortcuts.h"
#include "portal/cPortalMgr.h"
#include "tournamentParts.h"

using Look = cQuorvansUiConstants;

rdrTournamentCreditPack::rdrTournamentCreditPack(cRendererArgs args) : rdrKivoBase(std::move(args)) {
    mUiFactory.CreateContainer(0, 0, Width(), Height());
    mUiFactory.CreateImage(0, 0, "tournament_credit_component");
    UpdateData(Data());
}

void rdrTournamentCreditPack::UpdateData(const cKivoRow& row) {
    rdrKivoBase::UpdateData(row);
    constexpr double CREDIT = 48;
    discard(mContent);
    visible = bool(row);
    if (!visible) return;
    mContent = AddChildComponent(ui::New<cKivoContainer>(Width(), Height()));
    const cTournamentCreditStoreDef& pack = RdrData().TournamentCreditStoreDef;
    mContent->AddChildComponent(mUiFactory.CreateImage(Scale(14), Scale(16), "tournament_credit"))->Resize(Scale(CREDIT), Scale(CREDIT));
    AddText({68, 4, 182, 72}, Look::LabelStyleHeaderKelmScot, 25,
            replaceFirst(L("popup_buy_tournament_credits_amount"), "[amount]", std::to_string(pack.TournamentCreditAmount)), eKivoHAlign::LEFT);
    if (pack.BonusGemAmount > 0) CreateBonus(pack.BonusGemAmount);
    CreateButtons();
    if (pack.ShowBestValueFlag) CreateRibbon("tournament_credit_best_value");
    else if (pack.ShowMostPopularFlag) CreateRibbon("tournament_credit_most_popuplar");
}

void rdrTournamentCreditPack::AddText(ui::Rect box, const cKivoLabelStyleDef& style, double size, const std::string& text, eKivoHAlign align) {
    addText(*mContent, {Scale(box.x), Scale(box.y), Scale(box.w), Scale(box.h)}, style, Scale(size), {.hAlign = align, .text = text});
}

void rdrTournamentCreditPack::CreateBonus(int gems) {
    AddText({248, 16, 22, 46}, Look::LabelStyleHeaderKelmScot, 28, "+");
    mContent->AddChildComponent(mUiFactory.CreateImage(Scale(270), Scale(2), "star_burst", {.bitmapDataScale = 76. / 96}));
    mContent->AddChildComponent(mUiFactory.CreateImage(Scale(280), Scale(20), "header_gem", {.bitmapDataScale = 26. / 40}));
    AddText({303, 17, 36, 30}, Look::LabelStyleHeaderKelmScot, 18, std::to_string(gems), eKivoHAlign::LEFT);
    AddText({274, 42, 68, 22}, inColour(Look::LabelStyleHeaderKelmScot, TOURNAMENT_CYAN), 15, L("popup_buy_tournament_credits_bonus"));
}

void rdrTournamentCreditPack::CreateButtons() {
    constexpr double LAST = 380, STEP = 150, TOP = 18;
    const rTournamentCreditStoreData& row = RdrData();
    const cTournamentCreditStoreDef& pack = row.TournamentCreditStoreDef;
    const std::string amount = std::to_string(pack.TournamentCreditAmount);
    const cKivoOptions options{.mouseOverSound = cKivoSounds::MOUSE_DEFAULT_MOUSEOVER, .name = "buy_" + amount};
    const auto add = [this](ui::Ref<cKivoImage> button, double x) {
        mContent->AddChildComponent(button);
        button->x = Scale(x), button->y = Scale(TOP);
        return button;
    };
    const auto sell = [&](eCurrencyType currency, int price, double x, const char* buttonName) {
        cKivoOptions named = options;
        named.name = buttonName + amount;
        return add(mUiFactory.CreateQuorvansPurchaseButton(Look::BUTTON_SIZE_44_146, [this, currency](cComponentData&) {
            if (const auto purchase = RdrData().PurchaseCB) purchase(RdrData(), currency);
        }, currency, price, {.fontSizeOverride = Scale(26), .labelAlignRight = true}, named), x);
    };
    if (pack.Price1 > 0)
        sell(eCurrencyType::CURRENCY_ONE, pack.Price1, pack.Price2 > 0 ? LAST - STEP : LAST, "coins_")->SetEnabled(player().CurrencyOne() >= pack.Price1);
    if (pack.Price2 > 0) sell(eCurrencyType::CURRENCY_TWO, pack.Price2, LAST, "gems_");
    if (pack.Price1 > 0 || pack.Price2 > 0) return;

    const std::string currency = cPortalMgr::GetInstance().Portal().PortalCurrencyBaseImageName();
    const auto button = add(mUiFactory.CreateQuorvansButton(0, 0, Look::BUTTON_SIZE_44_146, [this](cComponentData&) {
        if (const auto purchase = RdrData().PremiumPurchaseCB) purchase(RdrData());
    }, currency.empty() ? row.PortalPriceData.Display : row.PortalPriceData.Amount, {.fontSizeOverride = Scale(26)}, options), LAST);
    if (!currency.empty()) button->AddChildComponent(mUiFactory.CreateImage(Scale(7), 0, "store_" + currency, {}, {.vAlign = eKivoVAlign::CENTER}));
}

void rdrTournamentCreditPack::CreateRibbon(const char* key) {
    constexpr double WIDTH = 132;
    static const cKivoLabelStyleDef onRibbon{"KelmScot", Look::COLOR_WHITE, {cKivoConstants::GetTextOutlineFilter(0xFF4012)}};
    mContent->AddChildComponent(mUiFactory.CreateThreeSliceImage(Scale(446), -Scale(12), Look::HeroStoreSaleBannerThreeSliceDef, Scale(WIDTH), {}, {.mouseEnabled = false}));
    AddText({452, -13, 120, 28}, onRibbon, 16, L(key));
}
