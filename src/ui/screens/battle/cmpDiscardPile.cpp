#include "cmpDiscardPile.h"
#include "cBattleMgr.h"
#include "cardface/cmpCardTooltip.h"
#include "cardface/cmpStaticCard.h"
#include "frame/cBoxLabel.h"
#include "frame/cTooltipMgr.h"
#include "rdrDiscardPile.h"

void showDiscardedCard(cKivoComponent& owner, int cardDefId, eTeam team) {
    constexpr bool IS_FLIPPED = true;
    if (owner.Tooltip()) static_cast<cmpCardTooltip&>(*owner.Tooltip()).ReloadStaticCard();
    else owner.SetTooltip(ui::New<cmpCardTooltip>(cardDefId, false, team, false, false, IS_FLIPPED));
}

cmpDiscardPile::cmpDiscardPile(eTeam team) : cmpDiscardPile(team, team == cBattleMgr::MY_TEAM ? MINE : OPPONENTS) {}

cmpDiscardPile::cmpDiscardPile(eTeam team, const cLook& look) : cBattleWidget(look.Width, look.Height), mTeam(team), mLook(look) {
    const bool isMine = team == cBattleMgr::MY_TEAM;
    if (!isMine) name = "enemy_discard_pile";
    BuildPile(isMine);
    BuildList(isMine);
    UpdateDisplay();
}

cmpDiscardPile::~cmpDiscardPile() = default;

void cmpDiscardPile::CleanUp() {
    mTopCard = nullptr;
    mCount = nullptr;
    mListPanel = nullptr;
    mList = nullptr;
    cBattleWidget::CleanUp();
}

void cmpDiscardPile::BuildPile(bool isMine) {
    ui::Ref<cKivoComponent> background;
    if (isMine) background = mUiFactory.CreateRectangle(0, 0, Width(), Height(), {.fillAlpha = 0, .outlineThickness = 0});
    else background = mUiFactory.CreateImage(0, 0, "grave_card");
    background->SetTooltip(cTooltipMgr::CreateTitleTextTooltip("", L(isMine ? "battle_my_discard_pile" : "battle_opponent_discard_pile")));

    mTopCard = mUiFactory.AddComponent(0, 0, ui::New<cmpStaticCard>(1, mLook.CardScale), {.visible = false});
    mTopCard->SetIsButton(true);
    mTopCard->SetCustomClickCB([this](cComponentData&) { TopCardClicked(); });
    mTopCard->SetCustomMouseOverCB([this](cComponentData&) { showDiscardedCard(*mTopCard, mTopCard->CardDefId(), mTeam); });
    placeCardTooltip(*mTopCard, eKivoHAlign::LEFT);
    mCount = addText(*this, {0, 0, Width(), Height()}, cQuorvansUiConstants::LabelStyleHeaderKelmScot, mLook.FontSize);
}

void cmpDiscardPile::BuildList(bool isMine) {
    constexpr double WIDTH = 210, HEIGHT = 260, PAPER_SCALE = .875, FROM_CORNER = 4, CLOSE_SCALE = .75;
    cQuorvansKivoFactory factory(*this);
    mListPanel = factory.CreateContainer(std::trunc((Width() - WIDTH) / 2), mLook.ListTop, WIDTH, HEIGHT, {.visible = false});
    factory.CreateImage(0, 0, "paper_details")->scaleX = PAPER_SCALE;
    factory.CreateImage(0, mLook.ArrowTop, isMine ? "paper_details_arrow" : "paper_details_arrow_up", {}, {.hAlign = eKivoHAlign::CENTER});
    factory.CreateLabelWithStyle(30, 10, cQuorvansUiConstants::LabelStyleHeaderKelmScot, 20,
                                 {.fontColor = cQuorvansUiConstants::COLOR_YELLOW, .text = L("battle_discard_pile_title")});
    factory.CreateImageButton(0, 0, "close",
        {.bitmapDataScale = CLOSE_SCALE, .bitmapFilter = cQuorvansUiConstants::DropShadow, .clickCB = [this](cComponentData&) { mListPanel->visible = false; }},
        {.hAlign = eKivoHAlign::RIGHT, .right = FROM_CORNER, .top = FROM_CORNER, .vAlign = eKivoVAlign::TOP});
}

const cPlayer* cmpDiscardPile::Player() const {
    return !CleanedUp() && cGlobals::BattleManager ? &manager().CurrentBattle().Player(mTeam) : nullptr;
}

void cmpDiscardPile::UpdateDisplay() {
    const cPlayer* player = Player();
    if (!player) return;
    const auto& pile = player->DiscardPile;
    mCount->SetText(std::to_string(pile.size()));
    mTopCard->visible = !pile.empty();
    mTopCard->SetTooltip(nullptr);                      // the next one is of the card now on top
    if (!pile.empty() && mTopCard->CardDefId() != pile.back()) mTopCard->UpdateCard(pile.back(), false);
    mListPanel->visible = false;
}

void cmpDiscardPile::TopCardClicked() {
    const cPlayer* player = Player();
    if (mListPanel->visible) mListPanel->visible = false;
    else if (player && !player->DiscardPile.empty()) ShowList(*player);
}

void cmpDiscardPile::ShowList(const cPlayer& player) {
    constexpr double LEFT = 25, TOP = 40;
    constexpr int ROWS = 10;
    discard(mList);
    auto rows = std::make_shared<std::vector<cKivoRow>>();
    for (int i = int(player.DiscardPile.size()); i-- > 0;)
        rows->push_back(std::make_shared<rDiscardPileData>(player.DiscardPile[std::size_t(i)], i, mTeam));
    mList = mListPanel->AddChildComponent(ui::New<cKivoSmoothGrid>(RendererClass<rdrDiscardPile>(), rows, ROWS, 1, cKivoSmoothGridOptions{.useScrollBar = true}));
    mList->x = LEFT, mList->y = TOP;
    mListPanel->visible = true;
}
