/*
 * Runs the card collection screen, which opens either as a browser of one set or as a market,
 * fixed at construction. In the browser, the cards of the selected set become rows, and a paged
 * grid filters, sorts and draws them. A click on a tile stores both the tile and its row as the
 * selection, which decides whether the foil and scrap buttons can be used. Their popups call back
 * into the scene, which then refreshes the selected row, tile and buttons. The global header is
 * switched to the matching mode at the start and must be released in CleanUp.
 */
#include "sceneCollection.h"
#include "cBundleDef.h"
#include "cCardStoreDef.h"
#include "cDefDataMgr.h"
#include "cDeploymentConfig.h"
#include "cExpansionDef.h"
#include "cPlayerDataMgr.h"
#include "cKivoTextInput.h"
#include "cTimeMgr.h"
#include "cardface/cCardCache.h"
#include "cmpCollectionHelpPopup.h"
#include "cmpFoilCardPopup.h"
#include "cmpScrapCardPopup.h"
#include "frame/cmpHeader.h"
#include "frame/shortcuts.h"
#include "smartfox/cConnectionMgr.h"

using Look = cQuorvansUiConstants;

static constexpr double HEADER_HEIGHT = 68;

// The data pointer is copied into the base rather than moved, because mIsShopMode and the
// constructor's signature share it: it is read again right after the base is built.
sceneCollection::sceneCollection(std::shared_ptr<scenedataCollection> data) : sceneBase(data, "brick_bg"), mIsShopMode(data->IsShopMode) {
    const double width = mMainContainer->Width(), top = Scale(HEADER_HEIGHT);
    mCardArea = mUiFactory.AddComponent(0, top, ui::New<cKivoContainer>(width, mMainContainer->Height() - top));
    mFooter = mUiFactory.AddComponent(0, 0, ui::New<cKivoContainer>(width, mMainContainer->Height()));       // its menus open over the cards
    cGlobals::Header->SetCollectionButtonEnabled(false);
    cGlobals::Header->ShowCollection(mSelectedExpansion);
    if (mIsShopMode) OpenMarket();
    else OpenBrowser();
}

// A second call does nothing. The header is global and may already be gone here, so it is tested,
// and its callback is emptied because that callback works on this scene.
void sceneCollection::CleanUp() {
    if (CleanedUp()) return;
    mCurrentlySelectedCard = nullptr;
    sceneBase::CleanUp();
    if (cmpHeader* header = cGlobals::Header) {
        header->HideUnownedCardsChangedCB = nullptr;
        header->SetCollectionButtonEnabled(true);
        if (mIsShopMode) header->SetCollectionStoreMode(false);
        else header->SetCollectionMode(false);
    }
    cGlobals::CardCache->ClearCache();                  // a set's worth of cards
}

