/*
 * Offers a row of closed chests, sends the number of the one that is clicked, and once the answer
 * comes puts a second row in its place that shows what each chest held. The constructor draws the
 * panel, the texts and the first row. ChestClickedCB then locks the popup until OnOpenChestCB has
 * the contents. Both rows go through ShowRow, and the later change of texts goes through Fade,
 * timed so that new lines appear where old ones vanish.
 */
#include "cmpChestPopup.h"
#include "cGameError.h"
#include "cTimeMgr.h"
#include "cUtils.h"
#include "frame/shortcuts.h"
#include "popups/cmpDailyChest.h"
#include "rewardLook.h"

using Look = cQuorvansUiConstants;
using ui::Ref;

static constexpr ui::Rect ENERGY_LINE{77, 112, 500, 40}, LAST_LINE{77, 312, 500, 30};
static constexpr double FADE_TIME = .26;

// Gives the node's own chest data, not a copy. A node of another type ends the constructor with an
// error that names its id, before any text or chest is drawn.
static const cNodeChestData& chestsOf(const cWorldMapNode& node) {
    if (const auto* chests = node.Data<cNodeChestData>()) return *chests;
    throw cGameError("Invalid node type, expected chest node.", {{"functionName", "cmpChestPopup.cmpChestPopup"}, {"defId", node.DefId}});
}

cmpChestPopup::cmpChestPopup(const cWorldMap& map, const cWorldMapNode& node, std::function<void()> closedCB)
    : cmpCampaignPopup({.SecondsAlone = .95 * UP, .EaseAlone = ui::ease::BackOut(1)}), mMapDef(map), mNodeDef(node), mClosedCB(std::move(closedCB)),
      mPanel(mMainContainer->AddChildComponent(mUiFactory.CreateImage(0, 0, "campaign_popup_small"))) {
    const cNodeChestData& chests = chestsOf(node);
    Write(*mPanel, {157, 13, 340, 44}, Look::LabelStyleHeaderKelmScot, 34, {L("chest_node_popup_title")});
    AddCloseButton(*mPanel, {608, 30}, [this] { Close(mClosedCB); });
    Write(*mPanel, {77, 76, 500, 30}, Look::LabelStyleBodyKomika, 24, {L("chest_node_popup_youve_found_text")});
    CreateEnergyLine(chests.ChestEnergyCost);
    CreateChests(chests.NumChests);
    mChooseLine = Write(*mPanel, LAST_LINE, Look::LabelStyleBodyKomika, 22, {L("chest_node_popup_choose_wisely_text")});
    PlaceBelow(mPanel);
}

void cmpChestPopup::CreateEnergyLine(int cost) {
    constexpr double FONT_SIZE = 22;
    const std::string text = replaceFirst(ReplaceClickText(L("chest_node_popup_click_chest_text")), "[energy]", std::to_string(cost));
    auto icon = mUiFactory.CreateImage(0, 0, "icon_energy", {.bitmapDataScale = .9});
    auto pieces = mUiFactory.CreateLabelIconArray(text, {"icon"}, {icon}, Look::LabelStyleBodyKomika, Scale(FONT_SIZE));
    for (const auto& piece : pieces) piece->SetVerticalAlignment(eKivoVAlign::CENTER);
    mEnergyLine = mPanel->AddChildComponent(ui::New<cKivoHGroup>(std::move(pieces)));
    mEnergyLine->x = Scale(ENERGY_LINE.x) + (Scale(ENERGY_LINE.w) - mEnergyLine->Width()) / 2;
    mEnergyLine->y = Scale(ENERGY_LINE.y) + (Scale(ENERGY_LINE.h) - mEnergyLine->Height()) / 2;
}

// Takes the row before it off the panel, so the opened chests replace the closed ones. The place
// can only be worked out once the new group exists, because its width comes from the chests in it.
void cmpChestPopup::ShowRow(cKivoGroup::cElements chests) {
    constexpr double TOP = 190, GAP = 38;
    discard(mChests);
    mChests = mPanel->AddChildComponent(ui::New<cKivoHGroup>(std::move(chests), Scale(GAP)));
    mChests->x = (mPanel->Width() - mChests->Width()) / 2;
    mChests->y = Scale(TOP);
}

void cmpChestPopup::CreateChests(int number) {
    cKivoGroup::cElements chests;
    // Each button keeps its own number, counted from 0. The same number is sent as the choice and
    // later compared with the position in the contents, so the order of the chests must stay the
    // same in both rows.
    for (int chest = 0; chest < number; ++chest)
        chests.push_back(mUiFactory.CreateImageButton(0, 0, "chest_closed", {.clickCB = [this, chest](cComponentData&) { ChestClickedCB(chest); }},
            {.mouseClickSound = cKivoSounds::MOUSE_DEFAULT_CLICK, .mouseOverSound = cKivoSounds::MOUSE_DEFAULT_MOUSEOVER, .name = "chest_" + std::to_string(chest)}));
    ShowRow(std::move(chests));
}

