#include "rdrPromoCard.h"
#include "buying.h"
#include "cDefDataMgr.h"
#include "cPlayerDataMgr.h"
#include "cardface/cDynamicCardCache.h"
#include "cardface/cmpCardTooltip.h"
#include "cmpSingleCardPurchasePopup.h"
#include "frame/cQuorvansSounds.h"
#include "frame/shortcuts.h"
#include "popups/deckLook.h"

using Look = cQuorvansUiConstants;

static constexpr double PAPER_TOP = 196, PAPER_SCALE_X = .85, PAPER_SCALE_Y = .96;

rdrPromoCard::rdrPromoCard(cRendererArgs args) : rdrKivoBase(std::move(args)) {
    mUiFactory.CreateContainer(0, 0, Width(), Height());
    mCard = mUiFactory.AddComponent(0, 0, cGlobals::DynamicCardCache->GetCachedDynamicCard(eCardScale::CARD_SCALE_MEDIUM), {.hAlign = eKivoHAlign::CENTER});
    mCard->SetCustomMouseOverCB([this](cComponentData&) {
        if (!mCard->Tooltip() && mCard->CardDef()) mCard->SetTooltip(ui::New<cmpCardTooltip>(mCard->CardDef()->DefId));
    });
    mCard->SetTooltipDelay(Look::TOOLTIP_CARD_DELAY);
    mLock = mUiFactory.CreateImage(0, 0, "main_ladder_lock", {},
        {.filters = {{Look::DropShadow}}, .hAlign = eKivoHAlign::CENTER, .mouseEnabled = false, .top = Scale(58), .vAlign = eKivoVAlign::TOP});
    mPaper = mUiFactory.CreateImage(0, 0, "note_paper_square", {}, {.filters = {{Look::DropShadow}}});
    mPaper->scaleX = PAPER_SCALE_X, mPaper->scaleY = PAPER_SCALE_Y;
    mPaper->x = (Width() - mPaper->Width()) / 2, mPaper->y = Scale(PAPER_TOP);
    mUnlockText = mUiFactory.CreateLabelWithStyle(0, 0, Look::LabelStyleBodyKomika, Scale(20),
        {.maxTextWidth = int(Width() - Scale(20)), .textAlign = ui::TextStyle::Centre, .verticalSpacing = -Scale(7)});
    Update();
}

void rdrPromoCard::CleanUp() {
    if (mCard) {
        mCard->Remove();
        mCard->SetCustomMouseOverCB(nullptr);
        mCard->SetTooltip(nullptr);
        cGlobals::DynamicCardCache->ReturnDynamicCardToCache(std::exchange(mCard, nullptr));
    }
    rdrKivoBase::CleanUp();
}

void rdrPromoCard::UpdateData(const cKivoRow& row) {
    if (row == Data()) return;
    rdrKivoBase::UpdateData(row);
    mCard->SetTooltip(nullptr);
    visible = bool(row);
    Update();
}

void rdrPromoCard::Update() {
    if (!Data() || CleanedUp()) return;
    const cCardStoreDef& offer = static_cast<const rPromoCardData&>(*Data()).CardDef;
    const cCardDef& card = game().GetCardDef(offer.CardDefId);
    if (mCard->CardDef() != &card) mCard->UpdateCard(card);
    const bool isLocked = !player().HasCardUnlocked(offer);
    mLock->visible = mPaper->visible = mUnlockText->visible = isLocked;
    mCard->filters = {Look::DropShadow};
    if (isLocked) mCard->filters = {Look::ColorFilterDesaturated, Look::DropShadow};
    discard(mButtons);
    if (!isLocked) return CreateButtons(offer);
    constexpr double PAPER_HEIGHT = 92;
    mUnlockText->SetFontSize(Scale(20));
    mUnlockText->SetText(offer.GetUnlockDescription());
    fitInto(*mUnlockText, Width() - Scale(20), Scale(PAPER_HEIGHT - 10));
    mUnlockText->x = (Width() - mUnlockText->Width()) / 2;
    mUnlockText->y = Scale(PAPER_TOP) + (Scale(PAPER_HEIGHT) - mUnlockText->Height()) / 2;
}

// ---- buying

namespace {
struct cItemTypes { const char *Coins, *Honour, *Gems; };           // null: such cards are not sold for that
cItemTypes typesOf(const cCardDef& card) {
    using s = cStoreMgr;
    if (card.Expansion == "promo") return {s::ITEM_TYPE_PROMO_CARD_COINS, nullptr, s::ITEM_TYPE_PROMO_CARD_PREMIUM};
    if (card.Expansion == "guild") return {nullptr, s::ITEM_TYPE_GUILD_CARD_HONOUR, s::ITEM_TYPE_GUILD_CARD_PREMIUM};
    if (card.Expansion == "arsenal") return {nullptr, s::ITEM_TYPE_ARSENAL_CARD_HONOUR, s::ITEM_TYPE_ARSENAL_CARD_PREMIUM};
    return {};
}
}

void rdrPromoCard::CreateButtons(const cCardStoreDef& offer) {
    const cCardDef& card = *mCard->CardDef();
    const cItemTypes types = typesOf(card);
    // The tile may show another card by the time of the answer.
    const auto done = [id = card.DefId, row = Data()](const std::string& result, const cJson&) {
        if (result == cStoreMgr::PURCHASE_OK) {
            cKivoSounds::Play(cQuorvansSounds::STORE_PURCHASE);
            showBoughtCard(id);
        }
        static_cast<const rPromoCardData&>(*row).PurchaseCallback();
    };
    cKivoGroup::cElements buttons;
    const auto add = [&](const char* type, eCurrencyType currency, int price, bool canPay, const char* name, std::function<void(const std::string& item)> clicked) {
        if (!type || price <= 0) return;
        buttons.push_back(mUiFactory.CreateQuorvansPurchaseButton(Look::BUTTON_SIZE_44_146,
            [clicked, item = cStoreMgr::Item(type, card.DefId)](cComponentData&) { clicked(item); }, currency, price, {.fontSizeOverride = Scale(24), .labelAlignRight = true},
            {.enabled = canPay, .mouseOverSound = cKivoSounds::MOUSE_DEFAULT_MOUSEOVER, .name = name + std::to_string(card.DefId)}));
    };
    const auto buyAtOnce = [done](const std::string& item) { buy(item, cKivoSounds::NONE, done); };
    add(types.Coins, eCurrencyType::CURRENCY_ONE, offer.Price1, player().CurrencyOne() >= offer.Price1, "buy_coins_", buyAtOnce);
    add(types.Honour, eCurrencyType::CURRENCY_HONOR, offer.PriceHonour, player().Honor >= offer.PriceHonour, "buy_honour_", buyAtOnce);
    add(types.Gems, eCurrencyType::CURRENCY_TWO, offer.Price2, true, "buy_gems_", [done, &card, price = offer.Price2](const std::string& item) {
        cKivoSounds::Play(cKivoSounds::MOUSE_DEFAULT_CLICK);
        askAndBuy({.TitleText = L("store_promo_confirm_purchase_title"), .SubtitleText = card.CardNameLocalized(),
                   .MessageText = L("store_promo_confirm_purchase_message"), .CardIconId = card.DefId}, price, item, cKivoSounds::NONE, done);
    });
    mButtons = AddChildComponent(ui::New<cKivoVGroup>(std::move(buttons)));
    mButtons->SetAlignmentProperties({.hAlign = eKivoHAlign::CENTER, .top = Scale(PAPER_TOP), .vAlign = eKivoVAlign::TOP});
}
