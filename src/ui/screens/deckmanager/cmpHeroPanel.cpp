/*
 * Shows the hero of a deck and lets the player read his abilities or ask for another hero.
 * ShowHero sets mHeroId, from which the tooltip card and the ability scroll are built later, when
 * they are wanted. A click on the tab builds the scroll and rolls it down; closing rolls it up and
 * throws it away. mHeroAbilityScroll is null whenever no scroll is open, and the other methods go
 * by that.
 */
#include "cmpHeroPanel.h"
#include "cDefDataMgr.h"
#include "cardface/cCardCache.h"
#include "frame/shortcuts.h"
#include "popups/deckLook.h"
#include "screens/heroes/cmpHeroAbilityIcon.h"

using Look = cQuorvansUiConstants;

static constexpr double TAB_RESTS = -12, TAB_AWAY = -74, SCROLL_TOP = 120, ROLLS = .2;

cmpHeroPanel::cmpHeroPanel(std::function<void()> changeHeroCB, std::function<void()> cancelCB) : cKivoContainer(Scale(328), Scale(444)) {
    mUiFactory.CreateContainer(0, 0, Width(), Height());
    // Draws nothing; it only gives the tooltip a place, from the lower edge of the name banner (72
    // + 50) downwards.
    mHeroTooltipArea = mUiFactory.CreateRectangle(0, Scale(122), Scale(326), Scale(280), {.fillAlpha = 0, .outlineThickness = 0});
    mHeroTooltipArea->AllowMouseOverVisualChanges = false;
    mHeroTooltipArea->SetTooltipFunction([this] {
        // The card is made when the tooltip is first wanted and then kept, until ShowHero clears
        // it for the next hero.
        if (!mHeroTooltipArea->Tooltip()) mHeroTooltipArea->SetTooltip(ui::New<cKivoImage>(cGlobals::CardCache->GetStaticHeroCard(mHeroId)));
    });
    CreateAbilityTabButton();
    mHeroBanner = mUiFactory.CreateThreeSliceImage(-Scale(6), Scale(72), Look::HeaderHeroNameThreeSliceDef, Scale(338), {}, {.filters = {{Look::DropShadow}}});
    auto box = mUiFactory.AddComponent(Scale(10), Scale(72), ui::New<cKivoContainer>(Scale(186), Scale(50)), {.mouseChildren = false, .mouseEnabled = false});
    mHeroName = box->AddChildComponent(mUiFactory.CreateLabelWithStyle(0, 0, Look::LabelStyleHeaderKelmScot, Scale(36), {}, {.vAlign = eKivoVAlign::CENTER}));
    mHeroSelectButton = CreateNameButton("deck_manager_change_hero_button", "change_hero", std::move(changeHeroCB));
    mHeroSelectCancelButton = CreateNameButton("deck_manager_change_cancel_hero_button", "cancel_hero", std::move(cancelCB));
    // Both buttons lie on the same spot, so one has to be hidden from the start.
    SetIsChoosing(false);
}

ui::Ref<cKivoImage> cmpHeroPanel::CreateNameButton(const char* textKey, const char* buttonName, std::function<void()> clicked) {
    return mUiFactory.CreateQuorvansButton(Scale(202), Scale(75), Look::BUTTON_SIZE_44_110, [clicked = std::move(clicked)](cComponentData&) { clicked(); },
        L(textKey), {.fontSizeOverride = Scale(20)},
        {.mouseClickSound = cKivoSounds::MOUSE_DEFAULT_CLICK, .mouseOverSound = cKivoSounds::MOUSE_DEFAULT_MOUSEOVER, .name = buttonName});
}

void cmpHeroPanel::SetIsChoosing(bool isChoosing) {
    mHeroSelectButton->visible = !isChoosing;
    mHeroSelectCancelButton->visible = isChoosing;
}

