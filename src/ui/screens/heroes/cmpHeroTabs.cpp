/*
 * Draws a sheet with three tab buttons and builds the content of one tab at a time from the hero's
 * definition and the player's statistics. ShowHero sets the hero and replaces the content at once;
 * a tap on a button goes through SelectTab, which fades from old to new. Both get their content
 * from MakeContent, which reads mHero, so ShowHero has to be called before a tab can be chosen.
 * Content is built afresh at each change, with the numbers as they are then.
 */
#include "cmpHeroTabs.h"
#include "cDefDataMgr.h"
#include "cHeroDef.h"
#include "cHeroStarDef.h"
#include "cPlayerDataMgr.h"
#include "cStatGroupDef.h"
#include "cmpHeroAbilityIcon.h"
#include "frame/cBoxLabel.h"
#include "frame/shortcuts.h"

using Look = cQuorvansUiConstants;
using ui::Ref;

namespace {
// Unscaled units; Scale is applied where they are used. The chosen tab hangs LOWER units below the
// others, at 128 instead of 116.
constexpr double TOP = 116, LOWER = 12, VIEW_TOP = 214, VIEW_HEIGHT = 222;

const cKivoLabelStyleDef& bodyStyle() { return cGlobals::UsesSingleFont() ? Look::LabelStyleBodyKelmScot : Look::LabelStyleBodyKomika; }
double sizeFor(double size, double chinese, double japanese) {
    return Scale(cGlobals::Language == "chi" ? chinese : cGlobals::Language == "jpn" ? japanese : size);
}
std::vector<ui::Filter> buttonLook(bool isBright) {
    if (!isBright) return {Look::DropShadow};
    return {Look::ColorFilterHighlightedMedium, Look::DropShadow};
}
}

cmpHeroTabs::cmpHeroTabs() : mSheet(mUiFactory.CreateContainer(0, 0, Scale(cConstants::GAME_WIDTH), Scale(cConstants::GAME_HEIGHT))) {
    constexpr double SHEET_SCALE = .63, MIDDLE = 823, SHEET_TOP = 118;
    for (const int side : {1, -1}) {
        const auto half = mUiFactory.CreateImage(0, Scale(SHEET_TOP), "popup_stats", {.bitmapDataScale = SHEET_SCALE});
        // The picture is one half of the sheet. With scaleX at -1 it is drawn leftwards from its
        // x, so the mirrored half starts a full width to the right of the middle and ends there.
        half->scaleX = side;
        half->x = Scale(MIDDLE) - side * half->Width();
    }
    for (int tab = 0; tab < TABS; ++tab) CreateButton(tab);
}

// mSelectedTabIndex must already hold the first tab, since it decides which button starts lowered
// and bright. The buttons stand at 633, 762 and 891, with 7 units between them.
void cmpHeroTabs::CreateButton(int tab) {
    constexpr double FIRST = 633, STEP = 129, WIDTH = 122, HEIGHT = 62;
    constexpr std::array TEXTS{"scene_heroes_abilities_tab", "scene_heroes_stats_tab", "scene_heroes_triumphs_tab"};
    constexpr std::array<std::uint32_t, TABS> COLOURS{0xCC0000, 0xCC0000, 0x0384F3};
    const bool isChosen = tab == mSelectedTabIndex;
    const auto button = mTabButtons[std::size_t(tab)] = Add(ui::New<cKivoContainer>(Scale(WIDTH), Scale(HEIGHT)));
    button->x = Scale(FIRST + tab * STEP), button->y = Scale(TOP + isChosen * LOWER);
    button->name = "tab_" + std::to_string(tab);
    const auto image = mTabImages[std::size_t(tab)] = button->AddChildComponent(mUiFactory.CreateImage(0, 0, "heroes_banner"));
    image->colour = Look::Tint(COLOURS[std::size_t(tab)]);
    image->filters = buttonLook(isChosen);
    addText(*button, {Scale(4), Scale(32), Scale(114), Scale(26)}, Look::LabelStyleHeaderKelmScot, Scale(20), {.text = L(TEXTS[std::size_t(tab)])});
    button->SetIsButton(true);
    button->AllowMouseOverVisualChanges = false;
    button->MouseOverSound = cKivoSounds::MOUSE_DEFAULT_MOUSEOVER;
    button->MouseClickSound = cKivoSounds::MOUSE_DEFAULT_CLICK;
    button->SetCustomMouseOverCB([image = image.get()](cComponentData&) { image->filters = buttonLook(true); });
    // Asks for the chosen tab when the pointer leaves, not when the button is made, so a tab that
    // was tapped meanwhile stays bright.
    button->SetCustomMouseOutCB([this, tab, image = image.get()](cComponentData&) { image->filters = buttonLook(tab == mSelectedTabIndex); });
    button->SetCustomClickCB([this, tab](cComponentData&) {
        if (tab != mSelectedTabIndex) SelectTab(tab);
    });
}

