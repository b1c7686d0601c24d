#include "cmpRotatingAd.h"
#include "frame/shortcuts.h"
#include "WebAddress.h"
#include "cBundleDef.h"
#include "cDefDataMgr.h"
#include "cPlayerDataMgr.h"
#include "cTimeMgr.h"
#include "frame/cSceneMgr.h"
#include "frame/turnAbout.h"
#include "portal/cPortalMgr.h"
#include "screens/arena/scenedataArena.h"
#include "screens/collection/scenedataCollection.h"
#include "screens/store/buying.h"
#include "screens/store/cmpPurchaseGemsPopup.h"
#include "screens/store/scenedataStore.h"
#include "screens/tournament/scenedataTournament.h"

using Look = cQuorvansUiConstants;

namespace {
constexpr double PICTURE_HEIGHT = 350, FADE = .5;

struct cAdActions : iAdActions {
    void PlayClickSound() override { cKivoSounds::Play(cKivoSounds::MOUSE_DEFAULT_CLICK); }
    void OpenUrl(const std::string& address) override { ui::OpenWebAddress(address); }
    void GoToScene(eScene scene) override {
        auto& scenes = cSceneMgr::GetInstance();
        if (scene == eScene::TOURNAMENTS) scenes.ShowScene(SCENE_TYPE_TOURNAMENT, std::make_shared<scenedataTournament>());
        else if (scene == eScene::COLLECTION) scenes.ShowScene(SCENE_TYPE_COLLECTION, std::make_shared<scenedataCollection>());
        else scenes.ShowScene(SCENE_TYPE_ARENA, std::make_shared<scenedataArena>());
    }
    void GoToStoreSection(eStoreSection section, int hero) override {
        if (section == eStoreSection::GEMS) popups().ShowGenericKivoComponentPopup(ui::New<cmpPurchaseGemsPopup>());
        else cSceneMgr::GetInstance().ShowScene(SCENE_TYPE_STORE, DataOf(section, hero));
    }
    static std::shared_ptr<scenedataStore> DataOf(eStoreSection section, int hero) {
        using Data = scenedataStore;
        switch (section) {
        case eStoreSection::PACKS: return Data::Packs();
        case eStoreSection::HEROES: return Data::Heroes(hero);
        case eStoreSection::SINGLES: return Data::Cards(Data::CARD_TAB_INDEX_SINGLES);
        case eStoreSection::PRESALE: return std::make_shared<Data>(Data::TAB_INDEX_PRESALE);
        case eStoreSection::STARTER: return std::make_shared<Data>(Data::TAB_INDEX_STARTER);
        default: return std::make_shared<Data>(Data::TAB_INDEX_FEATURED);
        }
    }
    void ShowInvitePopup() override { cPortalMgr::GetInstance().Portal().ShowInviteFriendsPopup(false); }
};

const cBundleDef* bundleOf(const cAdDef& ad) {           // that it sells
    if (ad.PurchaseType.empty() || ad.PurchaseIdentifier.empty()) return nullptr;
    return ad.PurchaseType == cAdDef::PURCHASE_TYPE_SPECIAL_BUNDLE ? &game().GetSpecialBundleDef(ad.PurchaseIdentifier)
                                                                   : &game().GetBundleDef(ad.PurchaseIdentifier);
}

// Some portals sell nothing, and what is sold once is not for guests: it could be lost with the device.
std::vector<int> visibleAds() {
    std::vector<int> ads = game().VisibleAds();
    const bool isGuest = cPortalMgr::GetInstance().HasPortal() && cPortalMgr::GetInstance().Portal().IsGuestAccount();
    std::erase_if(ads, [isGuest](int id) {
        const cAdDef& ad = *game().GetAdDef(id);
        const cBundleDef* bundle = bundleOf(ad);
        return (bundle && !bundle->Prices.contains(cPortalListings::PortalType)) || (isGuest && ad.VisibleFunction.starts_with("HasNotPurchasedItemWithIdentifier"));
    });
    return ads;
}

cKivoCB leadOn(const cAdDef& ad) {
    return [&ad](cComponentData&) {
        cAdActions actions;
        ad.AdClicked(actions);
    };
}
}

cmpRotatingAd::cmpRotatingAd() : cKivoContainer(CMP_WIDTH, CMP_HEIGHT), mVisibleAds(visibleAds()) {
    clip = {0, 0, CMP_WIDTH, CMP_HEIGHT};
    DisplayAd(0);
    mSecondPassed = cGlobals::TimeMgr->SecondPassed.Listen(Bind([this] { SecondPassedCB(); }));
}

