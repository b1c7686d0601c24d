#include "cmpPreSale.h"
#include "buying.h"
#include "cDefDataMgr.h"
#include "cPlayerDataMgr.h"
#include "cTimeMgr.h"
#include "cardface/readableCard.h"
#include "cmpOpenedPresaleBundle.h"
#include "frame/cQuorvansSounds.h"
#include "frame/cmpHeader.h"
#include "frame/shortcuts.h"
#include "scenedataStore.h"

using Look = cQuorvansUiConstants;
using Shop = cStoreMgr;

cmpPreSale::cmpPreSale(const cExpansionDef& set) : mExpansionDef(&set), mSpecialBundle(nullptr) { CreateSetPresaleLayout(); }
cmpPreSale::cmpPreSale(const cBundleDef& bundle) : mExpansionDef(nullptr), mSpecialBundle(&bundle) {}

void cmpPreSale::Shown() {
    FadeToBackground(Background());
    if (mSpecialBundle) AskForPrices({mSpecialBundle->Identifier});
}

std::string cmpPreSale::Background() const {
    const std::string common = "screen_store_packs_presale";
    if (mSpecialBundle) return PictureOf(*mSpecialBundle, &cBundleDef::cExtraData::BackgroundImage, common);
    const std::int64_t now = cGlobals::TimeMgr->CurrentTime();
    const cExpansionDef& set = *mExpansionDef;
    return set.PresaleDateUtc < now && now < set.LaunchDateUtc ? common + "_" + toLower(set.ExpansionName) : common;
}

void cmpPreSale::CreateFrame(const cTexts& texts) {
    StopCountdown();
    discard(mLayout);
    mLayout = mUiFactory.CreateContainer(0, 0, Width(), Height());
    CreateBoard(84);
    mUiFactory.CreateImage(Scale(60), Scale(100), texts.SetIcon, {.bitmapDataScale = Scale(.5)}, {.filters = {{Look::DropShadow}}});
    mUiFactory.CreateLabelIn({Scale(240), Scale(104), Scale(720), Scale(84)}, Look::LabelStyleGoldKelmScot, Scale(52), {.text = texts.Title});
    auto paper = mUiFactory.CreateImage(Scale(60), Scale(214), "paper_details", {}, {.filters = {{Look::DropShadow}}});
    paper->Resize(Scale(400), Scale(190));
    for (std::size_t i = 0; i < texts.Contents.size(); ++i)
        Write({76, 226 + 53 * double(i), 368, 48}, Look::LabelStyleBodyKelmScot, i == 0 ? 28 : 26, texts.Contents[i]);
    if (!texts.Details.empty())
        mUiFactory.CreateLabelIn({Scale(60), Scale(528), Scale(400), Scale(60)}, Look::LabelStyleHeaderKomika, Scale(22),
                                 {.maxTextWidth = int(Scale(380)), .text = texts.Details, .textAlign = ui::TextStyle::Centre});
}

void cmpPreSale::ShowCountdown(std::int64_t end) {
    Write({520, 606, 270, 34}, Look::LabelStyleHeaderKelmScot, 26, L("store_pack_pre_launch_sale_ends_text"));
    CountDown({520, 640, 270, 46}, Look::LabelStyleRedKelmScot, 38, {end, scenedataStore::TAB_INDEX_CARDS});
}

// ---- the box of a set

