#include "cmpStoreHeroes.h"
#include "buying.h"
#include "cDefDataMgr.h"
#include "cPlayerDataMgr.h"
#include "frame/cQuorvansSounds.h"
#include "frame/cmpHeader.h"
#include "frame/shortcuts.h"
#include "rdrHeroStore.h"
#include "screens/heroes/heroLook.h"

using Look = cQuorvansUiConstants;
using Shop = cStoreMgr;

cmpStoreHeroes::cmpStoreHeroes(int heroDefId) {
    CreateDetails();
    CreateHeroGrid();
    if (heroDefId != -1) SetHero(heroDefId);
}

void cmpStoreHeroes::SetHero(int heroDefId) { mCurrentHero = &game().GetHeroDef(heroDefId); }

void cmpStoreHeroes::CreateDetails() {
    mNameBanner = mUiFactory.CreateImage(Scale(546), Scale(77), "heroinfo_header", {}, {.filters = {{Look::DropShadow}}});
    mName = mUiFactory.CreateLabelWithStyle(0, 0, Look::LabelStyleHeaderKelmScot, Scale(32));
    mUiFactory.CreateRectangle(Scale(566), Scale(144), Scale(400), Scale(34),
                               {.ellipseHeight = Scale(16), .ellipseWidth = Scale(16), .fillAlpha = .62, .fillColor = 0x0E0A18, .outlineThickness = 0});
    mFaction = mUiFactory.CreateLabelWithStyle(Scale(578), Scale(149), Look::LabelStyleHeaderKomika, Scale(18));
    const auto number = [this](double x, const char* icon) {
        mUiFactory.CreateImage(Scale(x), Scale(144), icon, {.bitmapDataScale = Scale(.75)});
        return mUiFactory.CreateLabelWithStyle(Scale(x + 37), Scale(145), Look::LabelStyleHeaderKelmScot, Scale(26));
    };
    mHealth = number(816, "ui_battle_health");
    mMana = number(896, "ui_battle_mana");
    mUiFactory.CreateRectangle(Scale(104), Scale(610), Scale(816), Scale(90), {.ellipseHeight = Scale(20), .ellipseWidth = Scale(20), .fillAlpha = .62,
        .fillColor = 0x0E0A18, .outlineColor = 0xD8A441, .outlineThickness = Scale(2)});
    mUiFactory.CreateImage(0, Scale(566), "pack_frame", {}, {.hAlign = eKivoHAlign::CENTER})->Resize(Scale(340), Scale(40));
    Write({352, 566, 320, 42}, Look::LabelStyleHeaderKelmScot, 24, L("hero_store_select_a_hero"));
}

void cmpStoreHeroes::CreateHeroGrid() {
    constexpr int MOST = 11;
    constexpr double Y = 619, ARROWS_OUTSIDE = 16;
    const int former = mHeroGrid ? mHeroGrid->CurIndex() : 0;
    discard(mHeroGrid);
    auto heroes = std::make_shared<std::vector<cKivoRow>>();
    for (const cHeroStoreDef& offer : game().HeroStoreDefs()) {
        const cHeroDef& hero = game().GetHeroDef(offer.HeroDefId);
        if (hero.Enabled && offer.IsReleased()) heroes->push_back(std::make_shared<rHeroStoreData>(hero, offer));
    }
    if (heroes->empty()) return;
    if (!mCurrentHero) mCurrentHero = &static_cast<const rHeroStoreData&>(*heroes->front()).HeroDef;
    mHeroGrid = mUiFactory.CreateHGrid(0, Scale(Y), RendererClass<rdrHeroStore>(), heroes, 1, std::min(MOST, int(heroes->size())),
        {.buttonMouseOverSound = cKivoSounds::MOUSE_DEFAULT_MOUSEOVER, .leftOnePageButtonImageName = "arrow_small_blue_left",
         .mouseClickRendererCB = [this](cComponentData& clicked) {
             cKivoSounds::Play(cKivoSounds::MOUSE_DEFAULT_CLICK);
             mCurrentHero = &clicked.As<rHeroStoreData>()->HeroDef;
             Update();
         }, .rightOnePageButtonImageName = "arrow_small_blue_right"}, {.hAlign = eKivoHAlign::CENTER});
    mHeroGrid->LeftOnePageButton()->SetLeft(mHeroGrid->LeftOnePageButton()->Left() - Scale(ARROWS_OUTSIDE));
    mHeroGrid->RightOnePageButton()->SetRight(mHeroGrid->RightOnePageButton()->Right() - Scale(ARROWS_OUTSIDE));
    mHeroGrid->LeftOnePageButton()->name = "previous_heroes";
    mHeroGrid->RightOnePageButton()->name = "next_heroes";
    mHeroGrid->SetCurIndex(former);
}

// In place of prices.
static void createOwnershipPanel(cQuorvansKivoFactory& factory, const char* title, const char* message, bool isOwned) {
    constexpr double TEXT_X = 92, TEXT_WIDTH = 228;
    auto paper = factory.CreateImage(Scale(600), Scale(464), "bonus_paper", {}, {.filters = {{Look::DropShadow}}});
    const auto picture = [&](const char* image, double scale) {
        auto made = factory.CreateImage(0, 0, image, {.bitmapDataScale = Scale(scale)});
        made->x = paper->x + Scale(48) - made->Width() / 2, made->y = paper->y + (paper->Height() - made->Height()) / 2;
    };
    if (isOwned) picture("check", 1.4);
    else picture("star_burst", 1), picture("lock_large", .4);
    factory.CreateLabelIn({paper->x + Scale(TEXT_X), paper->y + Scale(6), Scale(TEXT_WIDTH), Scale(34)}, Look::LabelStyleBodyKelmScot, Scale(26),
                          {.text = L(title), .textAlign = ui::TextStyle::Centre});
    factory.CreateLabelIn({paper->x + Scale(TEXT_X), paper->y + Scale(36), Scale(TEXT_WIDTH), Scale(44)}, Look::LabelStyleBodyKomika, Scale(17),
                          {.maxTextWidth = int(Scale(TEXT_WIDTH)), .text = L(message), .textAlign = ui::TextStyle::Centre, .verticalSpacing = Scale(-5)});
}

