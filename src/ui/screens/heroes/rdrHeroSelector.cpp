/*
 * Draws one tile of a hero grid from its row data: a plus that opens the store if HeroId is -1,
 * else the hero's picture, with a label over its lower part for guests who have a leaving time.
 * Taps on the picture go to the callback that came with the grid, and the scene calls SetSelected
 * to move the outline. A running countdown is refreshed by the clock's SecondPassed.
 */
#include "rdrHeroSelector.h"
#include "cDefDataMgr.h"
#include "cHeroDef.h"
#include "cTimeMgr.h"
#include "cUtils.h"
#include "frame/cSceneMgr.h"
#include "frame/shortcuts.h"
#include "heroLook.h"
#include "screens/store/scenedataStore.h"

using Look = cQuorvansUiConstants;

static const rHeroSelectorData& heroOf(const cKivoRow& row) { return dynamic_cast<const rHeroSelectorData&>(*row); }

rdrHeroSelector::rdrHeroSelector(cRendererArgs args) : rdrKivoBase(std::move(args)) {
    const rHeroSelectorData& shown = heroOf(Data());
    mUiFactory.CreateContainer(0, 0, RDR_WIDTH, RDR_HEIGHT);
    if (shown.HeroId == -1) {
        CreatePlus();
        return;
    }
    const cHeroDef& hero = game().GetHeroDef(shown.HeroId);
    name = "hero_" + std::to_string(shown.HeroId);
    mHeroIcon = createHeroIcon(mUiFactory, hero);
    // Gives the icon the tile's own data, from which the click callback finds the tile again.
    mHeroIcon->ComponentData = ComponentData;
    mHeroIcon->SetCustomClickCB(mMouseClickRendererCB);
    SetSelected(false);
    if (shown.ExpiresTimestamp > 0) CreateLabel(shown);
}

int rdrHeroSelector::HeroId() const { return heroOf(Data()).HeroId; }

void rdrHeroSelector::SetSelected(bool selected) {
    constexpr std::uint32_t CHOSEN = 0x00FF00;
    // A plus has no icon, so selecting it changes nothing.
    if (mHeroIcon) mHeroIcon->filters = {selected ? cKivoConstants::GetTextOutlineFilter(CHOSEN, Scale(4)) : cKivoConstants::GetTextOutlineFilter()};
}

void rdrHeroSelector::CreatePlus() {
    name = "plus";
    mUiFactory.CreateQuorvansButton(Scale(6), Scale(6), Look::BUTTON_SIZE_60_60, [](cComponentData&) {
        cSceneMgr::GetInstance().ShowScene(SCENE_TYPE_STORE, scenedataStore::Heroes());
    }, "+", {.fontSizeOverride = Scale(52)}, {.mouseClickSound = cKivoSounds::MOUSE_DEFAULT_CLICK});
}

void rdrHeroSelector::CreateLabel(const rHeroSelectorData& guest) {
    constexpr std::uint32_t NEXT_TO_LEAVE = 0xFF0000, NEXT_OUTLINE = 0x220000;
    constexpr double EDGE = 3, SHADE_TOP = 57, SHADE_HEIGHT = 14;
    mUiFactory.CreateRectangle(Scale(EDGE), Scale(SHADE_TOP), Scale(RDR_WIDTH - 2 * EDGE), Scale(SHADE_HEIGHT), {.fillAlpha = .75, .outlineThickness = 0},
                               {.mouseChildren = false, .mouseEnabled = false});             // red on a portrait cannot be read
    // Place 0 counts down in red and place 1 in white; from 2 on there is just the word for next,
    // and no listener.
    const bool isFirst = guest.RotatingIndex == 0, isStillToCome = guest.RotatingIndex > 1;
    const auto outline = isFirst ? cKivoConstants::GetTextOutlineFilter(NEXT_OUTLINE) : cKivoConstants::GetTextOutlineFilter();
    mLabel = mUiFactory.CreateLabel(0, 0, "KelmScot", Scale(isStillToCome ? 19 : 17),
        {.filters = {outline}, .fontColor = isFirst ? NEXT_TO_LEAVE : Look::COLOR_WHITE, .text = isStillToCome ? L("next") : "00:00:00"},
        {.mouseEnabled = false});
    mLabel->y = Scale(57);
    if (!isStillToCome) {
        mSecondPassed = cGlobals::TimeMgr->SecondPassed.Listen(Bind([this] { ShowTimeLeft(); }));
        // Fills in the time at once instead of at the next tick, and before the label is centred
        // by its width below. Later ticks leave x as it is.
        ShowTimeLeft();
    }
    mLabel->x = (Width() - mLabel->Width()) / 2;
}

void rdrHeroSelector::ShowTimeLeft() {
    // Once the time is over, the label stays at zero.
    mLabel->SetText(ConvertSecondsToHMSString(std::max<std::int64_t>(heroOf(Data()).ExpiresTimestamp - cGlobals::TimeMgr->CurrentTime(), 0)));
}