void cmpPreSale::CreateSetPresaleLayout() {
    const cExpansionPresaleBundleDef& box = *mExpansionDef->PresaleBundle;
    const std::string id = std::to_string(mExpansionDef->DefId), set = "set_" + id;
    CreateFrame({.SetIcon = "set_logo_" + id, .Title = L("store_pack_pre_launch_sale_title_" + set),
        .Contents = {L("store_pack_pre_launch_sale_contains_text"), L(set + "_presale_box_contains_text_1"), L(set + "_presale_box_contains_text_2")},
        .Details = L("store_pack_pre_launch_sale_details_text")});
    mUiFactory.CreateImage(Scale(480), Scale(222), "boxset_" + id, {.bitmapDataScale = Scale(.8)}, {.filters = {{Look::DropShadow}}});
    mPurchaseButton = mUiFactory.CreateQuorvansPurchaseButton(Look::BUTTON_SIZE_86_220, [this](cComponentData&) { PresaleSetPurchaseClicked(); },
        eCurrencyType::CURRENCY_TWO, box.Price2, {.fontSizeOverride = Scale(40)}, {.mouseClickSound = cKivoSounds::MOUSE_DEFAULT_CLICK, .name = "buy_gems_" + id});
    mPurchaseButton->x = Scale(150), mPurchaseButton->y = Scale(424);
    const cKivoOptions untouched{.mouseEnabled = false};
    if (!box.BonusCards.empty()) {
        constexpr double CARD_SCALE = 60;
        mUiFactory.AddComponent(Scale(813), Scale(250), createReadableCard(box.BonusCards.front(), CARD_SCALE));
        mUiFactory.CreateImage(Scale(795), Scale(200), "promo_banner", {}, {.mouseEnabled = false});
        Write({805, 200, 170, 44}, Look::LabelStyleHeaderKelmScot, 24, L("store_pack_pre_launch_sale_bonus_text"), untouched);
    }
    if (box.BonusTournamentCredits > 0) {
        Write({800, 478, 180, 36}, Look::LabelStyleGoldKelmScot, 28, L("store_open_pack_bonus"), untouched);
        mUiFactory.CreateImage(Scale(828), Scale(514), "tournament_credit");
        Write({868, 514, 96, 40}, Look::LabelStyleHeaderKelmScot, 28, "x" + std::to_string(box.BonusTournamentCredits), untouched);
    }
    ShowCountdown(mExpansionDef->LaunchDateUtc);
}

void cmpPreSale::PresaleSetPurchaseClicked() {
    const std::string id = std::to_string(mExpansionDef->DefId);
    askAndBuy({.TitleText = L("store_presale_set_confirm_title"), .SubtitleText = L("set_" + id + "_presale_name"),
               .MessageText = L("store_presale_set_confirm_message"), .IconName = "boxset_" + id, .IconScale = Scale(.3)},
              mExpansionDef->PresaleBundle->Price2, Shop::Item(Shop::ITEM_TYPE_EXPANSION_PRESALE_BUNDLE_PREMIUM, id), cQuorvansSounds::STORE_PURCHASE,
              Bind([this](const std::string& result, const cJson& cards) { PurchasePresaleBundleCB(result, cards); }), false);
}

void cmpPreSale::PurchasePresaleBundleCB(const std::string& result, const cJson& data) {
    mOpenedBox.Close();
    if (result == Shop::PURCHASE_FAILED_REMOTE_ERROR) return showOfferOver();       // the set has opened behind the question
    if (result != Shop::PURCHASE_OK) return;
    const std::vector<int> cards = asInts(data);
    if (makeLimitedEdition(cards)) player().SavePlayerData();
    mOpenedBox.Show(ui::New<cmpOpenedPresaleBundle>(*mExpansionDef, cards,
        Bind([this](const std::string& reason) { ClosedOpenedPresaleBundleCB(reason); })));
    cGlobals::Header->Update();
    player().UpdateCardsCollectedStat(mExpansionDef->DefId);
    mPurchaseButton->SetEnabled(player().CurrencyTwo() >= mExpansionDef->PresaleBundle->Price2);
}

void cmpPreSale::ClosedOpenedPresaleBundleCB(const std::string& reason) {
    mOpenedBox.Close();
    if (reason == cmpCardReveal::CLOSED_BUY_PREMIUM) PresaleSetPurchaseClicked();
}

// ---- a bundle

void cmpPreSale::CreateSpecialBundleLayout() {
    const cBundleDef& bundle = *mSpecialBundle;
    const std::string& id = bundle.Identifier;
    CreateFrame({.SetIcon = PictureOf(bundle, &cBundleDef::cExtraData::SetIcon, "set_logo_1"), .Title = L(id + "_sale_title"),
                 .Contents = {L(id + "_sale_contains_text"), replaceFirst(L(id + "_contains_text_1"), "[amount]", std::to_string(bundle.CardDefIds.size())), L(id + "_contains_text_2")}});
    CreateCards();
    mUiFactory.CreateImage(Scale(800), Scale(310), "starter_gems");
    if (bundle.PurchaseOnlyOnce && player().HasPurchasedItem(id)) {
        Write({60, 424, 400, 86}, Look::LabelStyleRedKelmScot, 44, L("store_presale_sold_out"));
        return;
    }
    CreatePriceButtons();
    if (const int sale = bundle.GetCurrentSaleIndex(); sale != -1) ShowCountdown(bundle.GetSaleEndTime(sale));
}

