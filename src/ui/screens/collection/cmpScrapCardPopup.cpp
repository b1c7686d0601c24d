/*
 * Lets the player choose how many spare copies to scrap, sends that number to the server and shows
 * what came of it. The frame carries up to three layers: a lasting one with title, close button
 * and the waiting text, then the choice, then the results. Each CreateView call adds a layer and
 * makes it the one that mFrameFactory draws into, so the order of the calls decides where things
 * land. The slider drives the label and the button; a click hides the choice until OnScrapCB gets
 * the answer.
 */
#include "cmpScrapCardPopup.h"
#include "cDefDataMgr.h"
#include "cPlayerDataMgr.h"
#include "cardface/cmpStaticCard.h"
#include "frame/cQuorvansSounds.h"
#include "frame/shortcuts.h"
#include "iOnlineScreen.h"
#include "rdrFromScrap.h"
#include "smartfox/cConnectionMgr.h"
#include "smartfox/clients/cZoneCraftingClient.h"

using Look = cQuorvansUiConstants;

static void closePopup() { popups().CloseGenericKivoComponentPopup(); }

// mFrameFactory is built from *mFrame, so mFrame must stay declared before it in the class:
// members are initialised in the order of their declaration, not of this list.
cmpScrapCardPopup::cmpScrapCardPopup(const cCardDef& card, std::function<void()> onScrapCB)
    : mCardDef(card), mOnScrapCB(std::move(onScrapCB)), mFrame(mUiFactory.CreateImage(0, 0, "popup_medium", {}, CENTRED)), mFrameFactory(*mFrame) {
    // This first layer is not hidden later, so the title and the close button remain while waiting
    // and beside the results.
    CreateView();
    mFrameFactory.CreateLabelIn({Scale(120), Scale(2), Scale(340), Scale(68)}, Look::LabelStyleHeaderKelmScot, Scale(36),
                                {.text = L("collections_scrap_popup_title"), .textAlign = ui::TextStyle::Centre});
    mFrameFactory.CreateQuorvansCloseButton(Scale(522), Scale(17), [](cComponentData&) { closePopup(); });
    mProcessingLabel = mFrameFactory.CreateLabelWithStyle(0, 0, Look::LabelStyleGoldKelmScot, Scale(36),
                                                          {.text = L("collection_scrap_popup_processing")}, CENTRED);
    mProcessingLabel->visible = false;
    CreateScrapView();
    // Gives the label its first text and disables the button, as nothing is chosen yet. It has to
    // follow CreateScrapView, which makes both.
    AmountSliderChangedCB(0);
}

int cmpScrapCardPopup::MaxScrappableCards() const {
    // The smallest of three limits, but not below 0. With 4 owned, 4 unused and a cap of 50 it is
    // min(4, 3, 50) = 3. With none owned, 0 - 1 would give -1, which becomes 0.
    return std::max(0, std::min({player().NumberOfCardOwnedUnusedMin(mCardDef.DefId), player().NumberOfCardOwned(mCardDef.DefId) - 1,
                                 game().MaxScrapAmount}));
}

ui::Ref<cKivoContainer> cmpScrapCardPopup::CreateView() { return mFrameFactory.CreateContainer(0, 0, mFrame->Width(), mFrame->Height()); }

// Puts the button at the bottom centre of the newest layer, so "Scrap" and "okay" take the same
// place on different layers.
ui::Ref<cKivoImage> cmpScrapCardPopup::CreateButton(const char* text, const char* buttonName, std::function<void()> clicked) {
    return mFrameFactory.CreateQuorvansButton(0, 0, Look::BUTTON_SIZE_60_150_GREEN, [clicked = std::move(clicked)](cComponentData&) { clicked(); }, L(text),
        {.fontSizeOverride = Scale(28)}, {.bottom = Scale(18), .hAlign = eKivoHAlign::CENTER, .mouseClickSound = cKivoSounds::MOUSE_DEFAULT_CLICK,
         .mouseOverSound = cKivoSounds::MOUSE_DEFAULT_MOUSEOVER, .name = buttonName, .vAlign = eKivoVAlign::BOTTOM});
}

// ---- how many

