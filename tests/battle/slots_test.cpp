// Areas of slots, damage to them, and the commands that fill, exchange and empty them. Two players' machines must draw the
// same numbers and take the same ids, so the tables count both.
#include "cBattleScene.h"

namespace {

constexpr int BEAST = 2160, STONE = 2161, HERALD = 2162, TOKEN = 2163, FORM = 352;

// Sees itself enter.
RULE_CLASS(cCreatureInst2162, cCreatureInst) {
    // The enter effect runs while TurnEntered is still -1, before the turn is recorded. In the
    // other order the hero would gain 100 and the mana checks below would fail plainly.
    void Effect_ThisEnter() override { AddMana(TurnEntered == -1 ? 1 : 100, Own()); }
};

}
CLASS_TABLE(slots_test)
namespace {

using cPlaces = std::string;                                 // "00 12": slot 0 of side 0, slot 2 of side 1

class cSlotScene : public cBattleScene {
public:
    cSlotScene() {
        registerClasses(slots_test());
        // Beast and stone share their health but differ in colour, and the stone cannot be
        // destroyed. Damage cases can so tell them apart by colour filter and by damage type.
        Define({.Id = BEAST, .Attack = 2, .Health = 9, .Quorvan = DARK});
        Define({.Id = STONE, .Health = 9, .Abilities = {{INDESTRUCTIBLE, 1}}, .Quorvan = LIGHT});
        for (int card : {HERALD, FORM}) Define({.Id = card, .Attack = 0});
        Define({.Id = TOKEN, .Token = true});
    }
    static cPlaces Places(const std::vector<cCreatureSlotInst*>& slots) {
        cPlaces text;
        for (const cCreatureSlotInst* slot : slots) text += (text.empty() ? "" : " ") + std::to_string(int(slot->At.Team)) + std::to_string(slot->At.Slot);
        return text;
    }
    std::string Cards() {                                    // by slot; a corpse in brackets
        std::string text;
        for (const cCreatureSlotInst& slot : Battle().CreatureSlotMgr.GetAllSlots()) {
            // A corpse still yields its creature here, so an empty slot is told by the missing
            // creature and not by the lack of life.
            const std::string card = slot.Creature() ? std::to_string(slot.Creature()->DefId) : "-";
            text += (text.empty() ? "" : " ") + (slot.HasCorpse() ? "(" + card + ")" : card);
        }
        return text;
    }
    // What the command used up: random numbers and creature ids.
    template<class Command> std::pair<int, int> Costs(Command&& command) {
        // A copy of the counters, not a reference, since the command moves them on.
        const cCardBattle::cProgress before = Battle().Progress;
        // The command is handed on as the caller's own object, so a test can afterwards read what
        // was written into it, such as TargetsHit or Destination.
        manager().Execute(command);
        return {DrawsSince(before.Seed), Battle().Progress.CreatureInstId - before.CreatureInstId};
    }
};

TEST(Slots, Areas) {
    cSlotScene scene;
    // The board is a beast at 01, a corpse at 00 and an enemy beast at 12. For OWN_OPPOSED_SLOTS
    // that gives 02 and 11, which face a living creature, while 10 faces the corpse and is left
    // out.
    const cCreatureInst& self = scene.Put(BEAST, {MINE, 1});
    scene.PutCorpse(BEAST, {MINE, 0});
    scene.Put(BEAST, {THEIRS, 2});
    struct cCase { eAreaOfEffect Area; cSlotPos At; cPlaces Places; };
    for (const cCase& c : std::vector<cCase>{
             {SINGLETARGET, {THEIRS, 2}, "12"},
             {SINGLETARGET, {THEIRS, -1}, ""},
             {OPPOSITE, {THEIRS, 2}, "02"},
             {ADJACENT, {MINE, 0}, "01"},
             {ADJACENT, {MINE, 1}, "00 02"},
             {CROSS, {THEIRS, 0}, "11 10 00"},
             {CROSS, {MINE, 1}, "00 02 01 11"},
             {TEAM, {THEIRS, -1}, "10 11 12"},
             {TEAM, {}, "00 01 02 10 11 12"},
             {RANDOMALL, {MINE, 0}, "00 01 02 10 11 12"},
             {ALLOTHER, {MINE, -1}, "00 02"},
             {RANDOMOTHERCREATURE, {}, "00 02 10 11 12"},
             {ALLOTHER, {THEIRS, -1}, "10 11 12"},
             {OWN_OPPOSED_SLOTS, {MINE, -1}, "02"},
             {OWN_OPPOSED_SLOTS, {THEIRS, -1}, "11"},
         }) {
        // The order of the slots is compared too: a cross lists the neighbours, then the middle,
        // then the slot opposite. Random areas yield all their candidates here, because the choice
        // is made later by the commands.
        EXPECT_EQ(scene.Places(GetCreatureTargetsArray(scene.Battle(), {c.Area, c.At}, &self)), c.Places);
    }
    // Without the creature that acts there is nothing to leave out, so ALLOTHER is refused.
    // ADJACENT is refused in turn when it gets a side but no slot.
    EXPECT_THROW(GetCreatureTargetsArray(scene.Battle(), {ALLOTHER, MINE}), cGameError);
    EXPECT_ANY_THROW(GetCreatureTargetsArray(scene.Battle(), {ADJACENT, MINE}));
}

TEST(Slots, DamageDrawsItsTargetsAndAmounts) {
    // The number after the targets is the upper limit of a random amount. One is drawn for each
    // target, but none if the limit is below the amount: 1 to 3 for two creatures costs 2, and 2
    // with a limit of 1 costs 0. Choosing a target costs one more, even with a single candidate.
    struct cCase { const char* Name; cCommandSlotDamageTarget Hit; int TargetsHit, Draws; bool ReachesHero; };
    for (const cCase& c : std::vector<cCase>{                // theirs: a dark beast, a light stone, a dark corpse
             {"everybody", {nullptr, 1, MAGICAL, {ALL}}, 2, 0, false},
             {"an amount for each", {nullptr, 1, MAGICAL, {TEAM, THEIRS}, 3}, 2, 2, false},
             {"a limit below the amount", {nullptr, 2, MAGICAL, {TEAM, THEIRS}, 1}, 2, 0, false},
             {"one of them", {nullptr, 1, MAGICAL, {RANDOMFROMTEAM, THEIRS}}, 1, 1, false},
             {"one of them, an amount", {nullptr, 1, MAGICAL, {RANDOMALL}, 3}, 1, 2, false},
             {"one, though there is no choice", {nullptr, 1, MAGICAL, {RANDOMFROMTEAM, THEIRS, setOf({DARK})}}, 1, 1, false},
             {"nobody to choose from", {nullptr, 1, MAGICAL, {RANDOMFROMTEAM, MINE}, 3}, 0, 0, false},
             {"an empty slot", {nullptr, 1, MAGICAL, {RANDOMSLOTFROMTEAM, MINE}, 3}, 0, 2, false},
             {"creature or hero", {nullptr, 1, MAGICAL, {RANDOMCREATUREORHEROFROMTEAM, THEIRS}, 3}, 1, 2, false},
             {"only the hero is there", {nullptr, 1, MAGICAL, {RANDOMCREATUREORHEROFROMTEAM, MINE}, 3}, 1, 0, true},
             {"destroyed ones count", {nullptr, 1, DESTROY, {ALL}}, 1, 0, false},
         }) {
        SCOPED_TRACE(c.Name);
        cSlotScene scene;
        scene.Put(BEAST, {THEIRS, 0});
        scene.Put(STONE, {THEIRS, 1});
        scene.PutCorpse(BEAST, {THEIRS, 2});
        // The command records its hits in itself, so it runs on a copy and the table stays as it
        // was.
        cCommandSlotDamageTarget hit = c.Hit;
        EXPECT_EQ(scene.Costs(hit), std::pair(c.Draws, 0));
        EXPECT_EQ(hit.TargetsHit, c.TargetsHit);
        // The flag counts as 1, which is the damage done in the one case that reaches this hero.
        EXPECT_EQ(scene.Hero(MINE).Health, cBattleScene::HERO_HEALTH - c.ReachesHero);
    }
}

// The board of the tests below: own side a beast, nothing, a corpse; theirs full.
class cBusyScene : public cSlotScene {
public:
    // The order settles the ids: beast 0, corpse 1, stones 2 to 4. The next creature gets 5, and
    // the texts expected in later tests depend on that.
    cBusyScene() {
        Put(BEAST, {MINE, 0});
        PutCorpse(STONE, {MINE, 2});
        for (int slot = 0; slot < 3; ++slot) Put(STONE, {THEIRS, slot});
    }
};

TEST(Slots, CreaturesEnter) {
    using cPut = cCommandSlotPutCreatureInSlot;
    // Slot -1 stands for some free slot of the side, and an empty position for one on either side,
    // which costs 2 numbers even if just one slot is free. A full side costs neither numbers nor
    // ids. Card -1 brings back whatever lies in the slot.
    struct cCase { const char* Name; cPut Put; std::string Cards; int Draws, Ids; };
    for (const cCase& c : std::vector<cCase>{
             {"a given slot", {.CreatureDefId = TOKEN, .At = {THEIRS, 1}}, "2160 - (2161) 2161 2163 2161", 0, 1},
             {"anywhere", {.CreatureDefId = TOKEN, .At = {}}, "2160 2163 (2161) 2161 2161 2161", 2, 1},
             {"no room", {.CreatureDefId = TOKEN, .At = {THEIRS, -1}}, "2160 - (2161) 2161 2161 2161", 0, 0},
             {"a corpse", {.CreatureDefId = TOKEN, .At = {MINE, 1}, .Alive = false}, "2160 (2163) (2161) 2161 2161 2161", 0, 1},
             {"the same anew", {.CreatureDefId = -1, .At = {MINE, 2}}, "2160 - 2161 2161 2161 2161", 0, 1},
         }) {
        SCOPED_TRACE(c.Name);
        cBusyScene scene;
        cPut put = c.Put;
        EXPECT_EQ(scene.Costs(put), std::pair(c.Draws, c.Ids));
        EXPECT_EQ(scene.Cards(), c.Cards);
        EXPECT_TRUE(scene.Battle().Player(MINE).DiscardPile.empty());          // who is replaced leaves no card
    }

    cBusyScene scene;
    scene.Mana(MINE, 0);
    // With corpses taken as empty, slots 1 and 2 are both open, so one number is drawn to choose
    // between them. ReassembleValue replaces both health and attack, which is why a card of attack
    // 0 ends up with 4.
    EXPECT_EQ(scene.Costs(cPut{.CreatureDefId = HERALD, .At = {MINE, -1}, .ReassembleValue = 4, .RunEnterEffect = true, .ForcedManaCost = 7, .CorpsesAreEmpty = true}), std::pair(1, 1));
    // The slot was chosen at random, so the creature is looked up by its id: the counter points at
    // the next free one, and the last one given is 1 less.
    cCreatureInst& herald = *scene.Battle().CreatureSlotMgr.GetCreatureByInstId(scene.Battle().Progress.CreatureInstId - 1);
    EXPECT_EQ(scene.Hero(MINE).Mana, 1);
    EXPECT_EQ((std::array{herald.Health, herald.Attack(), herald.ManaCost}), (std::array{4, 4, 7}));
    EXPECT_TRUE(herald.HasSummoningSickness);
    // The area covers both sides, but occupied slots are passed over and one herald enters. Its
    // enter effect runs without being asked for, as the second mana shows.
    EXPECT_EQ(scene.Costs(cCommandSlotAddCreature{HERALD, {ALL}}), std::pair(0, 1));
    EXPECT_EQ(scene.Hero(MINE).Mana, 2);
    scene.Define({.Id = 2164, .Kind = eCardType::SPELL});
    EXPECT_THROW(manager().Execute(cPut{.CreatureDefId = 2164, .At = {MINE, 0}}), cGameError);
}

TEST(Slots, CompanionsGreetTheirFaction) {
    cSlotScene scene;
    // The card is defined anew before any beast is put down, so that the beasts of this test have
    // the two abilities.
    scene.Define({.Id = BEAST, .Attack = 2, .Health = 9, .Abilities = {{ALLEGIANT, 1}, {SUPPORT, 1}}, .Quorvan = DARK});
    const cCreatureInst& companion = scene.Put(BEAST, {MINE, 0});
    scene.Put(STONE, {MINE, 1});
    scene.Put(BEAST, {THEIRS, 1});
    // None of the three newcomers so far may count: the stone has another colour, the second beast
    // is on the other side, and this one is dead.
    scene.PutCorpse(BEAST, {MINE, 2});
    EXPECT_EQ(companion.toString(), "0,2160,9/9,2,false,[SUPPORT=1,ALLEGIANT=1,],false,true");
    scene.Put(BEAST, {MINE, 2});
    // A living beast on the own side raises the companion from 9/9 to 10/10 and its attack from 2
    // to 3.
    EXPECT_EQ(companion.toString(), "0,2160,10/10,3,false,[ATTACKUP=1,SUPPORT=1,ALLEGIANT=1,],false,true");
}

TEST(Slots, CopiesKeepTheirState) {
    cBusyScene scene;
    cCreatureInst& original = *scene.At({MINE, 0});
    original.AddBuff({REGEN, 2});
    original.AddBuff({POISONED, 1});
    original.Health = 4;
    // Here a full side does cost an id, unlike with the command that puts a new creature down. The
    // copy made next therefore carries 6 and not 5.
    EXPECT_EQ(scene.Costs(cCommandSlotCopyCreature{.Creature = original, .At = {THEIRS, -1}}), std::pair(0, 1));    // no room: the id is used up
    EXPECT_EQ(scene.Costs(cCommandSlotCopyCreature{.Creature = original, .At = {MINE, -1}, .ExtraSubtypes = {" Token"}}), std::pair(1, 1));
    const cCreatureInst& copy = *scene.At({MINE, 1});
    // Health 4 of 9 and both buffs are taken over from the original; a fresh beast would show 9/9
    // and no buffs.
    EXPECT_EQ(copy.toString(), "6,2160,4/9,2,true,[REGEN=2,POISONED=1,],false,true");
    EXPECT_EQ(copy.TurnEntered, original.TurnEntered);
    // The added subtype is found despite its leading blank and capital letter. The original must
    // not gain it, so the two cannot share one list.
    EXPECT_TRUE(copy.HasSubtype("token"));
    EXPECT_FALSE(original.HasSubtype("token"));
}

TEST(Slots, ExchangeWhatTheyHold) {
    cBusyScene scene;
    cCreatureInst &beast = *scene.At({MINE, 0}), &stone = *scene.At({THEIRS, 2});
    beast.SetToDefend = stone.SetToDefend = true;
    EXPECT_EQ(scene.Costs(cCommandSlotSwapCreature{.Origin = {MINE, 0}, .Destination = {MINE, 1}}), std::pair(0, 0));
    EXPECT_EQ(scene.Cards(), "- 2160 (2161) 2161 2161 2161");
    // A move within the own side keeps the order to defend; the exchange across sides below clears
    // it for both creatures.
    EXPECT_TRUE(beast.SetToDefend);
    // Checks the sickness and clears it in one step, so that the exchange below can show that it
    // brings none back.
    EXPECT_TRUE(std::exchange(beast.HasSummoningSickness, false));
    manager().Execute(cCommandSlotSwapCreature{.Origin = {THEIRS, 2}, .Destination = {MINE, 1}, .GiveSummoningSickness = false});
    EXPECT_EQ(scene.Cards(), "- 2161 (2161) 2161 2161 2160");
    EXPECT_EQ(beast.Here(), (cSlotPos{THEIRS, 2}));
    EXPECT_EQ(stone.Here(), (cSlotPos{MINE, 1}));
    EXPECT_FALSE(beast.SetToDefend || stone.SetToDefend || beast.HasSummoningSickness || stone.HasSummoningSickness);
    for (int i = 0; i < 20; ++i) {                           // never to the same number
        // An empty destination is drawn at random and written back into the command, which is why
        // it has a name here. Slot number 1 is ruled out on the other side as well, and 20 rounds
        // make a chance pass unlikely.
        cCommandSlotSwapCreature swap{.Origin = {MINE, 1}, .Destination = {}};
        EXPECT_EQ(scene.Costs(swap), std::pair(2, 0));
        EXPECT_NE(swap.Destination.Slot, 1);
    }
}

TEST(Slots, CreaturesTurnIntoOthers) {
    cBusyScene scene;
    // Wounded first, to show that the new creature starts at its full 9/9 instead of inheriting
    // the 1.
    scene.At({MINE, 0})->Health = 1;
    EXPECT_EQ(scene.Costs(cCommandCreatureTurnInto{{MINE, 0}, STONE}), std::pair(0, 1));
    EXPECT_EQ(scene.At({MINE, 0})->toString(), "5,2161,9/9,1,false,[INDESTRUCTIBLE=1,],false,true");
    EXPECT_EQ(scene.Costs(cCommandCreatureTurnInto{{MINE, 2}, BEAST}), std::pair(0, 0));       // a corpse stays

    EXPECT_EQ(scene.Costs(cCommandPolymorphCreature{{THEIRS, 0}, 2, nullptr}), std::pair(0, 1));
    EXPECT_EQ(scene.At({THEIRS, 0})->AbilityValue(POLYMORPHED), 2);
    // This buff wards off the change: the stone stays as it is and not even an id is spent.
    scene.At({THEIRS, 1})->AddBuff({PURESOUL, 1});
    EXPECT_EQ(scene.Costs(cCommandPolymorphCreature{{THEIRS, 1}, 2, nullptr}), std::pair(0, 0));
    EXPECT_EQ(scene.Cards(), "2161 - (2161) 352 2161 2161");
}

TEST(Slots, AreEmptied) {
    struct cCase { const char* Name; std::function<int()> Act; std::string Cards; int Draws; std::vector<int> Discarded, Banished, Hand; };
    // The outer function just stores the targets by value; the command runs when the inner one is
    // called, by which time the case has built its own scene.
    const auto corpses = [](cTargets targets) { return [=] { return manager().Execute(cCommandSlotCorpseDestroy{targets}); }; };
    const auto toDeck = [](eDeckPosition position, cTargets targets) {
        return [=] {
            // Kept in a variable because the number of creatures moved is read from the command
            // after it has run.
            cCommandPlayerMoveCreatureToDeck move{position, targets};
            manager().Execute(move);
            return move.TargetsHit;
        };
    };
    // The result is a fixed 1, so for these cases the count says nothing and the board and the
    // piles carry the proof. The same goes for the removal below.
    const auto toHand = [](cSlotPos at, cQuorvans excluded) {
        return [=] { manager().Execute(cCommandSlotReturnCreatureToHand{at, MINE, excluded}); return 1; };
    };
    const auto remove = [](cTargets targets, bool banish) { return [=] { manager().Execute(cCommandSlotRemoveCreature{targets, banish}); return 1; }; };
    for (const cCase& c : std::vector<cCase>{
             {"all corpses", corpses({ALL}), "2160 - - 2161 2161 2161", 0, {STONE}, {}, {}},
             {"any corpse", corpses({RANDOMALL}), "2160 - - 2161 2161 2161", 1, {STONE}, {}, {}},
             {"to the hand", toHand({MINE, 0}, 0), "- - (2161) 2161 2161 2161", 0, {}, {}, {BEAST}},
             {"kept out of the hand", toHand({MINE, 0}, setOf({DARK})), "- - (2161) 2161 2161 2161", 0, {}, {}, {}},
             {"a corpse to the hand", toHand({MINE, 2}, 0), "2160 - - 2161 2161 2161", 0, {}, {}, {}},
             {"out of play", remove({TEAM, MINE}, false), "- - - 2161 2161 2161", 0, {}, {}, {}},
             {"banished", remove({TEAM, MINE}, true), "- - - 2161 2161 2161", 0, {}, {BEAST, STONE}, {}},
             {"on the deck", toDeck(eDeckPosition::POSITION_TOP, {TEAM, MINE}), "- - (2161) 2161 2161 2161", 0, {}, {}, {}},
             {"one into the deck", toDeck(eDeckPosition::POSITION_RANDOM, {RANDOMFROMTEAM, MINE}), "- - (2161) 2161 2161 2161", 2, {}, {}, {}},
         }) {
        SCOPED_TRACE(c.Name);
        cBusyScene scene;
        cPlayer& player = scene.Battle().Player(MINE);
        // Cards dealt at the start would otherwise appear in the expected hand.
        player.Hand.clear();
        const auto seed = scene.Battle().Progress.Seed;
        EXPECT_EQ(c.Act(), 1);
        EXPECT_EQ(scene.DrawsSince(seed), c.Draws);
        // Corpses follow rules of their own: destroyed, they go to the discard pile; sent to the
        // hand, they vanish without a card; a move to the deck leaves them lying. A random place
        // in the deck costs a second number after the choice of creature.
        EXPECT_EQ(scene.Cards(), c.Cards);
        const auto list = [](const cList<int>& cards) { return std::vector<int>(cards.begin(), cards.end()); };
        EXPECT_EQ(list(player.DiscardPile), c.Discarded);
        EXPECT_EQ(list(player.BanishList), c.Banished);
        EXPECT_EQ(list(player.Hand), c.Hand);
    }
    cBusyScene scene;
    // The slot holds a living beast, so there is no corpse to destroy and the count is 0.
    EXPECT_EQ(corpses(cSlotPos{MINE, 0})(), 0);
    EXPECT_THROW(corpses({ADJACENT, cSlotPos{MINE, 0}})(), cGameError);
}

}