void cmpRotatingAd::DisplayAd(std::size_t index) {
    if (const auto former = std::exchange(mAd, nullptr)) {
        former->pointerChildren = false;
        timer().Animate(former, FADE).To<&ui::Node::alpha>(0).Done([former] {
            former->CleanUp();
            former->Remove();
        });
    }
    mCurrentAdIndex = index;
    mAdDisplaySeconds = 0;
    mAdRotationPaused = false;
    if (index >= mVisibleAds.size()) return;            // nothing to show at the moment

    const cAdDef& ad = *game().GetAdDef(mVisibleAds[index]);
    cQuorvansKivoFactory factory(*this);
    mAd = factory.CreateContainer(0, 0, CMP_WIDTH, CMP_HEIGHT, {.alpha = 0});
    CreatePicture(ad, factory);
    CreateTexts(ad, factory);
    CreateButton(ad, factory);
    if (mVisibleAds.size() > 1) CreateNumbers(factory);
    timer().Animate(mAd, FADE).To<&ui::Node::alpha>(1);
}

void cmpRotatingAd::CreatePicture(const cAdDef& ad, cQuorvansKivoFactory& factory) {
    auto picture = factory.CreateImage(0, 0, ad.Image);
    picture->x = (CMP_WIDTH - picture->Width()) / 2, picture->y = (PICTURE_HEIGHT - picture->Height()) / 2;
    if (!ad.ClickFunction.empty()) {
        picture->SetIsButton(true);
        picture->MouseOverSound = cKivoSounds::MOUSE_DEFAULT_MOUSEOVER;
        picture->SetCustomClickCB(leadOn(ad));
    }
    for (const cAdOverlayDef& overlay : ad.Overlays) {
        auto image = factory.CreateImage(picture->x + overlay.X, picture->y + overlay.Y, overlay.ImageName, {.bitmapDataScale = overlay.Scale},
                                         {.alpha = overlay.Alpha, .mouseChildren = false, .mouseEnabled = false});
        if (overlay.Rotation != 0) turnAbout(*image, {image->x + image->Width() / 2, image->y + image->Height() / 2}, overlay.Rotation);
    }
    if (!ad.NewFlag) return;
    factory.CreateImage(0, 0, "new_label", {}, {.mouseEnabled = false});
    auto text = factory.CreateLabelWithStyle(0, 0, Look::LabelStyleHeaderKelmScot, cGlobals::Language == "chi" ? 36 : 24, {.text = L("store_pack_new")});
    turnAbout(*text, {62, 41}, -35);
}

void cmpRotatingAd::CreateTexts(const cAdDef& ad, cQuorvansKivoFactory& factory) {
    factory.CreateRectangle(0, PICTURE_HEIGHT, CMP_WIDTH, CMP_HEIGHT - PICTURE_HEIGHT, {.fillAlpha = .72, .fillColor = 0x1A0508, .outlineThickness = 0});
    factory.CreateRectangle(0, PICTURE_HEIGHT - 1, CMP_WIDTH, 3, {.fillColor = 0xD8A441, .outlineThickness = 0});
    factory.CreateLabelIn({15, 356, 442, 40}, Look::LabelStyleHeaderKelmScot, 30, {.text = ad.TitleLocalized(), .textAlign = ui::TextStyle::Centre});
    factory.CreateLabelIn({15, 396, 442, 52}, Look::LabelStyleHeaderKomika, 19,
        {.maxTextWidth = 442, .text = ad.DescriptionLocalized(), .textAlign = ui::TextStyle::Centre, .verticalSpacing = -1});
}