// Keeps only the address, so the definition must outlive its use here. The chosen tab stays
// chosen, and there is no fade.
void cmpHeroTabs::ShowHero(const cHeroDef& hero) {
    mHero = &hero;
    discard(mCurrentTab);
    mCurrentTab = mSheet->AddChildComponent(MakeContent(mSelectedTabIndex));
}

// Expects a tab other than the current one; the click callback sees to that. mSelectedTabIndex has
// to name the old tab until both buttons have been moved and recoloured. The old content is gone
// after .15 s and the new one starts at .075 s, so the change takes .225 s.
void cmpHeroTabs::SelectTab(int tab) {
    constexpr double FADE = .15, OVERLAP = .075, MOVE = .2;
    const auto old = mCurrentTab;
    // From here on the old content is removed by its own animation: mCurrentTab will point to the
    // new one, so ShowHero can no longer discard the old.
    timer().Animate(old, FADE).To<&ui::Node::alpha>(0).Done([old = old.get()] {
        ui::Ref<ui::Node> gone = old;
        discard(gone);
    });
    const auto move = [&](int moved, double y) { timer().Animate(mTabButtons[std::size_t(moved)], MOVE).To<&ui::Node::y>(Scale(y)); };
    move(mSelectedTabIndex, TOP);
    move(tab, TOP + LOWER);
    mTabImages[std::size_t(mSelectedTabIndex)]->filters = buttonLook(false);
    mTabImages[std::size_t(tab)]->filters = buttonLook(true);
    mSelectedTabIndex = tab;
    mCurrentTab = mSheet->AddChildComponent(MakeContent(tab));
    mCurrentTab->alpha = 0;
    timer().Animate(mCurrentTab, FADE).To<&ui::Node::alpha>(1).Delay(OVERLAP);
}

// ---- what the tabs show

Ref<cKivoContainer> cmpHeroTabs::MakeContent(int tab) const {
    const auto content = ui::New<cKivoContainer>(Scale(cConstants::GAME_WIDTH), Scale(cConstants::GAME_HEIGHT));
    // Whatever is not one of the first two tabs shows the triumphs. Their list is 250 wide, so x =
    // 698 puts its centre at 823, the middle of the sheet.
    if (tab == TAB_INDEX_ABILITIES) AddAbilities(*content);
    else if (tab == TAB_INDEX_STATS) AddList(*content, 660, Statistics());
    else AddList(*content, 698, Triumphs());
    return content;
}

void cmpHeroTabs::AddAbilities(cKivoContainer& content) const {
    constexpr double ROW = 94, MIDDLE = 334, ICON_X = 652, TEXT_X = 724, TEXT_WIDTH = 268;
    // Empty names are unused places. They are left out of the count, so that the block is centred
    // on MIDDLE: two abilities start at 240, three at 193.
    const int abilities = int(std::ranges::count_if(mHero->AbilityClass, [](const std::string& name) { return !name.empty(); }));
    double y = MIDDLE - abilities * ROW / 2;
    for (int n = 1; n <= int(mHero->AbilityClass.size()); ++n) {
        // n goes on counting over empty places, because icon, name and text are looked up by the
        // ability's place, not by its row.
        if (mHero->AbilityClass[std::size_t(n - 1)].empty()) continue;
        const auto icon = content.AddChildComponent(ui::New<cmpHeroAbilityIcon>(*mHero, n));
        icon->x = Scale(ICON_X), icon->y = Scale(y + 12);
        icon->filters = {Look::DropShadow};
        addText(content, {Scale(TEXT_X), Scale(y), Scale(TEXT_WIDTH), Scale(24)}, Look::LabelStyleBodyKelmScot, sizeFor(20, 18, 18),
                {.hAlign = eKivoHAlign::LEFT, .text = mHero->GetAbilityName(n)});
        addText(content, {Scale(TEXT_X), Scale(y + 24), Scale(TEXT_WIDTH), Scale(66)}, bodyStyle(), sizeFor(20, 18, 17),
                {.hAlign = eKivoHAlign::LEFT, .lineSpacing = Scale(-6), .text = mHero->AbilityDescription(n), .vAlign = eKivoVAlign::TOP, .wraps = true});
        y += ROW;
    }
}

void cmpHeroTabs::AddList(cKivoContainer& content, double x, Ref<cKivoContainer> rows) const {
    const double width = rows->Width();
    const auto view = content.AddChildComponent(ui::New<cQuorvansTouchView>(width, Scale(VIEW_HEIGHT), std::move(rows)));
    view->x = Scale(x), view->y = Scale(VIEW_TOP);
}

