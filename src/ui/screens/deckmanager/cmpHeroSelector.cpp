/*
 * Offers the heroes a player owns in a paged grid, narrowed by faction and by a search text.
 * CreateHeroes makes the rows once; after that, a change in the drop-down or the search box only
 * runs Filter, which has the grid ask HeroSelectFilter about the rows again. A click on a hero
 * hands his id to mHeroChosenCB.
 */
#include "cmpHeroSelector.h"
#include "cCampaignDef.h"
#include "cDefDataMgr.h"
#include "frame/shortcuts.h"
#include "searchField.h"

using Look = cQuorvansUiConstants;

static constexpr double HEIGHT = 252;

cmpHeroSelector::cmpHeroSelector(std::shared_ptr<const cDeckDef> deck, std::function<void(int heroId)> heroChosenCB)
    : cKivoContainer(Scale(cConstants::GAME_WIDTH), Scale(HEIGHT)), mHeroChosenCB(std::move(heroChosenCB)) {
    mUiFactory.CreateContainer(0, 0, Width(), Height());
    mUiFactory.CreateImage(0, 0, "footer_deck_edit");
    // The grid comes before the fields that narrow it, so its filter must be able to work without
    // them.
    CreateHeroes(std::move(deck));
    CreateQuorvanDropDown();
    CreateSearchBox();
}

void cmpHeroSelector::CleanUp() {
    mHeroChosenCB = nullptr;
    cKivoContainer::CleanUp();
}

// ---- the heroes

// Factions follow the campaigns that lead to their first heroes; what no campaign leads to comes last.
static std::map<eQuorvans, int> ranksOfQuorvans() {
    // A faction's rank is the place of the campaign that unlocks its hero of tier 1: 2 if that is
    // the third campaign. Without such a campaign it stays at the largest int and sorts behind the
    // rest.
    std::map<eQuorvans, int> ranks;
    for (const auto& [id, hero] : game().HeroDefs()) {
        if (hero->HeroTier != 1) continue;
        int rank = std::numeric_limits<int>::max(), place = 0;
        for (const auto& campaign : game().CampaignDefs()) {
            if (campaign.UnlocksHeroDefId == id) rank = place;
            ++place;
        }
        ranks[hero->Quorvan] = rank;
    }
    return ranks;
}

void cmpHeroSelector::CreateHeroes(std::shared_ptr<const cDeckDef> deck) {
    constexpr int COLUMNS = 6;
    constexpr double GAP = 10, CARD_HEIGHT = 193, LEFT = 73, TOP = 8;
    auto rows = std::make_shared<std::vector<cKivoRow>>();
    // Locked heroes get a row as well. The filter hides them, so one unlocked later can appear
    // through Filter, without new rows.
    for (const auto& [id, hero] : game().HeroDefs())
        if (id < cConstants::NUM_UNLOCKABLE_HEROES) rows->push_back(std::make_shared<rOwnedHeroData>(id, deck));

    // Sorts by tier, then by the faction's rank, then by id, which leaves no ties between
    // different heroes. The ranks are moved into the function, as the grid uses it after this
    // method has ended.
    const auto order = [ranks = ranksOfQuorvans()](const rKivoBase& a, const rKivoBase& b) {
        const auto place = [&ranks](const rKivoBase& row) {
            const int id = static_cast<const rOwnedHeroData&>(row).HeroDefId;
            const cHeroDef& hero = game().GetHeroDef(id);
            const auto rank = ranks.find(hero.Quorvan);
            return std::tuple(hero.HeroTier, rank == ranks.end() ? 0 : rank->second, id);
        };
        // The grid wants a negative number, 0 or a positive one, so the tuples are compared both
        // ways.
        return place(a) < place(b) ? -1 : place(b) < place(a);
    };
    mAvailableHeroesGrid = mUiFactory.CreateSwapGrid(Scale(LEFT), Scale(TOP), RendererClass<rdrOwnedHero>(), rows, 1, COLUMNS, {
        .filterFunction = [this](const rKivoBase& row) { return HeroSelectFilter(static_cast<const rOwnedHeroData&>(row)); }, .hGap = Scale(GAP),
        .mouseClickRendererCB = [this](cComponentData& cell) {
            // A copy, since the call may clean this selector up and so empty the member while it
            // runs.
            const auto chosen = mHeroChosenCB;
            if (const auto hero = cell.As<rOwnedHeroData>()) chosen(hero->HeroDefId);
        },
        .mouseClickSound = cKivoSounds::MOUSE_DEFAULT_CLICK, .nextPageButtonImageName = "arrow_large_blue_right",
        .previousPageButtonImageName = "arrow_large_blue_left", .sortFunction = order});
    for (const auto& button : {mAvailableHeroesGrid->PreviousPageButton(), mAvailableHeroesGrid->NextPageButton()})
        button->SetVerticalCenter(Scale((CARD_HEIGHT - rdrOwnedHero::RDR_HEIGHT) / 2));         // of the cards, which are higher than their cells
}

