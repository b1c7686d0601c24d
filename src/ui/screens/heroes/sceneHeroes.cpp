/*
 * Shows one chosen hero and lets the player change him by tapping a tile in either of two grids,
 * the player's own heroes or the guests. Both grids report to HeroClickedCB, which moves the
 * outline, sets mSelectedHero and calls Update; Update writes the hero's details and hands him to
 * the tabs. The grids share one selection, held in mSelectedRenderer. When the rotating heroes
 * change, both grids are thrown away and rebuilt, while mSelectedHero stays.
 */
#include "sceneHeroes.h"
#include "cDefDataMgr.h"
#include "cHeroDef.h"
#include "cPlayerDataMgr.h"
#include "cTimeMgr.h"
#include "frame/cBoxLabel.h"
#include "frame/cmpHeader.h"
#include "frame/firstVisit.h"
#include "frame/shortcuts.h"
#include "heroLook.h"
#include "popups/cmpRotatingHeroesHelpPopup.h"

using Look = cQuorvansUiConstants;

static constexpr std::uint32_t PANEL_COLOUR = 0x1E7DFF;
static constexpr double HEROES_GAP = 8;

static std::string outOf(int part, int whole) { return std::to_string(part) + "/" + std::to_string(whole); }

// The chosen hero is set before the body runs, because the grid of own heroes marks his tile as it
// is built. Update comes after the parts, since it writes into the labels and tabs they create.
// The listener comes last: its callback needs the panel and the count label.
sceneHeroes::sceneHeroes(std::shared_ptr<scenedataHeroes> data) : sceneBase(data), mSelectedHero(&game().GetHeroDef(data->HeroId)) {
    if (cGlobals::Header) cGlobals::Header->SetHeroButtonEnabled(false);
    mBackground = mMainContainer->AddChildComponent(ui::New<cmpFadeImage>("brick_bg"));
    mTabs = mMainContainer->AddChildComponent(ui::New<cmpHeroTabs>());
    CreateDetails();
    CreateHeroSelector();
    CreateRotatingHeroDisplay();
    Update();
    mHeroesRotated = player().RotatingHeroesChanged.Listen(Bind([this] {
        CreateOwnHeroesGrid();
        CreateRotatingHeroesGrid();
    }));
    ShowHelpOnFirstVisit();
}

// Gives back the header button that the constructor disabled. The test keeps a second call from
// enabling it again, when another scene may have disabled it.
void sceneHeroes::CleanUp() {
    if (!CleanedUp() && cGlobals::Header) cGlobals::Header->SetHeroButtonEnabled(true);
    sceneBase::CleanUp();
}

void sceneHeroes::ShowHelpOnFirstVisit() {
    // The first visit is asked about only if no popup is open, so the help does not cover another
    // one.
    if (!popups().IsShowingPopup() && isFirstVisit(eFeatureFlags::VIEWED_ROTATING_HEROES_POPUP)) popups().ShowGenericKivoComponentPopup(ui::New<cmpRotatingHeroesHelpPopup>());
}

// ---- parts

static ui::Ref<cKivoThreeSliceImage> addBanner(cKivoContainer& panel, double x, double y, double width, double scale) {
    const auto banner = panel.AddChildComponent(ui::New<cKivoThreeSliceImage>(Look::HeaderBannerThreeSliceDef, Scale(width), cKivoThreeSliceOptions{.scale = scale}));
    banner->x = Scale(x), banner->y = Scale(y);
    banner->filters = {Look::DropShadow};
    return banner;
}

// Leaves the labels empty for Update to fill. Boxes and sizes are passed unscaled to the helper
// text, which scales them.
void sceneHeroes::CreateDetails() {
    mNameBanner = addBanner(*mMainContainer, 332, 74, 685, 1);
    const auto text = [this](ui::Rect box, const cKivoLabelStyleDef& style, double size, eKivoHAlign align, bool wraps = false) {
        return addText(*mMainContainer, {Scale(box.x), Scale(box.y), Scale(box.w), Scale(box.h)}, style, Scale(size), {.hAlign = align, .wraps = wraps});
    };
    const bool isChinese = cGlobals::Language == "chi", isJapanese = cGlobals::Language == "jpn";
    mName = text({400, 74, 550, 56}, Look::LabelStyleHeaderKelmScot, isChinese ? 28 : isJapanese ? 26 : 32, eKivoHAlign::CENTER);
    mFaction = text({424, 136, 206, 48}, cGlobals::UsesSingleFont() ? Look::LabelStyleHeaderKelmScot : Look::LabelStyleHeaderKomika, isJapanese ? 17 : 20,
                    eKivoHAlign::CENTER, true);
    const auto number = [&](double x, double y, const char* icon, double scale, ui::Rect box) {
        mMainContainer->AddChildComponent(mUiFactory.CreateImage(Scale(x), Scale(y), icon, {.bitmapDataScale = scale}));
        return text(box, Look::LabelStyleHeaderKelmScot, 24, eKivoHAlign::LEFT);
    };
    mHealth = number(418, 191.9, "ui_battle_health", .8, {454.2, 192, 32, 36});
    mMana = number(486, 191.9, "ui_battle_mana", .8, {522.2, 192, 32, 36});
    mStars = number(540, 190, "stars", .75, {580, 192, 50, 36});
}