void cmpChestPopup::ChestClickedCB(int chest) {
    // Nothing inside the popup can be clicked while the answer is awaited, neither a second chest
    // nor the close button. OnOpenChestCB lifts this.
    pointerChildren = false;
    campaign().SendOpenChest(mMapDef.DefId, mNodeDef.DefId, chest).Then(Bind([this, chest](const std::vector<cBattleReward>& contents) { OnOpenChestCB(contents, chest); }));
}

// ---- what was in them

static cJson asPrize(const cBattleReward& reward) {     // as the widget takes it
    // For money and energy the value is the amount, for other rewards it is the id of the thing.
    // So 5 energy become value 5 and amount 5, and a single stone with id 12 becomes value 12 and
    // amount 1.
    const bool isCounted = isMoney(reward) || reward.Type == cBattleReward::TYPE_ENERGY;
    return {{"type", reward.Type}, {"value", isCounted ? reward.Amount : reward.DefId}, {"amount", reward.Amount}};
}

void cmpChestPopup::OnOpenChestCB(const std::vector<cBattleReward>& contents, int chosen) {
    constexpr double FIRST = .2;
    showEnergyLeft();
    pointerChildren = true;
    cKivoGroup::cElements chests;
    std::vector<Ref<cmpDailyChest>> opened;
    for (std::size_t i = 0; i < contents.size(); ++i) {
        // Each chest is kept twice: the row takes over one list as plain elements, and the other
        // still knows them as daily chests when they are opened and filled below.
        auto chest = opened.emplace_back(ui::New<cmpDailyChest>(nullptr, false));
        // Only stones and essences get their names written beneath. The label is 32 units wider
        // than the chest and starts 16 to its left, so it sticks out equally on both sides.
        const bool hasName = contents[i].Type == cBattleReward::TYPE_STONE || contents[i].Type == cBattleReward::TYPE_ESSENCE;
        if (hasName)
            chest->AddChildComponent(mUiFactory.CreateLabelIn({-Scale(16), Scale(cmpDailyChest::HEIGHT), Scale(cmpDailyChest::WIDTH + 32), Scale(20)},
                Look::LabelStyleBodyKomika, Scale(17), {.text = rewardName(contents[i]), .textAlign = ui::TextStyle::Centre}));
        chests.push_back(chest);
    }
    ShowRow(std::move(chests));
    for (std::size_t i = 0; i < opened.size(); ++i) {
        // Only the chosen chest is told to open, and that before it gets its reward. The others
        // get theirs too, so that the player sees what was missed.
        if (int(i) == chosen) opened[i]->OpenChest();
        opened[i]->SetReward(asPrize(contents[i]));
    }

    // Both old lines start to fade at .2 seconds and are gone at .46. The new ones start at .2 +
    // .8 * .26 = .408, so they overlap for the last fifth, and the button follows at .46. The new
    // texts use the same two rectangles as the old, which is why the old have to go.
    Fade(mEnergyLine, false, FIRST);
    Fade(mChooseLine, false, FIRST);
    Fade(Write(*mPanel, ENERGY_LINE, Look::LabelStyleGoldKelmScot, 34, {L("chest_node_popup_nice_choice_text")}), true, FIRST + .8 * FADE_TIME);
    // Read from the node's record when the answer is there. With no waiting time left, the last
    // line stays empty.
    const std::int64_t left = recordOf(mMapDef, mNodeDef).CooldownTime() - cGlobals::TimeMgr->CurrentTime();
    if (left > 0)
        Fade(Write(*mPanel, LAST_LINE, Look::LabelStyleBodyKomika, 22, {replaceFirst(L("chest_node_popup_come_back_text"), "[time]", ConvertSecondsToHMString(left))}),
             true, FIRST + .8 * FADE_TIME);
    Fade(AddButton(*mPanel, {252, 352}, Look::BUTTON_SIZE_60_150, "okay", L("okay"), [this] { Close(mClosedCB); }), true, FIRST + FADE_TIME);
}

void cmpChestPopup::Fade(Ref<cKivoComponent> part, bool in, double delay) {
    // The start value is set at once and not after the delay, so that a part which is to appear
    // stays unseen while it waits. Fading in runs from 0 to 1, fading out from 1 to 0.
    part->alpha = !in;
    timer().Animate(part, FADE_TIME).To<&Node::alpha>(in).Delay(delay);
}
