#include "cmpStarterPacks.h"
#include "buying.h"
#include "cDefDataMgr.h"
#include "cPlayerDataMgr.h"
#include "cStarterPackDef.h"
#include "cardface/readableCard.h"
#include "frame/shortcuts.h"

using Look = cQuorvansUiConstants;

void cmpStarterPacks::Shown() {
    std::vector<std::string> packs;
    for (const cStarterPackDef& pack : game().StarterPacks()) packs.push_back(pack.Identifier);
    AskForPrices(packs);
    if (mCurrentStarterPack) FadeToBackground(mCurrentStarterPack->Background);
}

void cmpStarterPacks::PricesReceived() {
    if (mCurrentStarterPack) return Update();           // they had not been known at first
    CreateOfferBox();
    CreateCards();
    CreateFactionButtons();
}

void cmpStarterPacks::CreateOfferBox() {
    Write({312, 618, 400, 30}, Look::LabelStyleHeaderKelmScot, 24, L("store_starter_pack_select_a_quorvan"));
    Write({620, 146, 400, 40}, Look::LabelStyleGoldKelmScot, 28, L("store_starter_pack_amazing_value"));
    auto paper = mUiFactory.CreateImage(Scale(656), Scale(200), "paper_details", {}, {.filters = {{Look::DropShadow}}});
    paper->Resize(Scale(330), Scale(350));
    Write({670, 222, 300, 44}, Look::LabelStyleBodyKelmScot, 30, L("store_starter_pack_epics"));
    Write({670, 270, 300, 44}, Look::LabelStyleBodyKelmScot, 30, L("store_starter_pack_rares"));
    Write({670, 322, 300, 64}, Look::LabelStyleBodyKelmScot, 22, L("store_starter_pack_other_cards"));
    mBuyButton = mUiFactory.CreateQuorvansButton(Scale(753.5), Scale(452), Look::BUTTON_SIZE_54_135_ORANGE, [this](cComponentData&) { Purchase(); }, "", {},
                                                 {.mouseOverSound = cKivoSounds::MOUSE_DEFAULT_MOUSEOVER, .name = "buy_starter"});
    mSoldOut = Write({670, 452, 300, 54}, Look::LabelStyleRedKelmScot, 36, L("store_starter_pack_sold_out"));
}

void cmpStarterPacks::CreateCards() {
    constexpr double LEFT = 24, TOP = 70, PITCH_X = 101, PITCH_Y = 137;
    const int first = game().CardDefs().begin()->first;            // until a pack is chosen
    for (int row = 0; const int columns : {5, 5, 6, 6}) {
        for (int column = 0; column < columns; ++column)
            mCards.push_back(mUiFactory.AddComponent(Scale(LEFT + PITCH_X * column), Scale(TOP + PITCH_Y * row), createReadableCard(first, eCardScale::CARD_SCALE_STARTER)));
        ++row;
    }
}

void cmpStarterPacks::CreateFactionButtons() {
    constexpr double GAP = 14, TOP = 647;
    cKivoGroup::cElements row;
    for (const cStarterPackDef& pack : game().StarterPacks()) {
        if (!pack.Enabled) continue;
        auto button = mUiFactory.CreateImage(0, 0, pack.Icon, {.bitmapDataScale = Scale(.5)},
            {.mouseOverSound = cKivoSounds::MOUSE_DEFAULT_MOUSEOVER, .name = pack.Identifier, .tooltipText = L("quorvan_name_" + toLower(textOf(pack.Quorvan)))});
        button->SetIsButton(true);
        button->SetCustomClickCB([this, &pack, button = button.get()](cComponentData&) { Select(pack, *button); });
        mTabButtons.push_back(button);
        row.push_back(button);
        if (!mCurrentStarterPack) mCurrentStarterPack = &pack;
    }
    mUiFactory.CreateHGroup(0, 0, std::move(row), Scale(GAP), {.hAlign = eKivoHAlign::CENTER, .top = Scale(TOP), .vAlign = eKivoVAlign::TOP});
    if (mCurrentStarterPack) Select(*mCurrentStarterPack, *mTabButtons.front());
}