void cmpScrapCardPopup::CreateScrapView() {
    constexpr double BAR_WIDTH = 365, EDGE = 5;
    const int id = mCardDef.DefId;
    cQuorvansKivoFactory& factory = mFrameFactory;
    mScrapView = CreateView();
    factory.AddComponent(Scale(56), Scale(84), ui::New<cmpStaticCard>(id, eCardScale::CARD_SCALE_SMALL, player().IsFoilCard(id), player().IsLimitedEditionCard(id)));
    factory.CreateLabelIn({Scale(188), Scale(84), Scale(340), Scale(40)}, Look::LabelStyleGoldKelmScot, Scale(30), {.text = mCardDef.CardNameLocalized()});
    factory.CreateLabelWithStyle(Scale(188), Scale(126), Look::LabelStyleBodyKomika, Scale(20),
                                 {.maxTextWidth = int(Scale(340)), .text = L("collections_scrap_popup_message"), .verticalSpacing = Scale(-4)});
    mAmountLabel = factory.CreateLabelWithStyle(0, Scale(246), Look::LabelStyleGoldKelmScot, Scale(30), {}, {.hAlign = eKivoHAlign::CENTER, .name = "amount"});
    mAmountSlider = factory.AddComponent(0, Scale(290), ui::New<cQuorvansHSlider>(Scale(BAR_WIDTH), MaxScrappableCards(), cHSliderOptions{
        .edgeInset = EDGE, .frameImageName = "scrap_frame", .valueChangedCB = [this](int value, bool) { AmountSliderChangedCB(value); }}),
        {.filters = {{Look::DropShadow}}, .hAlign = eKivoHAlign::CENTER});
    mScrapButton = CreateButton("collections_scrap_button", "scrap_cards", [this] { ScrapClickedCB(); });
}

void cmpScrapCardPopup::AmountSliderChangedCB(int value) {
    // With 2 chosen out of 3 this reads "2/3". The slider got its upper end from the same method,
    // so the two agree when the popup opens.
    mAmountLabel->SetText(std::to_string(value) + "/" + std::to_string(MaxScrappableCards()));
    mScrapButton->SetEnabled(value > 0);
}

void cmpScrapCardPopup::ScrapClickedCB() {
    cZoneCraftingClient& client = server().ZoneCraftingClient;
    client.SendScrapCard(mCardDef.DefId, mAmountSlider->Value()).Then(Bind([this](const cScrapResult& result) { OnScrapCB(result); }));
    // Hiding the whole layer also takes the button away, so the same choice cannot be sent twice
    // while the answer is on its way.
    mScrapView->visible = false;
    mProcessingLabel->visible = true;
}

// ---- what he gets

void cmpScrapCardPopup::OnScrapCB(const cScrapResult& result) {
    mProcessingLabel->visible = false;
    cKivoSounds::Play(cQuorvansSounds::CRAFTING_CARD_SCRAPPED);
    // The results are in place before the owner's callback runs, and that callback may be empty.
    CreateResultsUI(result);
    if (mOnScrapCB) mOnScrapCB();
}

void cmpScrapCardPopup::CreateResultsUI(const cScrapResult& result) {
    CreateView();
    // Sizes and heights are passed unscaled and scaled in here. The label goes into the newest
    // layer; in the case without results the group then arranges both lines, so their y is 0.
    const auto line = [this](double y, const cKivoLabelStyleDef& style, double size, const char* text) {
        return mFrameFactory.CreateLabelWithStyle(0, Scale(y), style, Scale(size), {.text = L(text)}, IN_COLUMN);
    };
    if (result.NoResults) {
        mFrameFactory.CreateVGroup(0, 0, {line(0, Look::LabelStyleGoldKelmScot, 36, "collection_scrap_no_results_title"),
                                          line(0, Look::LabelStyleGoldKelmScot, 30, "collection_scrap_no_results_message")}, Scale(6), CENTRED);
    } else {
        // One tile for each kind with its amount, stones before essences, all in a single row
        // between the title at 78 and the message at 294.
        cKivoGroup::cElements tiles;
        for (const auto& [id, amount] : result.Stones) tiles.push_back(ui::New<rdrStoneFromScrap>(id, amount));
        for (const auto& [id, amount] : result.Essence) tiles.push_back(ui::New<rdrEssenceFromScrap>(id, amount));
        line(78, Look::LabelStyleGoldKelmScot, 24, "collection_scrap_results_title");
        mFrameFactory.CreateHGroup(0, Scale(98), std::move(tiles), 0, IN_COLUMN);
        line(294, Look::LabelStyleBodyKomika, 24, "collection_scrap_results_message");
    }
    CreateButton("okay", "okay", closePopup);
    onlineScreen().IgnoreSecondTap();                   // it lies where "Scrap" was
}
