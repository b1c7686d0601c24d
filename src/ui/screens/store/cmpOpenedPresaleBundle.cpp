#include "cmpOpenedPresaleBundle.h"
#include "frame/shortcuts.h"

using Look = cQuorvansUiConstants;

cmpOpenedPresaleBundle::cmpOpenedPresaleBundle(const cExpansionDef& set, const std::vector<int>& cards, cClosedCB closedCB)
    : cmpCardReveal(std::move(closedCB)) {
    const cExpansionPresaleBundleDef& box = *set.PresaleBundle;
    mUiFactory.CreateLabelWithStyle(0, 0, Look::LabelStyleHeaderKelmScot, Scale(50),
        {.fontColor = Look::COLOR_GOLDEN_YELLOW, .text = L("store_opened_presale_box_title")},
        {.hAlign = eKivoHAlign::CENTER, .top = Scale(10), .vAlign = eKivoVAlign::TOP});
    AddCards(box, cards);
    auto another = mUiFactory.CreateLabelWithStyle(0, 0, Look::LabelStyleHeaderKelmScot, Scale(24), {.text = L("store_opened_pack_buy_another_button")},
                                                   {.vAlign = eKivoVAlign::CENTER});
    auto price = mUiFactory.CreateQuorvansPurchaseButton(Look::BUTTON_SIZE_44_146, [this](cComponentData&) {
        cKivoSounds::Play(cKivoSounds::MOUSE_DEFAULT_CLICK);
        Report(CLOSED_BUY_PREMIUM);
    }, eCurrencyType::CURRENCY_TWO, box.Price2, {.fontSizeOverride = Scale(26), .labelAlignRight = true}, {.name = "buy_another_gems"});
    mBuyMore = mUiFactory.CreateHGroup(0, 0, {another, price}, Scale(10),
        {.alpha = 0, .bottom = Scale(20), .hAlign = eKivoHAlign::CENTER, .mouseChildren = false, .vAlign = eKivoVAlign::BOTTOM});
    ShowPopupCB = [this] { Show(); };
}

// They stand where they would in a full box.
void cmpOpenedPresaleBundle::AddCards(const cExpansionPresaleBundleDef& box, const std::vector<int>& cards) {
    const double pitchX = Scale(139 + 10), pitchY = Scale(194 + 10);
    const int columns = std::max(1, box.DisplayCols);
    for (int i = 0; i < std::min(int(cards.size()), box.DisplayRows * columns); ++i)
        AddCard(cards[std::size_t(i)], eCardScale::CARD_SCALE_MEDIUM, true,
            {mMainContainer->Width() / 2 + (i % columns - (columns - 1) / 2.) * pitchX, mMainContainer->Height() / 2 + (i / columns - (box.DisplayRows - 1) / 2.) * pitchY});
}

void cmpOpenedPresaleBundle::Show() {
    constexpr double FADE = 1, SLASHED = .35;
    const double landed = Reveal();
    timer().After(this, SLASHED, [this] { mSlash->visible = false; });             // there is no pack around it
    timer().Animate(mBuyMore, FADE).To<&ui::Node::alpha>(1).Delay(landed).Done(Bind([this] { mBuyMore->pointerChildren = true; }));
    timer().After(this, landed + FADE / 2, [this] { mCloseButton->visible = true; });
}
