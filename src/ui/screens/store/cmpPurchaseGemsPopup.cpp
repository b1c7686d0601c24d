#include "cmpPurchaseGemsPopup.h"
#include "buying.h"
#include "cDefDataMgr.h"
#include "cGemStoreDef.h"
#include "cPlayerDataMgr.h"
#include "frame/cAchievementMgr.h"
#include "frame/cmpHeader.h"
#include "frame/shortcuts.h"
#include "popups/cmpVipLevelBanner.h"
#include "popups/cmpVipLeveledUpPopup.h"
#include "portal/cPortalMgr.h"
#include "rdrGemPackWide.h"

using Look = cQuorvansUiConstants;

cmpPurchaseGemsPopup::cmpPurchaseGemsPopup() {
    mWaitingCloseButton = mUiFactory.CreateQuorvansCloseButton(Scale(853), Scale(96), [](cComponentData&) { popups().CloseGenericKivoComponentPopup(); });
    ShowPopupCB = [this] { AskForPrices(); };
}

void cmpPurchaseGemsPopup::CleanUp() {
    if (cPortalMgr::GetInstance().HasPortal()) portal().ClearGetPremiumItemsCostCallback();
    cmpPopup::CleanUp();
}

void cmpPurchaseGemsPopup::AskForPrices() {
    std::vector<std::string> identifiers;
    for (const cGemStoreDef& pack : game().GemStoreDefs()) identifiers.push_back(pack.Identifier);
    portal().GetPremiumItemsCost(identifiers, Bind([this](const cPortalInst::cPriceList& prices) { PricesReceived(prices); }));
}

void cmpPurchaseGemsPopup::PricesReceived(const cPortalInst::cPriceList& prices) {
    constexpr int VISIBLE_ROWS = 5;
    if (mPanel) return;
    mWaitingCloseButton->visible = false;
    mPanel = mUiFactory.CreateImage(0, 0, "social_gem_popup", {}, {.hAlign = eKivoHAlign::CENTER});
    cQuorvansKivoFactory factory(*mPanel);
    factory.CreateContainer(0, 0, mPanel->Width(), mPanel->Height());
    factory.CreateLabelIn({Scale(187), Scale(14), Scale(400), Scale(46)}, Look::LabelStyleHeaderKelmScot, Scale(36),
        {.text = L("purchase_gems_popup_title_text"), .textAlign = ui::TextStyle::Centre});
    factory.CreateQuorvansCloseButton(Scale(728), Scale(30), [this](cComponentData&) { Close(); })->name = "close";
    factory.CreateImage(Scale(26), Scale(150), "star_burst_large", {.bitmapDataScale = Scale(170. / 190)});
    factory.CreateImage(Scale(51), Scale(168), "pack_gem_bonus");
    factory.CreateLabelIn({Scale(31), Scale(280), Scale(160), Scale(40)}, Look::LabelStyleGoldKelmScot, Scale(30), {.text = L("bonus_pack_text"), .textAlign = ui::TextStyle::Centre});
    const cKivoRows packs = Packs(prices);
    auto list = factory.CreateTouchGrid(Scale(206), Scale(68), Scale(rdrGemPackWide::RDR_WIDTH), Scale(VISIBLE_ROWS * rdrGemPackWide::RDR_HEIGHT), 1,
                                        RendererClass<rdrGemPackWide>(), packs, {.showSlider = false});
    if (int(packs->size()) <= VISIBLE_ROWS) list->DisableScrolling();
    factory.AddComponent(Scale(124.5), Scale(482), ui::New<cmpVipLevelBanner>(player().VipLevel()));
    SlideIn(*mPanel);
}

// The largest one comes first. A special offer is made once: after it the list is another one.
cKivoRows cmpPurchaseGemsPopup::Packs(const cPortalInst::cPriceList& prices) {
    const bool showsSpecialPacks = player().GetFeatureFlag(eFeatureFlags::SPECIAL_GEM_PACK_PURCHASED) == 1;
    auto rows = std::make_shared<std::vector<cKivoRow>>();
    const auto& packs = game().GemStoreDefs();
    for (const cGemStoreDef& pack : packs) {
        const auto price = prices.find(pack.Identifier);
        const bool isHidden = showsSpecialPacks ? &pack == &packs.front() : pack.HiddenUntilSpecial;
        if (pack.Enabled && !isHidden && price != prices.end())
            rows->push_back(std::make_shared<rGemPackData>(pack, price->second.Display, [this, &pack] { Purchase(pack); }));
    }
    std::ranges::stable_sort(*rows, std::greater(), [](const cKivoRow& row) { return static_cast<const rGemPackData&>(*row).GemStoreDef.GemAmount(); });
    if (!rows->empty()) static_cast<rGemPackData&>(*rows->front()).IsBestValue = true;
    return rows;
}

// ---- buying

static void thankFor(int gems) {
    showMessage({.TitleText = L("store_gem_purchase_title"), .SubtitleText = replaceFirst(L("store_gem_purchase_subtitle"), "[amount]", std::to_string(gems)),
                 .MessageText = L("store_gem_purchase_message"), .IconName = "gem", .CloseButton = true,
                 .Buttons = {cSmallMessagePopupButtonData{L("okay"), [] {
                     cKivoSounds::Play(cKivoSounds::MOUSE_DEFAULT_CLICK);
                     popups().GoOn();
                 }, Look::BUTTON_SIZE_60_150_GREEN}}, .IconScale = Scale(.5)});
}

static void gemsPurchased(const cGemStoreDef& pack, int gems) {
    popups().CloseGenericKivoComponentPopup();
    thankFor(gems);
    const auto levels = player().GetAndClearQueuedVipRewards();
    for (const cMailboxMessageData& level : levels) popups().QueueGenericKivoComponentPopup(ui::New<cmpVipLeveledUpPopup>(level));
    const bool isSpecial = pack.SpecialPack && player().GetFeatureFlag(eFeatureFlags::SPECIAL_GEM_PACK_PURCHASED) == 0;
    if (isSpecial) player().SetFeatureFlag(eFeatureFlags::SPECIAL_GEM_PACK_PURCHASED, 1);
    if (!levels.empty()) {
        player().CheckAllCardUnlocks();                 // some cards are for sale from a level on
        cGlobals::AchievementMgr->ShowNextAchievementPopup();
    }
    if (isSpecial || !levels.empty()) player().SavePlayerData();
    cGlobals::Header->Update();
}

void cmpPurchaseGemsPopup::Purchase(const cGemStoreDef& pack) {
    buyForMoney(pack.Identifier, Bind([&pack](const cJson& gems) { gemsPurchased(pack, asInt(gems)); }));
}

void cmpPurchaseGemsPopup::Close() {
    SlideOut(*mPanel, [] {
        popups().CloseGenericKivoComponentPopup();
        portal().ShowUpdateGuestAccountPopup();
    });
}
