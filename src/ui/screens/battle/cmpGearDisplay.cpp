#include "cmpGearDisplay.h"
#include "cBattleMgr.h"
#include "cScrollingText.h"
#include "cUtils.h"
#include "targets.h"

cmpGearDisplay::cmpGearDisplay(const cGearMgr& gear, eTeam team, bool leftSide, std::function<void(cGearInst&)> gearClickCB)
    : cBattleWidget(CMP_WIDTH, CMP_HEIGHT), mGear(gear), mTeam(team), mGearClickCB(std::move(gearClickCB)) {
    constexpr int ROWS = 5, COLUMNS = 4;
    constexpr double GAP = 6;
    auto rows = std::make_shared<std::vector<cKivoRow>>();
    for (int i = 0; i < MAX_GEAR_DISPLAYS; ++i) rows->push_back(mRows.emplace_back(std::make_shared<rGearDisplayData>(nullptr, false, team)));
    mGrid = mUiFactory.CreateVGrid(0, 0, RendererClass<rdrGearDisplayCard>(), rows, ROWS, COLUMNS,
        {.fillFromRight = !leftSide, .hGap = GAP, .mouseClickRendererCB = [this](cComponentData& data) {
            cGearInst* tapped = static_cast<const rdrGearDisplayCard&>(*data.RendererInstance).GearInst();
            if (auto callback = mGearClickCB; callback && tapped) callback(*tapped);
        }, .vGap = GAP});
}

void cmpGearDisplay::CleanUp() {
    mGearClickCB = nullptr;
    mGrid = nullptr;
    cBattleWidget::CleanUp();
}

void cmpGearDisplay::UpdateDisplay() {
    if (CleanedUp()) return;
    const cPlayer& current = manager().CurrentBattle().CurrentPlayer();
    const auto& gear = mGear.GetAllGearForTeam(mTeam);
    for (std::size_t i = 0; i < mRows.size(); ++i) {
        cGearInst* shown = i < gear.size() ? gear[i] : nullptr;
        if (shown) FloatMessages(*shown, int(i));
        mRows[i]->GearInst = shown;
        mRows[i]->TargetHighlighted = shown && canTarget(current, *shown);
        mGrid->AllChildren()[i]->Redraw();
    }
}

// Each card's messages start from a band of their own, and below those that still rise.
void cmpGearDisplay::FloatMessages(cGearInst& gear, int position) {
    constexpr double BAND = rdrGearDisplayCard::HEIGHT - 31, FONT_SIZE = 32;
    for (auto& messages = gear.UIMessagesToDisplay; !messages.empty(); messages.pop_back())
        mFloats->Add(ui::New<cScrollingText>(messages.back(), RandomPart() * rdrGearDisplayCard::WIDTH,
                                             (RandomPart() + position) * BAND + double(mFloats->Children().size()) * FONT_SIZE,
                                             cQuorvansUiConstants::COLOR_WHITE, cQuorvansUiConstants::COLOR_BLACK, FONT_SIZE));
}