// Call this before the tab can be used, as the scroll shows the hero of mHeroId. An open scroll
// belongs to the former hero, so it goes at once, without rolling up, and the tab is put straight
// back to its resting place.
void cmpHeroPanel::ShowHero(int heroId) {
    constexpr double FONT_SIZE = 36, WIDTH = 186;
    mHeroId = heroId;
    const cHeroDef& hero = game().GetHeroDef(heroId);
    mHeroTooltipArea->SetTooltip(nullptr);
    mHeroBanner->colour = Look::Tint(Look::GetQuorvanFrameColor(textOf(hero.Quorvan)));
    // Long names get a smaller font to stay left of the button, so the full size is passed anew
    // for each hero.
    cQuorvansKivoFactory::SetFittingText(*mHeroName, hero.HeroName(), Scale(FONT_SIZE), Scale(WIDTH));
    discard(mHeroAbilityScroll);
    mHeroAbilityTabButton->y = Scale(TAB_RESTS);
}

// ---- abilities

void cmpHeroPanel::CreateAbilityTabButton() {
    constexpr std::uint32_t RED = 0xCC0000;
    auto window = mUiFactory.AddComponent(0, Scale(SCROLL_TOP), ui::New<cKivoContainer>(Width(), Scale(50)), {.mouseEnabled = false});
    // The clip makes the tab seem to hang from the banner. At rest its 62 units start at -12, so
    // the lower 50 fill the window; at -74 it ends at -12 and is out of sight.
    window->clip = ui::Rect{0, 0, window->Width(), window->Height()};
    mHeroAbilityTabButton = ui::New<cKivoContainer>(Scale(122), Scale(62));
    auto cloth = mHeroAbilityTabButton->Add(mUiFactory.CreateImage(0, 0, "heroes_banner", {}, {.filters = {{Look::DropShadow}}}));
    cloth->colour = Look::Tint(RED);
    mHeroAbilityTabButton->Add(mUiFactory.CreateLabelIn({Scale(4), Scale(28), Scale(114), Scale(28)}, Look::LabelStyleHeaderKelmScot, Scale(20),
                                                        {.text = L("scene_heroes_abilities_tab"), .textAlign = ui::TextStyle::Centre}));
    // The factory gives the tab its sounds and name; only then does it move into the window, where
    // its place is set.
    mUiFactory.AddComponent(0, 0, mHeroAbilityTabButton, {.mouseClickSound = cKivoSounds::MOUSE_DEFAULT_CLICK,
                                                          .mouseOverSound = cKivoSounds::MOUSE_DEFAULT_MOUSEOVER, .name = "abilities"});
    window->Add(mHeroAbilityTabButton);
    mHeroAbilityTabButton->x = Scale(10), mHeroAbilityTabButton->y = Scale(TAB_RESTS);
    mHeroAbilityTabButton->SetIsButton(true);
    mHeroAbilityTabButton->SetCustomClickCB([this](cComponentData&) { OpenAbilityScroll(); });
}

