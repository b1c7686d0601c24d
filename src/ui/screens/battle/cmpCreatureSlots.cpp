#include "cmpCreatureSlots.h"
#include "cBattleMgr.h"
#include "frame/shortcuts.h"
#include "targets.h"

// From the board's middle to a slot. The middle one stands back.
static double distance(int slot) { return slot == 1 ? 48 : 14; }

cmpCreatureSlots::cmpCreatureSlots(eTeam team, cCreatureSlotMgr& slots, bool leftSide, cSlotClickCB slotClickCB, std::function<void()> redrawCB)
    : cBattleWidget(CMP_WIDTH, CMP_HEIGHT), mTeam(team), mLeftSide(leftSide), mSlotClickCB(std::move(slotClickCB)), mRedrawCB(std::move(redrawCB)) {
    constexpr double GAP = 7;
    for (cCreatureSlotInst& slotInst : slots.GetTeamSlots(team)) {
        const int number = slotInst.At.Slot;
        auto slot = ui::New<cmpCreatureSlot>(slotInst, [this](cmpCreatureSlot& tapped) { SlotClicked(tapped); });
        slot->SetAlignmentProperties({.hAlign = leftSide ? eKivoHAlign::RIGHT : eKivoHAlign::LEFT, .left = distance(number),
                                      .right = distance(number), .top = number * (cmpCreatureSlot::CMP_HEIGHT + GAP), .vAlign = eKivoVAlign::TOP});
        mSlots.push_back(mMainContainer->AddChildComponent(slot));
        const auto floats = mFloats->Add(slot->Floats());               // they rise over the next slot, which takes taps there
        floats->x = slot->x, floats->y = slot->y;
    }
}

void cmpCreatureSlots::CleanUp() {
    mSlots.clear();
    DeselectCreatureSlot();
    mSlotClickCB = nullptr;
    mRedrawCB = nullptr;
    cBattleWidget::CleanUp();
}

void cmpCreatureSlots::DeselectCreatureSlot() {
    if (auto slot = std::exchange(sSelected, {}).Get()) slot->SetSelected(false);
}

void cmpCreatureSlots::SlotClicked(cmpCreatureSlot& tapped) {
    const ui::Ref<cmpCreatureSlot> previous = sSelected.Get();
    if (tapped.TutorialWaitingForSlotClick)             // one tap is enough
        for (auto& slot : mSlots) slot->TutorialWaitingForSlotClick = slot.get() == &tapped;
    const auto slotClickCB = mSlotClickCB;
    const bool maySelect = !slotClickCB || slotClickCB(tapped);
    if (CleanedUp()) return;                            // the tap may have ended the battle
    if (tapped.MouseOverSound != cKivoSounds::NONE) cKivoSounds::Play(cKivoSounds::MOUSE_DEFAULT_CLICK);
    DeselectCreatureSlot();
    if (maySelect && previous != &tapped && mTeam == cBattleMgr::MY_TEAM) SelectOrMoveTo(tapped, previous);
    if (auto redrawCB = mRedrawCB) redrawCB();
}

void cmpCreatureSlots::SelectOrMoveTo(cmpCreatureSlot& tapped, const ui::Ref<cmpCreatureSlot>& previous) {
    if (tapped.CreatureSlotInst().Creature()) {
        sSelected = &tapped;
        tapped.SetSelected(true);
    } else if (cConstants::FEATURE_ENABLED_MOVE_CREATURES && previous && previous->CreatureSlotInst().HasLiving()) {
        runAction(std::make_shared<cMoveCreatureBattleAction>(mTeam, previous->CreatureSlotInst().At.Slot, tapped.CreatureSlotInst().At.Slot));
    }
}

void cmpCreatureSlots::UpdateCardSlots(const cPlayer& current) {
    for (auto& slot : mSlots) slot->UpdateDisplay(mIsLocked ? slot->IsAwaited() : canTarget(current, slot->CreatureSlotInst()));
}

// ---- attacks

void cmpCreatureSlots::Slide(int slot, double forward, std::function<void()> done) {
    constexpr double DELAY = .01;                       // the margin moves, because redraws place the slot by it
    auto tween = timer().Animate(mSlots.at(std::size_t(slot)), cConstants::BATTLE_CARD_SLIDE_DURATION);
    if (mLeftSide) tween.To<&cKivoComponent::Right, &cKivoComponent::SetRight>(distance(slot) - forward);
    else tween.To<&cKivoComponent::Left, &cKivoComponent::SetLeft>(distance(slot) - forward);
    tween.Delay(DELAY).Done(std::move(done));
}

void cmpCreatureSlots::PrepareCreatureAttack(int slot, std::function<void()> done) {
    constexpr double FORWARD = 40;
    Slide(slot, FORWARD, std::move(done));
}

void cmpCreatureSlots::CompleteCreatureAttack(int slot, std::function<void()> done) { Slide(slot, 0, std::move(done)); }

// ---- who takes taps

static void setClickEnabled(cmpCreatureSlot& slot, bool enabled) { slot.pointer = slot.pointerChildren = enabled; }

void cmpCreatureSlots::SetClickEnabled(bool enabled) {
    for (auto& slot : mSlots) setClickEnabled(*slot, enabled && (!mIsLocked || slot->IsAwaited()));
}

void cmpCreatureSlots::Lock() {
    mIsLocked = true;
    for (auto& slot : mSlots) slot->EndWaits();
    SetClickEnabled(false);
}

cmpCreatureSlot& cmpCreatureSlots::EnableOnly(int slot) {
    SetClickEnabled(false);
    setClickEnabled(*mSlots.at(std::size_t(slot)), true);
    return *mSlots[std::size_t(slot)];
}

void cmpCreatureSlots::SetTutorialWaitingForSlotClick(int number) {
    if (number >= 0) {
        EnableOnly(number).TutorialWaitingForSlotClick = true;
        return;
    }
    for (auto& slot : mSlots) {
        slot->TutorialWaitingForSlotClick = !slot->CreatureSlotInst().Creature();
        setClickEnabled(*slot, slot->TutorialWaitingForSlotClick);
    }
}

void cmpCreatureSlots::SetTutorialWaitingForDefend(int slot) { EnableOnly(slot).TutorialWaitingDefend = true; }
void cmpCreatureSlots::SetTutorialWaitingForRemoveCorpse(int slot) { EnableOnly(slot).TutorialWaitingForRemoveCorpse = true; }