// Replaces the grid with a new one over the given rows. The filter, the sorting and the clicks all
// lead back to this scene, so rows must be one of the two kinds that cardOf knows.
void sceneCollection::CreateGrid(const cRendererClass& tiles, cKivoRows rows, int rowCount, double aboveCentre, double hGap, double vGap) {
    constexpr int COLUMNS = 6;
    constexpr double BESIDE = 15;
    discard(mCardGrid);                                 // its faces are needed
    // Finds the card definition behind a row of either kind. A row that is not rCollectionCardData
    // is taken for rCollectionStoreCardData without a check, so a third kind of row would need its
    // own case here.
    const auto cardOf = [](const rKivoBase& row) -> const cCardDef& {
        const auto* own = dynamic_cast<const rCollectionCardData*>(&row);
        return game().GetCardDef(own ? own->CardDefId : static_cast<const rCollectionStoreCardData&>(row).DefId);
    };
    mCardGrid = mCardArea->AddChildComponent(ui::New<cKivoSwapGrid>(tiles, std::move(rows), rowCount, COLUMNS, cKivoSwapGridOptions{
        .filterFunction = [this, cardOf](const rKivoBase& row) { return DoesCardMatchFilters(cardOf(row)); },
        .hGap = Scale(hGap),
        .mouseClickRendererCB = [this](cComponentData& cell) { CardSelectedCB(cell); },
        .nextPageButtonImageName = "arrow_large_blue_right",
        .pageClickCB = [this] { ClearSelection(); },                // the tiles show other cards now
        .previousPageButtonImageName = "arrow_large_blue_left",
        .sortFunction = [cardOf](const rKivoBase& a, const rKivoBase& b) {
            const cCardDef &first = cardOf(a), &second = cardOf(b);
            // Orders by display number, with the id to break ties. Numbers 12 and 15 give -3; two
            // cards numbered 12 with ids 40 and 38 give 2.
            return first.DisplayNumber != second.DisplayNumber ? first.DisplayNumber - second.DisplayNumber : first.DefId - second.DefId;
        },
        .vGap = Scale(vGap)}));
    mCardGrid->SetAlignmentProperties({.hAlign = eKivoHAlign::CENTER, .vAlign = eKivoVAlign::CENTER, .vCenter = -Scale(aboveCentre)});
    const auto place = [](cKivoComponent& button, const char* name) {
        button.name = name;
        // A negative margin puts the button beyond the grid's edge: a width of 40 and a gap of 15
        // at scale 1 give -55.
        const double outside = -button.Width() - Scale(BESIDE);
        button.SetLeft(outside), button.SetRight(outside);
    };
    place(*mCardGrid->PreviousPageButton(), "previous_page");
    place(*mCardGrid->NextPageButton(), "next_page");
    int index = 0;
    // The names count places in the grid, not cards, so a tile keeps its name when it shows
    // another card. A full page of 3 rows by 6 columns runs from card_0 to card_17.
    for (const auto& tile : mCardGrid->VisibleRenderers()) tile->name = "card_" + std::to_string(index++);
}

// ---- to be looked through

void sceneCollection::OpenBrowser() {
    // The buttons are made before the grid, because the grid's callbacks reach ClearSelection and
    // UpdateDetailsDisplay, which use mFoilButton without a test.
    cmpHeader& header = *cGlobals::Header;
    header.SetCollectionMode(true);
    mHideUnownedCards = header.IsHidingUnownedCards();
    header.HideUnownedCardsChangedCB = Bind([this](bool hide) {
        mHideUnownedCards = hide;
        UpdateFilters();
    });
    CreateFilterButtons();
    CreateButtons();
    CreateCardsDisplay();
}

// Some cards come only out of certain bundles. Until the first of those was sold, nobody knows of them.
static std::map<int, const cBundleDef*> cardsOfBundles(std::span<const std::string_view> identifiers) {
    std::map<int, const cBundleDef*> cards;
    for (const std::string_view identifier : identifiers) {
        const cBundleDef& bundle = game().GetSpecialBundleDef(identifier);
        for (const int card : bundle.CardDefIds) cards[card] = &bundle;
    }
    return cards;
}

// Expects the set's name in lower case, as it is compared with the lowered name of each card's
// expansion. Disabled cards and tokens are left out, and for sets other than the two with bundles
// the map stays empty, so no card counts as secret.
static std::vector<int> cardsOfSet(const std::string& set) {
    std::map<int, const cBundleDef*> bundles;
    if (set == "arsenal") bundles = cardsOfBundles(cConstants::ALL_ARSENAL_BUNDLE_IDENTIFIERS);
    if (set == "holiday") bundles = cardsOfBundles(cConstants::ALL_HOLIDAY_BUNDLE_IDENTIFIERS);
    const auto isSecret = [&](int id) {
        const auto bundle = bundles.find(id);
        return bundle != bundles.end() && !bundle->second->HasBeenForSale();
    };
    // One disabled offer is enough to leave a guild card out, while a guild card without an offer
    // stays in.
    const auto isOffGuildShop = [&](int id) {
        return set == "guild" && std::ranges::any_of(game().GuildCardStoreDefs(),
                                                     [id](const cCardStoreDef& offer) { return offer.CardDefId == id && !offer.Enabled; });
    };
    std::vector<int> cards;
    for (const auto& [id, card] : game().CardDefs())
        if (card->Enabled && !card->Token && toLower(card->Expansion) == set && !isSecret(id) && !isOffGuildShop(id)) cards.push_back(id);
    return cards;
}