static std::uint32_t glowOf(eQuorvans faction) {
    switch (faction) {
    case ALCHEMY: return 0x1BC7FF;
    case ANCIENT: return 0xFEDD00;
    case DARK: return 0xEA39FF;
    case ELEMENTAL: return 0xFF0000;
    case LIGHT: return 0xFFFECD;
    case MYSTICAL: return 0x07E812;
    default: return Look::COLOR_WHITE;
    }
}

void cmpStarterPacks::Select(const cStarterPackDef& pack, cKivoImage& button) {
    constexpr std::uint32_t ALPHA = 0xBF000000;
    cKivoSounds::Play(cKivoSounds::MOUSE_DEFAULT_CLICK);
    mCurrentStarterPack = &pack;
    for (const auto& each : mTabButtons) each->filters.clear();
    button.filters = {{.colour = ALPHA | glowOf(pack.Quorvan), .blur = 56, .strength = 3}};
    Update();
}

void cmpStarterPacks::Update() {
    constexpr int MOST = 4;
    const cStarterPackDef& pack = *mCurrentStarterPack;
    cQuorvansKivoFactory::SetButtonText(*mBuyButton, PriceOf(pack.Identifier), Scale(30));
    for (std::size_t i = 0; i < mCards.size(); ++i) {
        mCards[i]->visible = i < pack.Cards.size();
        if (!mCards[i]->visible) continue;
        mCards[i]->UpdateCard(pack.Cards[i], false);
        mCards[i]->SetTooltip(nullptr);
        mCards[i]->RemoveShimmerSwf();
        if (game().GetCardDef(pack.Cards[i]).Rarity == eRarities::EPIC) mCards[i]->ShowShimmer();
    }
    ShowTitle();
    const bool isSoldOut = player().GetNumberOfPurchases(pack.Identifier) >= MOST;
    mBuyButton->visible = !isSoldOut;
    mSoldOut->visible = isSoldOut;
    if (visible) FadeToBackground(pack.Background);
}

void cmpStarterPacks::ShowTitle() {
    constexpr double WIDTH = 440, HEIGHT = 58, X = 566, Y = 76, SIDES = 44;
    discard(mTitle);
    mTitle = mUiFactory.AddComponent(Scale(X), Scale(Y), ui::New<cKivoContainer>(Scale(WIDTH), Scale(HEIGHT)));
    cQuorvansKivoFactory factory(*mTitle);
    factory.CreateContainer(0, 0, mTitle->Width(), mTitle->Height());
    auto text = factory.CreateLabelIn({Scale(SIDES), 0, Scale(WIDTH - 2 * SIDES), Scale(HEIGHT)}, Look::LabelStyleHeaderKelmScot, Scale(34),
                                      {.text = L(mCurrentStarterPack->Identifier + "_name"), .textAlign = ui::TextStyle::Centre});
    const double width = std::clamp(text->Width() + 2 * Scale(SIDES), Scale(302), Scale(WIDTH));
    auto banner = factory.CreateThreeSliceImage((mTitle->Width() - width) / 2, 0, Look::HeaderBannerThreeSliceDef, width, {}, {.filters = {{Look::DropShadow}}});
    banner->colour = Look::Tint(Look::GetQuorvanFrameColor(textOf(mCurrentStarterPack->Quorvan)));
    banner->Parent()->Add(text);                        // above it
}

void cmpStarterPacks::Purchase() {
    const cStarterPackDef& pack = *mCurrentStarterPack;
    buyForMoney(pack.Identifier, [&pack, update = Bind([this] { Update(); })](const cJson&) {
        keepPurchase(pack.Identifier);
        showWaitingPopups();
        update();
        showThanks("starterpack_purchase_popup_title", "starterpack_purchase_popup_message", pack.Icon, .75);
    });
}
