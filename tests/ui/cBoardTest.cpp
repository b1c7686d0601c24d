#include "cBoardTest.h"
#include "Picture.h"
#include "cDefDataMgr.h"
#include "cKivoTooltipMgr.h"
#include "cResourceMgr.h"
#include "commands/gear.h"
#include "commands/slots.h"
#include "frame/cPopupMgr.h"

static cDeckDef deckOf(int hero) {
    cDeckDef deck("deck");
    deck.HeroId = hero;
    deck.Deck = std::vector<int>(30, 880);
    return deck;
}

cBoardTest::cBoardTest() {
    constexpr int HOLLIN = 7, LORD = 255, NO_SERVER = -1;
    auto data = std::make_shared<cWorldMapBattleData>(deckOf(HOLLIN), deckOf(LORD), nullptr, nullptr, cGlobals::GameData->GetMobDef(LORD), NO_SERVER);
    data->StartSeed = 3;
    data->OverrideStartingTeam = MINE;
    mBattle = cCardBattle::Start(data);
    mBattle->SetBattleUi(this);
    mScene = app().stage->Add(ui::New<cKivoContainer>(cConstants::GAME_WIDTH, cConstants::GAME_HEIGHT));
    BuildBoard();
    Hero->ShowHeroEntrance();
    Enemy->ShowHeroEntrance();
    cPopupMgr::GetInstance().Init(*app().stage);        // above the board
    cKivoTooltipMgr::GetInstance().Init(*app().stage);
    UpdateDisplay();
}

cBoardTest::~cBoardTest() {
    mScene->CleanUp();
    mBattle->SetBattleUi(nullptr);
}

void cBoardTest::Picture(double x, double y, const std::string& name) {
    auto picture = mScene->Add(ui::New<ui::Picture>(cResourceMgr::GetInstance().getBitmapAsset(name)));
    picture->x = x, picture->y = y;
    picture->pointer = false;
}

void cBoardTest::BuildBoard() {
    const auto select = [this] {
        Left->DeselectCreatureSlot();
        UpdateDisplay();
    };
    const auto tapHero = [this](eTeam team) { TappedHeroes.push_back(team); };
    const auto tapGear = [this](cGearInst& gear) { TappedGear.push_back(&gear); };
    const auto redraw = [this] { UpdateDisplay(); };
    const cBattleData& data = mBattle->Data();
    Picture(0, 0, mBattle->Hero(THEIRS).HeroDef->GetBackgroundName());
    Picture(0, 580, "battle_footer");
    Hero = Place(0, 0, ui::New<cmpHeroSlot>(mBattle->Player(MINE), true, tapHero));
    Enemy = Place(624, 0, ui::New<cmpHeroSlot>(mBattle->Player(THEIRS), false, tapHero));
    Picture(324, 60, "battle_battleframe");
    Timer = Place(379, 0, ui::New<cmpTurnTimer>());
    Gear = Place(8, 92, ui::New<cmpGearDisplay>(mBattle->GearMgr, MINE, true, tapGear));
    EnemyGear = Place(814, 92, ui::New<cmpGearDisplay>(mBattle->GearMgr, THEIRS, false, tapGear));
    World = Place(478, 287, ui::New<cmpWorldDisplay>(*mBattle));
    Abilities = Place(0, 0, ui::New<cmpHeroAbilities>(mBattle->Player(MINE), true, select, data));
    EnemyAbilities = Place(624, 0, ui::New<cmpHeroAbilities>(mBattle->Player(THEIRS), false, select, data));
    Left = Place(336, 82, ui::New<cmpCreatureSlots>(MINE, mBattle->CreatureSlotMgr, true, [](cmpCreatureSlot&) { return true; }, redraw));
    Right = Place(512, 82, ui::New<cmpCreatureSlots>(THEIRS, mBattle->CreatureSlotMgr, false, [](cmpCreatureSlot&) { return true; }, redraw));
    Hand = Place(81, 571, ui::New<cmpHandDisplay>(mBattle->Player(MINE), select));
    Discards = Place(810, 604, ui::New<cmpDiscardPile>(MINE));
    EnemyDiscards = Place(708, 52, ui::New<cmpDiscardPile>(THEIRS));
}

void cBoardTest::UpdateDisplay() {
    const cPlayer& current = mBattle->CurrentPlayer();
    World->UpdateDisplay();
    Hero->UpdateDisplay();
    Enemy->UpdateDisplay();
    Abilities->UpdateDisplay();
    EnemyAbilities->UpdateDisplay();
    Gear->UpdateDisplay();
    EnemyGear->UpdateDisplay();
    Left->UpdateCardSlots(current);
    Right->UpdateCardSlots(current);
    Hand->UpdateDisplay();
    Discards->UpdateDisplay();
    EnemyDiscards->UpdateDisplay();
    Timer->UpdateTurn(current.Team, -1);
}

cCreatureInst& cBoardTest::Put(int card, cSlotPos at) {
    manager().Execute(cCommandSlotPutCreatureInSlot{.CreatureDefId = card, .At = at});
    cCreatureInst& creature = *mBattle->Slot(at).Creature();
    creature.HasSummoningSickness = false;
    return creature;
}

void cBoardTest::PutCorpse(int card, cSlotPos at) {
    manager().Execute(cCommandSlotPutCreatureInSlot{.CreatureDefId = card, .At = at, .Alive = false});
}

cGearInst& cBoardTest::AddGear(int card, eTeam team) {
    return manager().Execute(cCommandGearCreate{.DefId = card, .Team = team, .RunEnterEffect = false});
}

const ui::Node* cBoardTest::FindText(const ui::Node& in, const std::string& text) {
    for (const auto& child : in.Children()) {
        if (!child->visible) continue;
        if (auto* found = dynamic_cast<const ui::Text*>(child.get()); found && found->Plain() == text) return found;
        if (const ui::Node* found = FindText(*child, text)) return found;
    }
    return nullptr;
}

void cBoardTest::TapWord(const ui::Node& in, const std::string& text) {
    const ui::Node* found = FindText(in, text);
    ASSERT_TRUE(found) << text;
    Tap(*found);
}

void cBoardTest::Rest() {
    app().stage->PointerLeft();
    Pass(3);
}
