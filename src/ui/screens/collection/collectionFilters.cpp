// The collection's menus and its search field: which of a set's cards are shown.
#include "cDefDataMgr.h"
#include "cExpansionDef.h"
#include "cPlayerDataMgr.h"
#include "frame/cmpHeader.h"
#include "frame/shortcuts.h"
#include "json.h"
#include "sceneCollection.h"
#include "screens/deckmanager/searchField.h"

using Look = cQuorvansUiConstants;

// These are the values behind the menu rows, not shown texts. "ALL" never gets into a filter: it
// is turned into an empty string, which lets every card through.
static constexpr const char *ALL_FILTER = "ALL", *LIGHT_ALLIANCE_FILTER = "LightAlliance", *DARK_ALLIANCE_FILTER = "DarkAlliance";

ui::Ref<cDropDownMenu> sceneCollection::CreateMenu(const char* menuName, const std::string& label, cKivoRows options, cKivoCB changeCB) {
    constexpr double FONT_SIZE = 20;
    // The set menu is known by being created first. The others are reached by their index in
    // mMenus (1 type, 2 faction, 3 rarity), so the order of the CreateMenu calls must not change
    // without those numbers.
    const bool isSetMenu = mMenus.empty();              // a set is always chosen
    auto menu = ui::New<cDropDownMenu>(label, std::move(options), cDropDownOptions{
        .buttonImage = isSetMenu ? Look::BUTTON_SIZE_44_110_GREEN : Look::BUTTON_SIZE_44_110,
        .changeCB = std::move(changeCB), .direction = cDropDownMenu::DIRECTION_UP, .fontSize = Scale(FONT_SIZE),
        .selectedButtonImage = Look::BUTTON_SIZE_44_110_GREEN});
    menu->name = menuName;
    int index = 0;
    for (const auto& option : menu->Options()) option->name = "option_" + std::to_string(index++);
    return mMenus.emplace_back(std::move(menu));
}

// "All" comes first, and can be chosen again.
static cKivoRows optionsOf(const std::string& textPrefix, std::span<const std::string_view> names,
                           std::initializer_list<std::pair<const char*, const char*>> first = {}) {
    auto rows = std::make_shared<std::vector<cKivoRow>>();
    rows->push_back(std::make_shared<rDropDownItemData>(ALL_FILTER, L("deck_manager_all_filter"), true));
    for (const auto& [name, text] : first) rows->push_back(std::make_shared<rDropDownItemData>(name, L(text), true));
    // The row keeps the name as it is, because the filter is compared with textOf later; only the
    // text key is in lower case.
    for (const std::string_view name : names) rows->push_back(std::make_shared<rDropDownItemData>(std::string(name), L(textPrefix + toLower(name))));
    return rows;
}

