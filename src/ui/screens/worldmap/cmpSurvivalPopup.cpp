/*
 * Builds the window for a survival run in one go, from the constructor: title, flags, deck rules,
 * deck tile and battle button go onto one panel, and the leaderboard stands beside it. The figures
 * come from two sources, the player's record of the node and the node's own battle data. This
 * class reads them only while it makes the parts, so a later change of energy, deck or record
 * needs a new popup. What the player decides leaves through the two callbacks: the deck selector
 * gets the first one, the battle button calls the second.
 */
#include "cmpSurvivalPopup.h"
#include "cDeckRules.h"
#include "cPlayerDataMgr.h"
#include "cmpBattleButton.h"
#include "cmpSurvivalLeaderboard.h"
#include "frame/shortcuts.h"
#include "popups/cmpCurrentDeck.h"
#include "popups/cmpDeckSelectorPopup.h"

using Look = cQuorvansUiConstants;

// Paper takes a colour where it is white: its own tone is counted out.
static ui::ColourTransform dyed(std::uint32_t colour) {
    // Each channel is divided by the paper's own, so a pixel in exactly this tone comes out as the
    // wanted colour. For 0xD40005 red is multiplied by 212/234, about .91, green by 0 and blue by
    // 5/184, about .03. A factor may exceed 1: blue 255 gives 255/184, about 1.39.
    constexpr std::uint32_t PAPER = 0xEADBB8;
    const auto part = [colour](int shift) { return float(colour >> shift & 255) / float(PAPER >> shift & 255); };
    return {.mul = {part(16), part(8), part(0), 1}};
}

// The node must be a battle node with survival data, as both are dereferenced without a check. Map
// and node are kept as references and have to outlive the popup.
cmpSurvivalPopup::cmpSurvivalPopup(const cWorldMap& map, const cWorldMapNode& node, std::function<void(const std::string&)> deckSelectedCB, std::function<void()> battleCB)
    : cmpCampaignPopup({.SecondsAlone = UP, .EaseAlone = ui::ease::BackOut(1)}), mMapDef(map), mNodeDef(node), mBattle(*node.Data<cNodeBattleData>()),
      mDeckSelectedCB(std::move(deckSelectedCB)), mBattleCB(std::move(battleCB)) {
    // Both texts are found by the run's number: run 7 reads "survival_7_name" and
    // "survival_7_description". The title is built from the variable declared just before it, so
    // their order matters.
    const std::string run = "survival_" + std::to_string(mBattle.SurvivalData->SurvivalDefId), title = L(run + "_name");
    auto both = mMainContainer->AddChildComponent(ui::New<cKivoContainer>(Scale(1014), Scale(605)));
    auto panel = both->AddChildComponent(mUiFactory.CreateImage(0, 0, "campaign_popup_challenge"));
    Write(*panel, {190, 12, 394, 44}, Look::LabelStyleHeaderKelmScot, 34, {title});
    Write(*panel, {190, 74, 394, 68}, Look::LabelStyleBodyKomika, 20, {.Text = L(run + "_description"), .Wraps = true});
    CreateFlags(*panel);
    Write(*panel, {137, 266, 500, 30}, Look::LabelStyleGoldKelmScot, 24, {replaceFirst(L("survival_popup_rules"), "[name]", title)});
    Write(*panel, {137, 298, 500, 92}, Look::LabelStyleBodyKomika, 20,
        {.Text = mBattle.DeckRules().GetFormattedRules(player().GetCampaignDeck().get()), .Wraps = true, .IsHtml = true});
    CreateDeck(*panel);
    CreateBattleButton(*panel);
    auto board = both->AddChildComponent(ui::New<cmpSurvivalLeaderboard>(map, node));
    // The board is 258 wide and 557 high, so from here it reaches exactly to the container's
    // corner: 756 + 258 = 1014 and 48 + 557 = 605. Change one of these sizes and the others must
    // follow.
    board->x = Scale(756), board->y = Scale(48);
    AddCloseButton(*both, {969, 4}, [this] { Close(); });
    PlaceBelow(both);
}

// ---- how far he is