// Decides whether a set can be picked in the present mode; a set without any card to show is
// refused in both.
bool sceneCollection::IsSetListed(const cExpansionDef& set) const {
    if (!(set.ShowInCollection || set.HasBeenSoldInBundles()) || set.State() == cExpansionDef::STATE_COMING_SOON) return false;
    const std::int64_t now = cGlobals::TimeMgr->CurrentTime();
    // The launch date must be reached even if a presale has begun. With a presale at 100 and a
    // launch at 200, the set is off the market at 150 and on it at 200. A presale date of 0 counts
    // as none.
    const bool isOnMarket = (set.ShowInDynamicMarket || (set.PresaleDateUtc > 0 && set.PresaleDateUtc < now)) && set.LaunchDateUtc <= now;
    return (!mIsShopMode || isOnMarket) && !cardsOfSet(toLower(set.ExpansionName)).empty();
}

void sceneCollection::CreateCardsDisplay() {
    constexpr int ROWS = 3;
    constexpr double ABOVE_CENTRE = 26, H_GAP = 8, V_GAP = 5;
    auto rows = std::make_shared<std::vector<cKivoRow>>();
    // Foil, limited and owned are read from the player once per row, so later changes have to be
    // written into the row, as RedrawSelected does for the foil.
    for (const int id : cardsOfSet(toLower(game().GetExpansionDef(mSelectedExpansion).ExpansionName)))
        rows->push_back(std::make_shared<rCollectionCardData>(id, player().IsFoilCard(id), player().IsLimitedEditionCard(id), player().NumberOfCardOwned(id) > 0));
    CreateGrid(RendererClass<rdrCollectionCardLarge>(), std::move(rows), ROWS, ABOVE_CENTRE, H_GAP, V_GAP);
}

void sceneCollection::CreateButtons() {
    constexpr double FONT_SIZE = 20, NOTE_SCALE = .6, NOTE_GAP = -16, RIGHT = 55, BOTTOM = 5, GAP = 6;
    // Both buttons start disabled, because their popups read mSelectedRow, which is null until a
    // card is first clicked.
    const auto button = [this](const char* text, const char* name, auto clicked) {
        return mUiFactory.CreateQuorvansButton(0, 0, Look::BUTTON_SIZE_44_110_GREEN, [this, clicked](cComponentData&) { (this->*clicked)(); },
            L(text), {.fontSizeOverride = Scale(FONT_SIZE)},
            {.enabled = false, .hAlign = eKivoHAlign::CENTER, .mouseClickSound = cKivoSounds::MOUSE_DEFAULT_CLICK,
             .mouseOverSound = cKivoSounds::MOUSE_DEFAULT_MOUSEOVER, .name = name, .vAlign = eKivoVAlign::BOTTOM});
    };
    mFoilButton = button("collections_info_foil", "foil", &sceneCollection::ShowPopupOfSelected<cmpFoilCardPopup>);
    cKivoGroup::cElements row{mFoilButton};
    // Without scrapping, the button and its note both stay null. The other methods test
    // mScrapButton on behalf of both.
    if (cGlobals::DeploymentConfig->ScrappingEnabled) {
        mScrapButton = button("collections_scrap_button", "scrap", &sceneCollection::ShowPopupOfSelected<cmpScrapCardPopup>);
        mNotEnoughNote = mUiFactory.CreateImage(0, 0, "note_paper", {.bitmapDataScale = NOTE_SCALE}, {.hAlign = eKivoHAlign::CENTER, .name = "not_enough", .visible = false});
        mNotEnoughNote->AddChildComponent(mUiFactory.CreateLabelWithStyle(0, 0, Look::LabelStyleBodyKomika, Scale(20),
            {.maxTextWidth = int(mNotEnoughNote->Width() - Scale(10)), .text = L("collections_scrap_need_more_cards_text"),
             .textAlign = ui::TextStyle::Centre, .verticalSpacing = Scale(-8)},
            {.hAlign = eKivoHAlign::CENTER, .vAlign = eKivoVAlign::CENTER, .vCenter = Scale(-4)}));        // its foot is behind the button
        row.push_back(ui::New<cKivoVGroup>(cKivoGroup::cElements{mNotEnoughNote, mScrapButton}, Scale(NOTE_GAP)));
    }
    mFooter->AddChildComponent(ui::New<cKivoHGroup>(std::move(row), Scale(GAP)))
        ->SetAlignmentProperties({.bottom = Scale(BOTTOM), .hAlign = eKivoHAlign::RIGHT, .right = Scale(RIGHT), .vAlign = eKivoVAlign::BOTTOM});

    auto help = mFooter->AddChildComponent(mUiFactory.CreateQuorvansButton(0, 0, Look::BUTTON_SIZE_44_44, [](cComponentData&) {
        popups().ShowGenericKivoComponentPopup(ui::New<cmpCollectionHelpPopup>());
    }, "", {}, {.bottom = Scale(BOTTOM), .hAlign = eKivoHAlign::RIGHT, .mouseClickSound = cKivoSounds::MOUSE_DEFAULT_CLICK,
                .mouseOverSound = cKivoSounds::MOUSE_DEFAULT_MOUSEOVER, .name = "help", .right = Scale(10), .vAlign = eKivoVAlign::BOTTOM}));
    help->AddChildComponent(mUiFactory.CreateImage(0, 0, "battle_help", {.bitmapDataScale = .75}, CENTRED))->pointer = false;
}