static ui::Ref<cKivoImage> addScroll(cQuorvansKivoFactory& factory, cKivoContainer& panel, double x, bool mirrored) {
    constexpr double TOP = 650, TALLER = 1.2;
    const auto scroll = panel.AddChildComponent(factory.CreateImage(Scale(x), Scale(TOP), "arena_quest_scroll2"));
    scroll->scaleY = TALLER;
    // Mirroring draws to the left of x, so x moves by one width and the scroll covers the same
    // place as it would unmirrored.
    if (mirrored) scroll->scaleX = -1, scroll->x += scroll->Width();
    return scroll;
}

void sceneHeroes::CreateHeroSelector() {
    addScroll(mUiFactory, *mMainContainer, 362, false);
    addScroll(mUiFactory, *mMainContainer, 692, true);
    addBanner(*mMainContainer, 477, 626, 430, .8)->colour = Look::Tint(PANEL_COLOUR);
    addText(*mMainContainer, {Scale(540), Scale(627), Scale(240), Scale(42)}, Look::LabelStyleHeaderKelmScot, Scale(30), {.text = L("scene_heroes_your_heroes_text")});
    // Has to exist before the grid is made, which writes the count into it.
    mOwnedCount = addText(*mMainContainer, {Scale(780), Scale(627), Scale(92), Scale(42)}, Look::LabelStyleHeaderKelmScot, Scale(24), {.hAlign = eKivoHAlign::RIGHT});
    CreateOwnHeroesGrid();
}

// Counts and shows only enabled heroes that are not mobs. The tiles are new each time, so the
// outline has to be set again at the end; if the chosen hero is not among the player's own, no
// tile is marked here.
void sceneHeroes::CreateOwnHeroesGrid() {
    constexpr int PLACES = 7;
    discard(mOwnHeroesGrid);
    const auto heroes = std::make_shared<std::vector<cKivoRow>>();
    int all = 0;
    for (const auto& [id, hero] : game().HeroDefs()) {
        if (!hero->Enabled || hero->IsMob) continue;
        ++all;
        if (player().IsHeroUnlocked(id)) heroes->push_back(std::make_shared<rHeroSelectorData>(id));
    }
    // Written before the plus tiles are added, which would otherwise count as heroes: with five
    // owned the text begins with 5, though the row gets seven tiles.
    mOwnedCount->SetText(outOf(int(heroes->size()), all));
    // Only an eighth hero brings the arrows; exactly seven fill the row with neither arrows nor
    // plus.
    const bool isRing = heroes->size() > PLACES;
    while (heroes->size() < PLACES) heroes->push_back(std::make_shared<rHeroSelectorData>(-1));
    mOwnHeroesGrid = mMainContainer->AddChildComponent(mUiFactory.CreateHGrid(Scale(416), Scale(674), RendererClass<rdrHeroSelector>(), heroes, 1, PLACES,
        {.buttonMouseOverSound = cKivoSounds::MOUSE_DEFAULT_MOUSEOVER, .carouselMode = true, .hGap = Scale(HEROES_GAP),
         .leftOnePageButtonImageName = isRing ? "arrow_small_blue_left" : "", .mouseClickRendererCB = [this](cComponentData& clicked) { HeroClickedCB(clicked); },
         .rightOnePageButtonImageName = isRing ? "arrow_small_blue_right" : ""}));
    for (const auto& tile : mOwnHeroesGrid->AllChildren()) {
        auto& hero = dynamic_cast<rdrHeroSelector&>(*tile);
        if (hero.HeroId() != mSelectedHero->DefId) continue;
        hero.SetSelected(true);
        mSelectedRenderer = &hero;
    }
}

