// Random battles on the real screen. Whenever the player may act, each of his cards and abilities is picked up: what lights up must
// be what the rules take in a copy of the battle, and every face must look as if drawn anew. Then taps make one of these moves.
//
// SHOWN_BATTLES=500 plays so many, the last one first: so a failure tells the number that begins with its battle.
#include "../battle/cQuickScreen.h"
#include "ai/cRandomPlayer.h"
#include "cGameTest.h"
#include "content.h"
#include "frame/cSceneMgr.h"
#include "screens/battle/sceneBattle.h"
#include "screens/battle/scenedataBattle.h"

namespace {

const eTeam& MINE = cBattleMgr::MY_TEAM;                // side 1 for the guest of a live battle

struct cPlace {                                         // to aim at
    std::string Name;
    cActionTarget Target;                               // without a team: the card or ability needs none, and takes the tap itself
    ui::Point At;
    bool IsLit;
};
struct cMove {
    std::string Name;
    ui::Point From, To;
    cActionPtr Action;
};
using cMakeAction = std::function<cActionPtr(cActionTarget)>;         // none where it makes no sense

// What can be read and seen of a card, but for its lights.
std::string lookOf(const ui::Node& node) {
    std::ostringstream look;
    for (const auto& child : node.Children()) {
        if (!child->visible || dynamic_cast<const cKivoSwf*>(child.get())) continue;
        if (const auto* text = dynamic_cast<const ui::Text*>(child.get())) look << "'" << text->Plain() << "' " << std::hex << text->Style().colour << " ";
        if (const auto* picture = dynamic_cast<const ui::Picture*>(child.get())) look << picture->image.get() << " ";
        if (child->colour.mul[0] != 1) look << "dark ";
        look << lookOf(*child);
    }
    return look.str();
}

bool isSlot(const cActionTarget& target) { return !target.TargetHero && !target.TargetGear && !target.TargetAbility; }
std::string nameOf(int card) { return cGlobals::GameData->GetCardDef(card).CardNameLocalized() + " (" + std::to_string(card) + ")"; }

class BattleOffers : public cGameTest, protected cQuickScreen {
protected:
    void Play(int seed) {
        constexpr int LONGEST_BATTLE = 30;
        Open(seed);
        cRandomPlayer opponent{unsigned(seed)};
        while (!mBattle->GameOver && mBattle->CurrentTurnNumber < LONGEST_BATTLE && !HasFailure()) {
            if (mBattle->CurrentAttackingTeam != MINE) {
                mBattle->AddBattleAction(opponent.Next(*mBattle));
                mBattle->DoActions();
                continue;
            }
            SCOPED_TRACE("turn " + std::to_string(int(mBattle->CurrentTurnNumber)));
            mBattle->Hero(MINE).Mana += Upto(3);
            UpdateDisplay();
            Pass(.3);                                   // the hand comes to rest
            CheckFaces();
            mMoves.clear();
            TryCards();
            TryAbilities();
            if (mMoves.empty() || Upto(4) == 0) Tap(*app().stage->Find("battle_button"));
            else TapMove(mMoves[std::size_t(Upto(int(mMoves.size()) - 1))]);
        }
        mBattle->SetBattleUi(nullptr);
        cSceneMgr::GetInstance().PopStack();
        cBattleMgr::ResetTeams();
    }

private:
    static sceneBattle& Screen() { return *cSceneMgr::GetInstance().Current<sceneBattle>(); }
    void UpdateDisplay() override { if (!mBattle->GameOver) Screen().UpdateDisplay(); }
    cPlayer& Me() { return mBattle->Player(MINE); }
    int Upto(int most) { return std::uniform_int_distribution(0, most)(mChance); }

    void Open(int seed) {
        constexpr int FORGETS_IN_COPIES = 770;          // which cards it forbids
        mChance.seed(unsigned(seed + 1));
        cDeckDef mine = randomDeck(mChance), theirs = randomDeck(mChance);
        for (cDeckDef* deck : {&mine, &theirs}) std::erase(deck->Deck, FORGETS_IN_COPIES);
        auto data = std::make_shared<cBattleData>(mine, theirs);
        data->StartSeed = seed;
        mIsAdvanced = seed % 2;
        player().SetFeatureFlag(eFeatureFlags::BATTLE_CASTING_MODE, int(mIsAdvanced ? eBattleCastingModes::ADVANCED : eBattleCastingModes::BEGINNER));
        cBattleMgr::SetTeams(eTeam(seed / 2 % 2));
        mBattle = cCardBattle::Start(data);
        cSceneMgr::GetInstance().ShowScene(SCENE_TYPE_BATTLE, std::make_shared<scenedataBattle>(mBattle));
        mBattle->SetBattleUi(this);
        for (eTeam team : TEAMS) Screen().ShowHeroEntrance(team);
        Pass(1);
    }