bool cmpHeroSelector::HeroSelectFilter(const rOwnedHeroData& row) const {
    const cHeroDef& hero = game().GetHeroDef(row.HeroDefId);
    // Locked or disabled heroes stay hidden whatever the player picks; the faction and the text
    // can only narrow further.
    if (!player().IsHeroUnlocked(hero.DefId) || !hero.Enabled) return false;
    if (mHeroQuorvanFilter != NO_QUORVAN && hero.Quorvan != mHeroQuorvanFilter) return false;
    // The search box is made last and is still null if the grid filters before that; this counts
    // as no text.
    const std::string text = mHeroTextSearchBox ? toLower(mHeroTextSearchBox->Text()) : "";
    // The text may stand anywhere in the name, in either case, or begin with the hero's number.
    return text.empty() || toLower(hero.HeroName()).find(text) != std::string::npos || numberAtStart(text) == hero.DefId;
}

// ---- what narrows them

void cmpHeroSelector::CreateQuorvanDropDown() {
    // Row 0 stands for all factions, so each faction's row is one higher than its enum value: row
    // 3 selects eQuorvans(2). This needs QUORVAN_TEXTS in the order of the enum.
    auto rows = std::make_shared<std::vector<cKivoRow>>();
    rows->push_back(std::make_shared<rDropDownItemData>("ALL", L("deck_manager_all_filter"), true));
    for (const std::string_view quorvan : QUORVAN_TEXTS)
        rows->push_back(std::make_shared<rDropDownItemData>(toLower(quorvan), L("quorvan_name_" + toLower(quorvan))));
    const std::string title = L("deck_manager_filter_quorvan_button");
    const auto changed = [this, title](cComponentData& item) {
        mHeroQuorvanFilter = item.GridIndex == 0 ? NO_QUORVAN : eQuorvans(item.GridIndex - 1);
        // The closed menu shows the chosen faction, or its title again when nothing is narrowed.
        mHeroQuorvanDropDown->SetLabelText(item.GridIndex == 0 ? title : item.As<rDropDownItemData>()->DisplayName);
        Filter();
    };
    mHeroQuorvanDropDown = mUiFactory.AddComponent(Scale(354), Scale(204), ui::New<cDropDownMenu>(title, rows, cDropDownOptions{.changeCB = changed, .fontSize = Scale(24)}),
                                                   {.name = "hero_factions"});
}

void cmpHeroSelector::CreateSearchBox() {
    // Each change of the text filters the grid again. Letters, digits, spaces and apostrophes can
    // be typed, enough for names and numbers.
    mHeroTextSearchBox = addSearchField(mUiFactory, {Scale(510), Scale(204)}, "A-Za-z0-9 '", Bind([this](const std::string&) { Filter(); }));
    mHeroTextSearchBox->name = "hero_search";
}