void sceneCollection::CardSelectedCB(cComponentData& cell) {
    cKivoSounds::Play(cKivoSounds::MOUSE_DEFAULT_CLICK);
    // The old selection has to go first, while mSelectedRow still points at its row; otherwise
    // that row would stay marked.
    ClearSelection();
    mCurrentlySelectedCard = dynamic_cast<rdrCollectionCardLarge*>(cell.RendererInstance);
    mSelectedRow = mCurrentlySelectedCard->Row();
    mSelectedRow->Selected = true;
    mCurrentlySelectedCard->Update();
    UpdateDetailsDisplay();
}

// The market has no foil or scrap button, hence the early return. The tile pointer is emptied as
// it is read, so a repeated call just disables the buttons again. mSelectedRow keeps its last
// value.
void sceneCollection::ClearSelection() {
    if (mIsShopMode) return;
    if (const auto tile = std::exchange(mCurrentlySelectedCard, nullptr)) {
        mSelectedRow->Selected = false;                 // the tile may show another one by now
        tile->Update();
    }
    mFoilButton->SetEnabled(false);
    if (!mScrapButton) return;
    mScrapButton->SetEnabled(false);
    mNotEnoughNote->visible = false;
}

void sceneCollection::UpdateDetailsDisplay() {
    const int card = mSelectedRow->CardDefId, owned = player().NumberOfCardOwned(card);
    // A foil can be made from a card that is owned and not yet a foil.
    mFoilButton->SetEnabled(owned > 0 && !player().IsFoilCard(card));
    if (!mScrapButton) return;
    // Scrapping needs more than one copy and at least one unused. With 3 owned and 1 unused the
    // button works; with 3 owned and 0 unused the note appears instead; with 0 owned neither does.
    const bool hasSpares = owned > 1 && player().NumberOfCardOwnedUnusedMin(card) > 0;
    mScrapButton->SetEnabled(hasSpares);
    mNotEnoughNote->visible = !hasSpares && owned > 0;
}

// Called back from the popups, by which time the selection may have been cleared. The foil mark is
// refreshed in the row before the redraw, since the row holds the older state.
void sceneCollection::RedrawSelected() {
    if (!mCurrentlySelectedCard) return;
    mSelectedRow->IsFoil = player().IsFoilCard(mSelectedRow->CardDefId);
    mCurrentlySelectedCard->Redraw();
    UpdateDetailsDisplay();
}

// The body is in this .cpp file, so new popup kinds have to be used from here. Such a popup must
// take a card definition and a callback.
template <class Popup> void sceneCollection::ShowPopupOfSelected() {
    popups().ShowGenericKivoComponentPopup(
        ui::New<Popup>(game().GetCardDef(mSelectedRow->CardDefId), Bind([this] { RedrawSelected(); })));
}