    void CheckFaces() {
        const auto check = [](const char* where, eTeam team, const ui::Node& place, const auto& draw) {
            const auto& shown = *Find<cmpDynamicCard>(place);
            const auto fresh = ui::New<cmpDynamicCard>(true, team, shown.SCALE * 100);
            draw(*fresh);
            EXPECT_EQ(lookOf(*shown.Children().front()), lookOf(*fresh->Children().front())) << nameOf(fresh->CardDef()->DefId) << where << " is out of date";
            fresh->CleanUp();
        };
        for (const auto& slot : All<cmpCreatureSlot>(Screen()))
            if (const cCreatureSlotInst& inst = slot->CreatureSlotInst(); inst.HasLiving())         // corpses look as they did at last
                check(" on the board", inst.At.Team, *slot, [&](cmpDynamicCard& face) { face.UpdateWithCreatureInst(*inst.Creature()); });
        for (const auto& place : All<rdrGearDisplayCard>(Screen()))
            if (const cGearInst* gear = place->GearInst())
                check(" among the gear", gear->Team, *place, [&](cmpDynamicCard& face) { face.UpdateCard(gear->GearDef, {.Gear = gear}); });
        for (const auto& place : All<rdrHandCard>(Screen()))
            if (place->visible) check(" in the hand", MINE, *place, [&](cmpDynamicCard& face) { face.UpdateCard(*place->CardDef, {.InHand = true}); });
    }

    // ---- what lights up
    std::vector<cPlace> Places() {
        std::vector<cPlace> places;
        const auto add = [&](const char* kind, cActionTarget target, ui::Point at, bool isLit) {
            places.push_back({(target.TargetTeam == MINE ? "my " : "their ") + std::string(kind) + " " + std::to_string(target.TargetSlot), target, at, isLit});
        };
        for (const auto& slot : All<cmpCreatureSlot>(Screen()))
            add("slot", cActionTarget::Slot(slot->CreatureSlotInst().At), middleOf(*slot), slot->MouseOverSound != cKivoSounds::NONE);
        for (const auto& place : All<rdrGearDisplayCard>(Screen()))
            if (const cGearInst* gear = place->GearInst())
                add("gear", cActionTarget::Gear(gear->Team, gear->InstId), middleOf(*place), !Find<cmpDynamicCard>(*place)->filters.empty());
        for (const auto& button : All<cmpHeroAbilityBattle>(Screen())) {
            const cHeroAbility& ability = button->Ability();
            if (ability.Team == MINE && ability.AbilityIndex == Me().SelectedHeroAbility) continue;         // has that light anyway
            const auto clips = All<cKivoSwf>(*button);
            add("ability", cActionTarget::Ability(ability.Team, ability.AbilityIndex), middleOf(*button),
                std::ranges::any_of(clips, [](const auto& clip) { return clip->SourceUrl() == "abilitySlot"; }));
        }
        for (const auto& [team, besideGear] : {std::pair(MINE, ui::Point{240, 300}), {otherTeam(MINE), {784, 300}}}) {
            Point(ui::On::Move, besideGear);
            add("hero", cActionTarget::Hero(team), besideGear, app().stage->Hand());
        }
        return places;
    }

    // ---- what the rules take
    bool IsTaken(const cActionPtr& action) {
        manager().CloneCurrentBattle();
        manager().CurrentBattle().AddBattleAction(action);
        manager().CurrentBattle().DoActions();
        manager().ResetBattleToOriginal();
        return action->SuccessfulAction;
    }