// The panel must be stored before the grid is made, because CreateRotatingHeroesGrid adds to it,
// now and at each later change.
void sceneHeroes::CreateRotatingHeroDisplay() {
    mRotatingPanel = mMainContainer->AddChildComponent(ui::New<cKivoContainer>(mMainContainer->Width(), mMainContainer->Height()));
    addScroll(mUiFactory, *mRotatingPanel, -20, true);
    addBanner(*mRotatingPanel, -170, 626, 480, .8)->colour = Look::Tint(PANEL_COLOUR);
    const auto help = mRotatingPanel->AddChildComponent(mUiFactory.CreateQuorvansButton(Scale(8), Scale(627), Look::BUTTON_SIZE_44_44, [](cComponentData&) {
        popups().ShowGenericKivoComponentPopup(ui::New<cmpRotatingHeroesHelpPopup>());
    }, "", {}, {.mouseClickSound = cKivoSounds::MOUSE_DEFAULT_CLICK, .mouseOverSound = cKivoSounds::MOUSE_DEFAULT_MOUSEOVER, .name = "help"}));
    help->AddChildComponent(mUiFactory.CreateImage(0, 0, "battle_help", {.bitmapDataScale = .7}, {.hAlign = eKivoHAlign::CENTER, .vAlign = eKivoVAlign::CENTER}));
    addText(*mRotatingPanel, {Scale(58), Scale(627), Scale(200), Scale(42)}, Look::LabelStyleHeaderKelmScot, Scale(30),
            {.hAlign = eKivoHAlign::LEFT, .text = L("scene_heroes_rotating_text")});
    CreateRotatingHeroesGrid();
}

void sceneHeroes::CreateRotatingHeroesGrid() {
    constexpr int PLACES = 3;
    discard(mRotatingHeroesGrid);
    const auto guests = std::make_shared<std::vector<cKivoRow>>();
    for (int place = 0; const cJson& guest : player().RotatingHeroes()) {
        // Each entry holds the leaving time at 0 and the hero's id at 1.
        const int id = asInt(member(guest, 1));
        if (game().GetHeroDef(id).Enabled) guests->push_back(std::make_shared<rHeroSelectorData>(id, place, asTime(member(guest, 0))));
        // Disabled guests are counted too, so the others keep their place in the order of leaving:
        // if the first of three is disabled, the rest have 1 and 2.
        ++place;
    }
    mRotatingHeroesGrid = mRotatingPanel->AddChildComponent(mUiFactory.CreateHGrid(Scale(28), Scale(677), RendererClass<rdrHeroSelector>(), guests, 1, PLACES,
        {.hGap = Scale(HEROES_GAP), .mouseClickRendererCB = [this](cComponentData& clicked) { HeroClickedCB(clicked); }}));
}

// ---- the chosen hero

void sceneHeroes::HeroClickedCB(const cComponentData& clicked) {
    cKivoSounds::Play(cKivoSounds::MOUSE_DEFAULT_CLICK);
    auto* tile = dynamic_cast<rdrHeroSelector*>(clicked.RendererInstance);
    // Tapping the hero already on show plays the sound but rebuilds nothing.
    if (!tile || tile->HeroId() == mSelectedHero->DefId) return;
    // The old tile may have gone with its grid; the weak reference and the CleanedUp test keep
    // SetSelected from reaching a discarded one.
    if (const auto old = mSelectedRenderer.Get(); old && !old->CleanedUp()) old->SetSelected(false);
    tile->SetSelected(true);
    mSelectedRenderer = tile;
    mSelectedHero = &game().GetHeroDef(tile->HeroId());
    Update();
}

// mSelectedHero must be set before the call. The stars read as earned out of total, for example
// 12/30.
void sceneHeroes::Update() {
    const cHeroDef& hero = *mSelectedHero;
    mBackground->FadeToImage("heroes_store_" + std::to_string(hero.DefId));
    mName->SetText(hero.HeroName());
    mNameBanner->colour = Look::Tint(Look::GetQuorvanFrameColor(textOf(hero.Quorvan)));
    mFaction->SetText(factionLine(hero.Quorvan, ",\n"));
    mHealth->SetText(std::to_string(hero.Health));
    mMana->SetText(std::to_string(hero.Mana));
    mStars->SetText(outOf(player().GetTotalNumAchievementsEarned(hero.DefId), game().GetTotalStarsForHero(hero.DefId)));
    mTabs->ShowHero(hero);
}