void cmpPreSale::CreateCards() {
    constexpr std::size_t MOST = 4;
    const std::vector<int>& cards = mSpecialBundle->CardDefIds;
    for (std::size_t i = 0; i < std::min(MOST, cards.size()); ++i) {
        const bool isTurning = i == 0 && game().GetCardDef(cards[i]).HasAlternateImage();
        auto card = mUiFactory.AddComponent(Scale(520 + 140 * double(i % 2)), Scale(212 + 188 * double(i / 2)),
                                            createReadableCard(cards[i], eCardScale::CARD_SCALE_HALF, true, isTurning));
        if (i == 0) card->ShowShimmer();
    }
}

void cmpPreSale::CreatePriceButtons() {
    const cBundleDef& bundle = *mSpecialBundle;
    mUiFactory.CreateQuorvansButton(Scale(150), Scale(424), Look::BUTTON_SIZE_86_220, [this](cComponentData&) { PurchaseForMoney(); }, PriceOf(bundle.Identifier),
        {.fontSizeOverride = Scale(40)}, {.mouseClickSound = cKivoSounds::MOUSE_DEFAULT_CLICK, .name = "buy_" + bundle.Identifier});
    cKivoGroup::cElements row;
    const auto add = [&](int price, eCurrencyType currency, const char* name, void (cmpPreSale::*purchase)()) {
        if (price == -1) return;
        row.push_back(mUiFactory.CreateQuorvansPurchaseButton(Look::BUTTON_SIZE_44_146, [this, purchase](cComponentData&) { (this->*purchase)(); }, currency, price,
            {.fontSizeOverride = Scale(26), .labelAlignRight = true},
            {.enabled = currency != eCurrencyType::CURRENCY_ONE || player().CurrencyOne() >= price, .mouseClickSound = cKivoSounds::MOUSE_DEFAULT_CLICK,
             .name = name + bundle.Identifier}));
    };
    add(bundle.Price2, eCurrencyType::CURRENCY_TWO, "buy_gems_", &cmpPreSale::PurchaseForGems);
    add(bundle.Price1, eCurrencyType::CURRENCY_ONE, "buy_coins_", &cmpPreSale::PurchaseForCoins);
    if (row.empty()) return;
    Write({60, 528, 400, 32}, Look::LabelStyleHeaderKelmScot, 24, L("store_special_bundle_purchase_only_cards"));
    const auto buttons = mUiFactory.CreateHGroup(0, Scale(566), std::move(row), Scale(6));
    buttons->x = Scale(260) - buttons->Width() / 2;
}

void cmpPreSale::PurchaseForMoney() {
    const cBundleDef& bundle = *mSpecialBundle;
    buyForMoney(bundle.Identifier, [&bundle, redraw = Bind([this] { CreateSpecialBundleLayout(); })](const cJson&) {
        showThanks("starterpack_purchase_popup_title", "starterpack_purchase_popup_message");
        makeLimitedEdition(bundle.CardDefIds);
        keepPurchase(bundle.Identifier);
        redraw();                                       // what is sold once is sold out
    });
}

static Shop::cResultCB boughtForCurrency(const cBundleDef& bundle, std::function<void()> redraw) {
    return [&bundle, redraw = std::move(redraw)](const std::string& result, const cJson&) {
        if (result != Shop::PURCHASE_OK) return;
        thankForBundle(bundle);
        keepPurchase(bundle.Identifier);
        redraw();
    };
}

void cmpPreSale::PurchaseForCoins() {
    buy(Shop::Item(Shop::ITEM_TYPE_COIN_SPECIAL_BUNDLE, mSpecialBundle->Identifier), cQuorvansSounds::STORE_PURCHASE,
        boughtForCurrency(*mSpecialBundle, Bind([this] { CreateSpecialBundleLayout(); })));
}
void cmpPreSale::PurchaseForGems() { askAndBuyBundle(*mSpecialBundle, boughtForCurrency(*mSpecialBundle, Bind([this] { CreateSpecialBundleLayout(); }))); }