void cmpSurvivalPopup::CreateFlags(cKivoComponent& panel) {
    constexpr double LEFT = 110, RIGHT = 664, TOP = 146, END = 24;
    const auto rod = [&](double x, const char* name) { return panel.AddChildComponent(mUiFactory.CreateImage(Scale(x), Scale(TOP), name)); };
    auto middle = rod(LEFT + END, "rod_center");
    // Only the middle piece is stretched, to fill what the two ends leave: 664 - 110 - 2 * 24 =
    // 506 units.
    middle->scaleX = Scale(RIGHT - LEFT - 2 * END) / middle->Width();
    rod(LEFT, "rod_endL");
    rod(RIGHT - END, "rod_endR");

    const auto& run = recordOf(mMapDef, mNodeDef).NodeData;
    // A player without data for this node gets the second argument instead.
    const auto number = [&run](cMapNodeData::eIndex index, int otherwise) { return run ? run->GetParam(index) : otherwise; };
    const cSurvivalRewardData* next = mBattle.SurvivalData->NextReward(number(cMapNodeData::DATA_SURVIVAL_MAX_REWARD, 1));
    CreateFlag(panel, 205, "survival_popup_current_level", number(cMapNodeData::DATA_SURVIVAL_CURRENT_LEVEL, 0), "thumb_small", 0xD40005);
    // The fallback covers a record without data, the maximum a stored 0: in both cases the flag
    // shows level 1.
    CreateFlag(panel, 328, "survival_popup_check_point", std::max(number(cMapNodeData::DATA_SURVIVAL_LAST_CHECKPOINT, 1), 1), "check_small", 0x1FAFFF);
    // No further reward is passed on as -1, which CreateFlag shows as "--". A real 0 still appears
    // as 0.
    CreateFlag(panel, 451, "survival_popup_next_reward", next ? next->Level : -1, "chest_small", 0xF0C500);
}

void cmpSurvivalPopup::CreateFlag(cKivoComponent& panel, double left, const char* textKey, int number, const char* icon, std::uint32_t colour) {
    constexpr double TOP = 166, WIDTH = 118, HEIGHT = 79, ICON_MIDDLE_X = 30, ICON_MIDDLE_Y = 50;
    auto flag = panel.AddChildComponent(ui::New<cKivoContainer>(Scale(WIDTH), Scale(HEIGHT)));
    flag->x = Scale(left), flag->y = Scale(TOP);
    auto paper = flag->AddChildComponent(mUiFactory.CreateImage(0, 0, "note_paper"));
    paper->scaleX = flag->Width() / paper->Width(), paper->scaleY = flag->Height() / paper->Height();
    paper->colour = dyed(colour);
    flag->filters = {Look::DropShadow};
    Write(*flag, {5, 4, 108, 22}, Look::LabelStyleHeaderKelmScot, 17, {L(textKey)});
    auto sign = flag->AddChildComponent(mUiFactory.CreateImage(0, 0, icon));
    // Icons are placed by their middle, so pictures of different sizes line up from flag to flag.
    sign->x = Scale(ICON_MIDDLE_X) - sign->Width() / 2, sign->y = Scale(ICON_MIDDLE_Y) - sign->Height() / 2;
    Write(*flag, {52, 24, 60, 16}, Look::LabelStyleHeaderKomika, 13, {L("survival_popup_level")});
    Write(*flag, {52, 38, 60, 36}, Look::LabelStyleHeaderKelmScot, 32, {number < 0 ? "--" : std::to_string(number)});
}

// ---- the deck

void cmpSurvivalPopup::CreateDeck(cKivoComponent& panel) {
    constexpr double SMALLER = .75;
    auto tile = panel.AddChildComponent(ui::New<cmpCurrentDeck>(player().GetCampaignDeck(), cCurrentDeckOptions{
        .ChallengeRules = &mBattle.DeckRules(),
        .ClickOverride = [this] {                       // this popup ends with that
            cKivoSounds::Play(cKivoSounds::MOUSE_DEFAULT_CLICK);
            popups().ShowGenericKivoComponentPopup(ui::New<cmpDeckSelectorPopup>(cDeckSelectorPopupData{.DeckSelectedCB = mDeckSelectedCB}));
        },
        .EditDeckClickCB = [] { popups().CloseGenericKivoComponentPopup(); }}));
    tile->name = "edit_deck";
    tile->scaleX = tile->scaleY = SMALLER;
    tile->x = Scale(274), tile->y = Scale(396);
}

void cmpSurvivalPopup::CreateBattleButton(cKivoComponent& panel) {
    // The price depends on whether the player has completed the node before, so the record is
    // asked first.
    const int cost = mNodeDef.EnergyCost(recordOf(mMapDef, mNodeDef).IsCompleted());
    auto button = panel.AddChildComponent(ui::New<cmpBattleButton>(cost, [this](cComponentData&) {
        cKivoSounds::Play(cKivoSounds::MOUSE_DEFAULT_CLICK);
        // Shuts off the popup's children before the callback runs, so that a second click cannot
        // start the battle twice.
        pointerChildren = false;
        mBattleCB();
    }));
    button->x = Scale(293), button->y = Scale(486);
    // Energy equal to the cost is enough: with 5 left, a battle for 5 can start. The deck must
    // also pass this node's rules.
    button->SetEnabled(player().Energy() >= cost && mBattle.DeckRules().IsDeckValid(*player().GetCampaignDeck()).IsValid());
}