void sceneCollection::CreateFilterButtons() {
    constexpr double LEFT = 44, BOTTOM = 5, GAP = 6;
    auto sets = std::make_shared<std::vector<cKivoRow>>();
    std::string firstLabel;
    // Each row carries the set's name in lower case, the form in which SetFilterChangedCB looks it
    // up. firstLabel stays empty if the selected set is not listed.
    for (const auto& [id, set] : game().ExpansionDefs()) {
        if (!IsSetListed(*set)) continue;
        const std::string setName = toLower(set->ExpansionName), label = L("deck_manager_set_filter_" + setName);
        if (id == mSelectedExpansion) firstLabel = label;
        sets->push_back(std::make_shared<rDropDownItemData>(setName, label));
    }
    CreateMenu("set", firstLabel, std::move(sets), [this](cComponentData& chosen) {
        const auto option = chosen.As<rDropDownItemData>();
        SetFilterChangedCB(option->Data, option->DisplayName);
    });

    // A menu without a choice says what it is for.
    const auto changed = [this](std::size_t menu, const char* neutralText, auto choose) {
        return [=, this](cComponentData& chosen) {
            const auto option = chosen.As<rDropDownItemData>();
            const bool isAll = option->Data == ALL_FILTER;
            // choose stands first because it also stores the new filter. The same choice again
            // stops here, but "All" goes on, so that the menu gets its neutral text back.
            if (!choose(isAll ? "" : option->Data) && !isAll) return;
            mMenus[menu]->SetLabelText(isAll ? L(neutralText) : option->DisplayName);
            UpdateFilters();
        };
    };
    // Stores the name and tells whether it is new: "" replaced by "x" gives true, "x" by "x"
    // false. The filter is held by reference, so it must be a member of the scene and not a local.
    const auto into = [](std::string& filter) { return [&filter](const std::string& name) { return std::exchange(filter, name) != name; }; };
    constexpr const char *TYPE = "collections_type_filter_button", *FACTION = "collections_quorvan_filter_button", *RARITY = "collections_rarity_filter_button";
    CreateMenu("type", L(TYPE), optionsOf("cardtype_", CARD_TYPE_TEXTS), changed(1, TYPE, into(mCardTypeFilter)));
    CreateMenu("faction", L(FACTION), optionsOf("quorvan_name_", QUORVAN_TEXTS,
        {{LIGHT_ALLIANCE_FILTER, "alliance_name_light"}, {DARK_ALLIANCE_FILTER, "alliance_name_dark"}}),
        changed(2, FACTION, [this](const std::string& chosen) {                 // faction and alliance replace each other
            // An alliance clears the faction and the other way round; "All" arrives as "" and
            // clears both. mQuorvanFilter never holds an alliance's name, so choosing an alliance
            // counts as a change each time, even the same one twice.
            const bool isAlliance = chosen == LIGHT_ALLIANCE_FILTER || chosen == DARK_ALLIANCE_FILTER;
            mQuorvanAllianceFilter = isAlliance ? chosen : "";
            return std::exchange(mQuorvanFilter, isAlliance ? "" : chosen) != chosen;
        }));
    CreateMenu("rarity", L(RARITY), optionsOf("rarity_", RARITY_TEXTS), changed(3, RARITY, into(mRarityFilter)));

    double x = Scale(LEFT);
    const double bottom = mFooter->Height() - Scale(BOTTOM);
    // The menus stand side by side with their lower edges in line. After the loop x is one gap
    // behind the last menu, which is where the search field begins.
    for (const auto& menu : mMenus) {
        mFooter->AddChildComponent(menu);
        menu->x = x, menu->y = bottom - menu->Height();
        x += menu->Width() + Scale(GAP);
    }
    cQuorvansKivoFactory factory(*mFooter);
    factory.CreateContainer(0, 0);
    mSearchField = addSearchField(factory, {x, mMenus[0]->y}, std::nullopt, Bind([this](const std::string& text) {
        // The text is put in lower case here and the card's texts in DoesSearchFind, so capitals
        // make no difference.
        mSearched = toLower(text);
        mSearchPattern = cSearchPattern(mSearched);
        UpdateFilters();
    }));
    mSearchField->name = "search";
}

void sceneCollection::SetFilterChangedCB(const std::string& set, const std::string& label) {
    const auto& sets = game().ExpansionDefs();
    // The set must be the lower-case name of an existing expansion, since the entry found is used
    // without a test. The menu's rows are made from the same map.
    const int id = std::ranges::find_if(sets, [&](const auto& entry) { return toLower(entry.second->ExpansionName) == set; })->first;
    cGlobals::Header->ShowCollection(id);
    // The header is told even if the set stays the same; the cards are only built anew for another
    // one. mSelectedExpansion must be set before that, as GetGemShopCards reads it.
    if (set == std::exchange(mSetFilter, set)) return;
    mMenus[0]->SetLabelText(label);
    ClearSelection();
    mSelectedExpansion = id;
    if (mIsShopMode) GetGemShopCards();
    else CreateCardsDisplay();
}

void sceneCollection::UpdateFilters() {
    if (!mCardGrid) return;                             // the market's prices are on their way
    ClearSelection();
    mCardGrid->ApplyFilterAndSortFunctions(true);
}

// Every filter has to agree, and an empty one agrees with any card. Tokens and disabled cards are
// out before that, and so are cards without a copy when unowned ones are hidden. The search comes
// last, so its patterns run only on cards that passed the rest.
bool sceneCollection::DoesCardMatchFilters(const cCardDef& card) const {
    if (card.Token || !card.Enabled || (mHideUnownedCards && player().NumberOfCardOwned(card.DefId) < 1)) return false;
    const auto allows = [](const std::string& filter, std::string_view value) { return filter.empty() || filter == value; };
    const cQuorvans alliance = mQuorvanAllianceFilter.empty() ? ALL_QUORVANS : mQuorvanAllianceFilter == LIGHT_ALLIANCE_FILTER ? GOOD_ALLIANCE : EVIL_ALLIANCE;
    return allows(mRarityFilter, textOf(card.Rarity)) && contains(alliance, card.Quorvan) && allows(mQuorvanFilter, textOf(card.Quorvan)) &&
           allows(mCardTypeFilter, textOf(card.CardType)) && (mSearched.empty() || DoesSearchFind(card));
}

// A kind is found only as a whole word, and a number is also a card's id.
bool sceneCollection::DoesSearchFind(const cCardDef& card) const {
    // One hit is enough. Searching "12" finds the card with id 12 and also those with 12 in name
    // or description. If the text is no valid expression, the kind and the id can still match.
    return card.HasSubtype(mSearched) || parseInt(mSearched) == card.DefId ||
           mSearchPattern.IsIn(toLower(card.CardNameLocalized())) || mSearchPattern.IsIn(toLower(card.DescriptionLocalized()));
}