void cmpStoreHeroes::Update() {
    constexpr int ABILITIES = 3;
    constexpr double ABILITY_PITCH = 90;
    if (!mCurrentHero) return;
    const cHeroDef& hero = *mCurrentHero;
    FadeToBackground("heroes_store_" + std::to_string(hero.DefId));
    mNameBanner->colour = Look::Tint(Look::GetQuorvanFrameColor(textOf(hero.Quorvan)));
    cQuorvansKivoFactory::SetFittingText(*mName, hero.HeroName(), Scale(32), Scale(350));
    mName->x = Scale(766) - mName->Width() / 2, mName->y = Scale(108) - mName->Height() / 2;
    cQuorvansKivoFactory::SetFittingText(*mFaction, factionLine(hero.Quorvan, ", "), Scale(18), Scale(232));
    mHealth->SetText(std::to_string(hero.Health));
    mMana->SetText(std::to_string(hero.Mana));
    if (mHeroGrid)
        for (const auto& tile : mHeroGrid->AllChildren()) {
            auto& each = static_cast<rdrHeroStore&>(*tile);
            const bool isChosen = &each.HeroStoreData().HeroDef == &hero;
            each.SetSelected(isChosen);
            if (isChosen && tile->Parent()) tile->Parent()->Add(tile);          // its glow lies over its neighbours
        }

    discard(mDetails);
    mDetails = mUiFactory.AddComponent(0, 0, ui::New<cKivoContainer>(Width(), Height()));
    cQuorvansKivoFactory factory(*mDetails);
    factory.CreateContainer(0, 0, Width(), Height());
    for (int i = 0; i < ABILITIES; ++i) {
        if (hero.AbilityClass[std::size_t(i)].empty()) continue;
        factory.AddComponent(Scale(566), Scale(186 + ABILITY_PITCH * i), ui::New<rdrHeroStoreAbility>(hero, i + 1));
    }
    if (player().GetHeroUnlockedExpireTime(hero.DefId) == cHeroInstOutOfBattle::FOR_EVER)
        return createOwnershipPanel(factory, "store_hero_acquired", "store_hero_acquired_details", true);
    const cHeroStoreDef& offer = game().GetHeroStoreDef(hero.DefId);
    if (offer.UnlocksInCampaign) return createOwnershipPanel(factory, "store_hero_locked", "store_hero_locked_details_campaign", false);
    const auto button = [&](double x, eCurrencyType currency, int price, const char* name, bool isEnabled) {
        const bool withCoins = currency == eCurrencyType::CURRENCY_ONE;
        auto made = factory.CreateQuorvansPurchaseButton(Look::BUTTON_SIZE_60_150, [this, withCoins](cComponentData&) { PurchaseHero(withCoins); }, currency, price,
            {.fontSizeOverride = Scale(30), .labelAlignRight = true},
            {.enabled = isEnabled, .mouseClickSound = cKivoSounds::MOUSE_DEFAULT_CLICK, .name = name + std::to_string(hero.DefId)});
        made->x = Scale(x), made->y = Scale(470);
    };
    button(612, eCurrencyType::CURRENCY_ONE, offer.Price1, "buy_coins_", player().CurrencyOne() >= offer.Price1);
    button(770, eCurrencyType::CURRENCY_TWO, offer.Price2, "buy_gems_", true);
}

void cmpStoreHeroes::PurchaseHero(bool withCoins) {
    const int id = mCurrentHero->DefId;
    const auto purchased = Bind([this, id](const std::string& result, const cJson&) {
        if (result == Shop::PURCHASE_OK) HeroPurchased(id);
    });
    if (withCoins) return buy(Shop::Item(Shop::ITEM_TYPE_HERO_COINS, id), cQuorvansSounds::STORE_PURCHASE, purchased);
    askAndBuy({.TitleText = L("store_purchase_hero_popup_title"), .SubtitleText = mCurrentHero->HeroName(), .MessageText = L("store_purchase_hero_popup_text"),
               .IconName = "hero_icon_" + std::to_string(id)},
              game().GetHeroStoreDef(id).Price2, Shop::Item(Shop::ITEM_TYPE_HERO_PREMIUM, id), cQuorvansSounds::STORE_PURCHASE, purchased);
}

void cmpStoreHeroes::HeroPurchased(int id) {
    CreateHeroGrid();
    Update();
    showMessage({.TitleText = L("new_hero_popup_title"),
                 .SubtitleText = replaceFirst(L("new_hero_popup_subtitle"), "[heroName]", game().GetHeroDef(id).HeroName()),
                 .MessageText = L("new_hero_popup_text"), .IconName = "hero_icon_" + std::to_string(id),
                 .Buttons = {cSmallMessagePopupButtonData{L("okay"), nullptr, Look::BUTTON_SIZE_60_150_GREEN}}});
    player().SavePlayerData();
    cGlobals::Header->Update();
}