    // `make` knows no action for a target that makes no sense.
    void Try(const std::string& name, ui::Point from, const std::vector<cPlace>& places, const std::function<cActionPtr(cActionTarget)>& make) {
        Me().DeSelectCardAndAbility();
        UpdateDisplay();
        for (const cPlace& place : places) {
            const cActionPtr action = make(place.Target);
            const bool isTaken = action && IsTaken(action);
            EXPECT_EQ(place.IsLit, isTaken) << name << " on " << place.Name << (isTaken ? " is dark, but works" : " lights up, but is refused");
            if (isTaken) mMoves.push_back({name + " on " + place.Name, from, place.At, action});
        }
    }

    void TryCards() {
        constexpr std::array CASTING{cBattleAction::CASTING_CREATURE, cBattleAction::CASTING_SPELL, cBattleAction::CASTING_GEAR, cBattleAction::CASTING_RUNE};
        for (const auto& place : All<rdrHandCard>(Screen())) {
            if (!place->visible) continue;
            const cCardDef& card = *place->CardDef;
            const auto& face = *Find<cmpDynamicCard>(*place);
            const std::size_t before = mMoves.size();
            const bool wasLit = face.filters.empty(), isCreature = card.CardType == eCardType::CREATURE;
            Tap(*place);
            const bool isAimed = isCreature || (Me().SelectedSpellInst && Me().SelectedSpellInst->mTargetNeededToCast);
            std::vector<cPlace> places = Places();
            if (!isAimed) places.push_back({"itself", {}, middleOf(*place), face.filters.empty()});
            Try(nameOf(card.DefId), middleOf(*place), places, [&](cActionTarget target) -> cActionPtr {
                if (isAimed == (target.TargetTeam == eTeam::None) || (isCreature && !isSlot(target))) return nullptr;
                if (isCreature && mBattle->Slot({target.TargetTeam, target.TargetSlot}).HasCorpse()) return nullptr;        // never lit, though it may work
                if (card.CardType == eCardType::GEAR || card.CardType == eCardType::WORLD) target = {MINE};
                return std::make_shared<cCastCardBattleAction>(MINE, CASTING[std::size_t(card.CardType)], place->HandIndex(), target);
            });
            EXPECT_TRUE(wasLit || mMoves.size() == before) << nameOf(card.DefId) << " is dark in the hand, but can be played";
        }
    }

    void TryAbilities() {
        for (const auto& button : All<cmpHeroAbilityBattle>(Screen())) {
            const cHeroAbility& ability = button->Ability();
            if (ability.Team != MINE || !button->IsClickable()) continue;
            Tap(*button);
            std::vector<cPlace> places = Places();
            if (!ability.mNeedsTarget) places.push_back({"itself", {}, middleOf(*button), button->Enabled()});
            Try(Me().Hero().HeroDef->GetAbilityName(ability.AbilityIndex + 1), middleOf(*button), places, [&](cActionTarget target) -> cActionPtr {
                if (ability.mNeedsTarget == (target.TargetTeam == eTeam::None)) return nullptr;
                return std::make_shared<cHeroAbilityBattleAction>(MINE, ability.AbilityIndex, target);
            });
        }
    }

    // ---- what a tap does
    void TapMove(const cMove& move) {
        constexpr double CAST_BUTTON_ABOVE = 71;
        const std::size_t before = mBattle->ConvertActionsToString().size();
        const bool isArmedByButton = move.Action->Type == cBattleAction::ABILITY && !mIsAdvanced;
        Tap(move.From);
        if (isArmedByButton) {
            Pass(.6);                                   // it slides out
            Tap(ui::Point{move.From.x, move.From.y - CAST_BUTTON_ABOVE});
        }
        if (!isArmedByButton || move.Action->TargetTeam != eTeam::None) Tap(move.To);
        EXPECT_EQ(mBattle->ConvertActionsToString().substr(before), (before ? "|" : "") + move.Action->ToLogString()) << move.Name << " does something else";
    }

    std::shared_ptr<cCardBattle> mBattle;
    std::minstd_rand mChance;
    bool mIsAdvanced = false;
    std::vector<cMove> mMoves;                          // that the rules take now
};

TEST_F(BattleOffers, what_lights_up_is_what_the_rules_take) {
    const char* const wanted = std::getenv("SHOWN_BATTLES");
    for (int left = wanted ? std::atoi(wanted) : 40; left > 0 && !HasFailure(); --left) {
        SCOPED_TRACE("SHOWN_BATTLES=" + std::to_string(left) + " begins with this battle");
        Play(left);
    }
}

}