// The scroll is built anew at each opening. Clicks on the tab while it is open are ignored.
void cmpHeroPanel::OpenAbilityScroll() {
    constexpr double HALF = .55, WIDTH = 165;
    // Rows are 98 apart, so fewer of them start lower to stay in the middle: three at 14, 112 and
    // 210, two at 52 and 150, one at 101. The first entry keeps the index valid for a hero without
    // abilities.
    constexpr std::array<double, 4> TOPS{0, 101, 52, 14};           // of the first row, by how many there are
    if (mHeroAbilityScroll) return;
    const cHeroDef& hero = game().GetHeroDef(mHeroId);
    std::vector<int> abilities;
    // Abilities count from 1, and an empty name means that the hero has none there. Gaps are
    // closed, as only the numbers found are kept.
    for (int ability = 1; ability <= 3; ++ability)
        if (!hero.GetAbilityName(ability).empty()) abilities.push_back(ability);

    mHeroAbilityScroll = mUiFactory.AddComponent(-Scale(2), Scale(SCROLL_TOP), ui::New<cKivoContainer>(Scale(2 * WIDTH), Scale(324)));
    const auto half = [&] { return mHeroAbilityScroll->Add(mUiFactory.CreateImage(0, 0, "popup_stats", {.bitmapDataScale = HALF})); };
    half();
    const auto mirrored = half();
    // The right half is the same image mirrored. It now grows leftwards from its x, which is why
    // that is the scroll's right edge.
    mirrored->scaleX = -1;
    mirrored->x = Scale(2 * WIDTH);
    double top = TOPS[abilities.size()];
    for (const int ability : abilities) {
        AddAbility(hero, ability, top);
        top += 98;
    }
    auto close = mHeroAbilityScroll->Add(mUiFactory.CreateQuorvansCloseButton(0, 0, [this](cComponentData&) { CloseAbilityScroll(); }));
    close->x = Scale(292), close->y = Scale(282);
    close->name = "close_abilities";

    // Starts rolled up. The timeline first draws the tab away and then lets the scroll down, .2
    // seconds each by ROLLS.
    mHeroAbilityScroll->scaleY = 0;
    ui::Timeline timeline;
    timeline.Then(timer().Animate(mHeroAbilityTabButton, ROLLS).To<&ui::Node::y>(Scale(TAB_AWAY)));
    timeline.Then(timer().Animate(mHeroAbilityScroll, ROLLS).To<&ui::Node::scaleY>(1));
}

// Places one row from `top`: the name takes 24 units and the description at most 66 below it, 90
// of the 98 between rows.
void cmpHeroPanel::AddAbility(const cHeroDef& hero, int ability, double top) {
    constexpr double ICON_SCALE = .8, WIDTH = 236, HEIGHT = 66;
    auto icon = mHeroAbilityScroll->Add(ui::New<cmpHeroAbilityIcon>(hero, ability));
    icon->scaleX = icon->scaleY = ICON_SCALE;
    icon->x = Scale(18), icon->y = Scale(top + 12);
    icon->filters = {Look::DropShadow};
    mHeroAbilityScroll->Add(mUiFactory.CreateLabelIn({Scale(78), Scale(top), Scale(WIDTH), Scale(24)}, Look::LabelStyleBodyKelmScot, Scale(18),
                                                     {.text = hero.GetAbilityName(ability)}));
    // Only the size to start from; fitInto then makes the text fit the space of its row.
    const double size = cGlobals::Language == "chi" ? 18 : cGlobals::Language == "jpn" ? 16 : 20;
    auto text = mHeroAbilityScroll->Add(mUiFactory.CreateLabelWithStyle(Scale(78), Scale(top + 24), Look::LabelStyleBodyKomika, Scale(size),
        {.maxTextWidth = int(Scale(WIDTH)), .text = hero.AbilityDescription(ability), .verticalSpacing = -Scale(3)}));
    fitInto(*text, Scale(WIDTH), Scale(HEIGHT));
}

void cmpHeroPanel::CloseAbilityScroll() {
    // The member is emptied before the rolling starts, so a second close does nothing and the tab
    // can open a new scroll meanwhile.
    const auto scroll = std::exchange(mHeroAbilityScroll, nullptr);
    if (!scroll) return;
    // Keeps the close button from being clicked while the scroll rolls up.
    scroll->pointerChildren = false;
    timer().Animate(scroll, ROLLS).To<&ui::Node::scaleY>(0).Done([scroll = scroll.get()] {
        ui::Ref<ui::Node> closed = scroll;
        discard(closed);
    });
    // The delay is as long as the scroll takes, so the tab returns only after it, in the reverse
    // order of opening.
    timer().Animate(mHeroAbilityTabButton, ROLLS).To<&ui::Node::y>(Scale(TAB_RESTS)).Delay(ROLLS);
}

// An open scroll stays in sight but takes no clicks. With the tab off too, no new one can be
// opened by it.
void cmpHeroPanel::SetAbilitiesEnabled(bool enabled) {
    mHeroAbilityTabButton->SetEnabled(enabled);
    if (mHeroAbilityScroll) mHeroAbilityScroll->pointerChildren = enabled;
}