void cmpRotatingAd::CreateButton(const cAdDef& ad, cQuorvansKivoFactory& factory) {
    constexpr double X = 340.2, Y = 456, NARROWER = .8;
    const cKivoOptions sounds{.mouseOverSound = cKivoSounds::MOUSE_DEFAULT_MOUSEOVER};
    const cBundleDef* sold = bundleOf(ad);
    if (!sold) {
        if (ad.ClickFunction.empty()) return;
        factory.CreateQuorvansButton(X, Y, Look::BUTTON_SIZE_44_146_GREEN, leadOn(ad), L("rotating_ad_go_now_button"),
                                     {.bitmapDataScaleX = NARROWER, .fontSizeOverride = 22}, sounds);
        return;
    }
    const bool isSpecial = ad.PurchaseType == cAdDef::PURCHASE_TYPE_SPECIAL_BUNDLE;
    const cBundleDef& bundle = *sold;
    if (bundle.PurchaseOnlyOnce && player().HasPurchasedItem(bundle.Identifier)) {      // there may be other things on sale
        factory.CreateQuorvansButton(X, Y, Look::BUTTON_SIZE_44_146_GREEN, [](cComponentData&) { cAdActions().GoToStoreSection(iAdActions::eStoreSection::PRESALE, -1); },
            L("rotating_ad_go_now_button"), {.bitmapDataScaleX = NARROWER, .fontSizeOverride = 22}, sounds)->name = "go_to_sale";
        return;
    }
    const auto buy = [this, &bundle, isForGems = isSpecial && bundle.GetPortalPrice() <= 0](cComponentData&) {
        cKivoSounds::Play(cKivoSounds::MOUSE_DEFAULT_CLICK);
        PurchaseBundle(bundle, isForGems);
    };
    factory.CreateLabelIn({120, Y, 212, 44}, Look::LabelStyleHeaderKelmScot, 22,
                          {.text = L("rotating_ad_buy_now_button"), .textAlign = ui::TextStyle::Right});
    const int price = bundle.GetPortalPrice();
    auto button = isSpecial && price <= 0
        ? factory.CreateQuorvansPurchaseButton(Look::BUTTON_SIZE_44_146_ORANGE, buy, eCurrencyType::CURRENCY_TWO, bundle.Price2, {.bitmapDataScaleX = NARROWER})
        : factory.CreateQuorvansButton(0, 0, Look::BUTTON_SIZE_44_146_ORANGE, buy, cPortalMgr::GetInstance().Portal().LocalizePrice(price),
                                       {.bitmapDataScaleX = NARROWER, .fontSizeOverride = 22}, sounds);
    button->name = "buy_" + bundle.Identifier;
    button->x = X, button->y = Y;
    button->SetCustomMouseOverCB([this](cComponentData&) { mAdRotationPaused = true; });
    button->SetCustomMouseOutCB([this](cComponentData&) { mAdRotationPaused = false; });

    const std::int64_t now = cGlobals::TimeMgr->CurrentTime();
    if (!bundle.IsCurrentlyForSale()) return;
    factory.CreateImage(0, 304, "ad_banner", {}, {.mouseEnabled = false});
    const double days = std::ceil(double(bundle.GetSaleEndTime(bundle.GetCurrentSaleIndex()) - now) / cConstants::SECONDS_IN_DAY);
    factory.CreateLabelIn({14, 306, 270, 42}, Look::LabelStyleHeaderKelmScot, 22,
                          {.text = replaceFirst(L("rotating_ad_available_for_text"), "[days]", std::to_string(int(days)))});
}

void cmpRotatingAd::PurchaseBundle(const cBundleDef& bundle, bool isForGems) {
    const auto own = [&bundle, update = Bind([this] { DisplayAd(mCurrentAdIndex); })] {
        ownBundle(bundle);
        if (bundle.PurchaseOnlyOnce) update();
    };
    if (isForGems)
        askAndBuyBundle(bundle, [own, &bundle](const std::string& result, const cJson&) {
            if (result != cStoreMgr::PURCHASE_OK) return;
            thankForBundle(bundle);
            own();
        });
    else
        buyForMoney(bundle.Identifier, [own](const cJson&) {
            showThanks("rotating_ad_purchase_popup_title", "rotating_ad_purchase_popup_message");
            own();
            cPortalMgr::GetInstance().Portal().ShowUpdateGuestAccountPopup();
        });
}

void cmpRotatingAd::CreateNumbers(cQuorvansKivoFactory& factory) {
    constexpr double SIZE = 33, PITCH = SIZE + 2, END = 466, Y = 309;
    for (std::size_t i = 0; i < mVisibleAds.size(); ++i) {
        const bool isShown = i == mCurrentAdIndex;
        const auto clicked = [this, i](cComponentData&) {
            cKivoSounds::Play(cKivoSounds::MOUSE_DEFAULT_CLICK);
            if (i != mCurrentAdIndex) DisplayAd(i);
        };
        factory.CreateQuorvansButton(END + 2 - PITCH * double(mVisibleAds.size() - i), Y, Look::BUTTON_SIZE_44_44, clicked, std::to_string(i + 1),
                                     {.bitmapDataScale = .75, .fontSizeOverride = isShown ? 22 : 18}, {.alpha = isShown ? 1 : .5});
    }
}

void cmpRotatingAd::SecondPassedCB() {
    if (mAdRotationPaused) return;
    if (const std::vector<int> visible = visibleAds(); visible != mVisibleAds) {
        mVisibleAds = visible;
        return DisplayAd(0);
    }
    if (mVisibleAds.size() > 1 && ++mAdDisplaySeconds >= game().AdRotateTime) DisplayAd((mCurrentAdIndex + 1) % mVisibleAds.size());
}