Ref<cKivoContainer> cmpHeroTabs::Statistics() const {
    constexpr double WIDTH = 280, LINE = 26, TITLE = 32, GAP = 10, VALUE = 60;
    const cHeroStatistics& statistics = player().GetHeroStatistics(mHero->DefId);
    const auto rows = ui::New<cKivoContainer>(Scale(WIDTH), 0);
    double y = 0;
    for (const auto& [id, group] : game().HeroStatGroupDefs()) {
        const std::string key = "hero_stat_group_" + std::to_string(id);
        addText(*rows, {0, Scale(y), Scale(WIDTH), Scale(TITLE)}, Look::LabelStyleBodyKelmScot, Scale(24), {.text = L(key)});
        y += TITLE;
        for (std::size_t i = 0; i < group->Stats.size(); ++i) {
            const std::string& statistic = group->Stats[i];
            if (!cHeroStatistics::StatExists(statistic)) continue;
            std::string value = std::to_string(statistics.GetStat(statistic));
            // i also counts the statistics skipped above, so the key stays tied to the place
            // within the group. Without a text of its own, the bare number is shown.
            if (const std::string words = key + "_" + std::to_string(i); Lexists(words)) value = replaceFirst(L(words), "[Value]", value);
            const double size = sizeFor(24, 22, 18);
            addText(*rows, {0, Scale(y), Scale(WIDTH - VALUE), Scale(LINE)}, bodyStyle(), size,
                    {.hAlign = eKivoHAlign::LEFT, .text = L("hero_statistic_" + toLower(statistic))});
            addText(*rows, {Scale(WIDTH - VALUE), Scale(y), Scale(VALUE), Scale(LINE)}, bodyStyle(), size, {.hAlign = eKivoHAlign::RIGHT, .text = value});
            y += LINE;
        }
        y += GAP;
    }
    // The height is known only now: a group with three lines takes 32 + 3 * 26 + 10 = 120 units.
    rows->Resize(Scale(WIDTH), Scale(y));
    return rows;
}

// Stars 1 to 3 are bronze, 4 to 6 silver, 7 to 9 gold, and from 10 on violet.
static std::uint32_t colourOfStar(int star) {
    constexpr std::uint32_t BRONZE = 0x815318, SILVER = 0xAFADA6, GOLD = 0xFECE10, VIOLET = 0xA100B9;
    return star <= 3 ? BRONZE : star <= 6 ? SILVER : star <= 9 ? GOLD : VIOLET;
}

Ref<cKivoContainer> cmpHeroTabs::Triumphs() const {
    constexpr double WIDTH = 250, STEP = 54;
    constexpr std::uint32_t IN_PROGRESS = 0x1F93E6;
    const auto& stars = game().GetHeroStarsForHero(mHero->DefId);
    const auto rows = ui::New<cKivoContainer>(Scale(WIDTH), Scale(STEP * double(stars.size())));
    cQuorvansKivoFactory factory(*rows);
    double y = 0;
    for (const auto& [id, star] : stars) {
        const bool isEarned = player().IsHeroAchievementUnlocked(mHero->DefId, id);
        // An earned star counts as full whatever the statistic says. Otherwise 7 out of 20 gives
        // .35, shown as 35%, and the clamp turns a statistic beyond the goal into exactly 1, on
        // which the test for the star picture relies. At 0 the plate keeps its own colour and
        // stays without star or percentage.
        const double progress = isEarned ? 1 : std::clamp(player().GetHeroStatistics(mHero->DefId).GetStatProgress(star->StatName) / double(star->Value), 0., 1.);
        const auto row = factory.CreateContainer(0, Scale(y), Scale(WIDTH), Scale(STEP));
        const auto plate = factory.CreateImage(0, 0, "triumph_component", {}, {.filters = {{Look::DropShadow}}});
        if (progress > 0) plate->colour = Look::Tint(progress < 1 ? IN_PROGRESS : colourOfStar(id));
        if (progress == 1) factory.CreateImage(Scale(11), Scale(10.5), "achievement_star", {.bitmapDataScale = .5});
        else if (progress > 0)
            addText(*row, {Scale(5), Scale(5), Scale(41), Scale(39)}, Look::LabelStyleHeaderKelmScot, Scale(20),
                    {.text = std::to_string(int(progress * 100 + .5)) + "%"});
        addText(*row, {Scale(51), Scale(3), Scale(192), Scale(44)}, Look::LabelStyleHeaderKomika, sizeFor(16, 18, 16),
                {.hAlign = eKivoHAlign::LEFT, .lineSpacing = cGlobals::Language == "jpn" ? 0 : Scale(-6), .text = star->GetDescriptionLocalized(mHero->DefId),
                 .wraps = true});
        y += STEP;
    }
    return rows;
}
