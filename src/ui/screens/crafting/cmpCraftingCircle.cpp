/*
 * Draws the crafting recipe as a ring of seven faction signs around a stone, with the number of
 * essences in use and a line on how many more can be added. The constructor creates all parts
 * once, with the stone and the total hidden, and the other methods then change their picture,
 * text, light or tooltip. ShowStone and ShowAmounts both end in PlaceRemaining, because the line's
 * place depends on which of the two is visible.
 */
#include "cmpCraftingCircle.h"
#include "cResourceMgr.h"
#include "frame/cTooltipMgr.h"
#include "rdrCraftableItem.h"
#include <numbers>

using Look = cQuorvansUiConstants;

static constexpr double MIDDLE_X = 330, MIDDLE_Y = 312, RADIUS = 170;       // of the circle in the background

cmpCraftingCircle::cmpCraftingCircle(std::function<void()> stoneClickedCB)
    : cKivoContainer(Scale(cConstants::GAME_WIDTH), Scale(cConstants::GAME_HEIGHT)) {
    // The order is the order around the ring, beginning at the top and going clockwise.
    constexpr std::array<std::pair<eQuorvans, const char*>, 7> SEATS{{{NONE, "unaligned"}, {LIGHT, "holy"}, {MYSTICAL, "mystical"}, {ANCIENT, "ancient"},
                                                                       {DARK, "undead"}, {ELEMENTAL, "elemental"}, {ALCHEMY, "alchemy"}}};
    constexpr double STONE_X = 275, STONE_Y = 226, BEADS_Y = 1.2, TOTAL_SIZE = 36, REMAINING_SIZE = 18;
    mUiFactory.CreateContainer(0, 0, Width(), Height());
    for (std::size_t seat = 0; seat < SEATS.size(); ++seat) {
        // A seventh of a turn per seat, less a quarter turn to begin at the top. Before scaling,
        // seat 0 is centred at (330, 142) and seat 1, at about -38.6 degrees, near (463, 206).
        const double angle = 2 * std::numbers::pi * double(seat) / double(SEATS.size()) - std::numbers::pi / 2;
        const auto sign = mUiFactory.CreateImage(0, 0, std::string("craft_") + SEATS[seat].second);
        sign->x = Scale(MIDDLE_X + RADIUS * std::cos(angle)) - sign->Width() / 2;
        sign->y = Scale(MIDDLE_Y + RADIUS * std::sin(angle)) - sign->Height() / 2;
        // The other methods look signs up with at(), which throws for a faction that has no seat
        // here.
        mSigns[SEATS[seat].first] = sign;
    }
    // The picture given here is a placeholder for the hidden button; ShowStone puts in the right
    // one before it becomes visible.
    mStone = mUiFactory.CreateImageButton(Scale(STONE_X), Scale(STONE_Y), "stone_6", {.clickCB = [stoneClickedCB](cComponentData&) { stoneClickedCB(); }},
        {.filters = {{Look::DropShadow}}, .name = "stone", .visible = false});
    mStone->AddChildComponent(ui::New<cmpLightBeads>(1, BEADS_Y, Look::COLOR_YELLOW))
        ->SetAlignmentProperties({.hAlign = eKivoHAlign::CENTER, .vAlign = eKivoVAlign::BOTTOM});
    mTotal = mUiFactory.CreateLabelWithStyle(0, 0, Look::LabelStyleGoldKelmScot, Scale(TOTAL_SIZE), {.text = "0"}, {.visible = false});
    mRemaining = mUiFactory.CreateLabelWithStyle(0, 0, Look::LabelStyleHeaderKomika, Scale(REMAINING_SIZE));
}

void cmpCraftingCircle::ShowStone(int stoneDefId) {
    const std::string stone = "stone_" + std::to_string(stoneDefId);
    mStone->SetTooltip(cTooltipMgr::CreateTitleTextTooltip(L(stone + "_name"), L(stone + "_description")));
    mStone->SetBitmap(eKivoButtonState::NORMAL, cResourceMgr::GetInstance().getBitmapAsset(stone));
    mStone->visible = true;
    PlaceRemaining();
}

void cmpCraftingCircle::ShowAmounts(int total, int remaining) {
    constexpr double TOTAL_MIDDLE = 357, REMAINING_SIZE = 18, REMAINING_WIDTH = 190;
    mTotal->SetText(std::to_string(total));
    // Centred after the text is set, since the width changes with the digits.
    mTotal->x = Scale(MIDDLE_X) - mTotal->Width() / 2;
    mTotal->y = Scale(TOTAL_MIDDLE) - mTotal->Height() / 2;
    // A total of 0 is hidden, which also lets the line below move up.
    mTotal->visible = total > 0;
    cQuorvansKivoFactory::SetFittingText(*mRemaining, remaining > 0 ? replaceFirst(L("crafting_max_essences_text"), "[MaxEssence]", std::to_string(remaining))
        : L("crafting_essences_maxed_text"), Scale(REMAINING_SIZE), Scale(REMAINING_WIDTH));
    PlaceRemaining();
}

// In the middle while it is empty, then below what is there.
void cmpCraftingCircle::PlaceRemaining() {
    constexpr double EMPTY = 335, BELOW_STONE = 357, BELOW_TOTAL = 391;
    mRemaining->x = Scale(MIDDLE_X) - mRemaining->Width() / 2;
    // A visible total decides first, with or without a stone: 391. A stone alone gives 357, and
    // neither gives 335.
    mRemaining->y = Scale(mTotal->visible ? BELOW_TOTAL : mStone->visible ? BELOW_STONE : EMPTY) - mRemaining->Height() / 2;
}

void cmpCraftingCircle::Light(eQuorvans faction, bool on) {
    // The old filters are dropped first, so lighting a sign twice does not add up, and switching
    // off is just the clearing.
    mSigns.at(faction)->filters.clear();
    if (on) mSigns.at(faction)->filters = {Look::GetSolidColorMatrixFilter(Look::COLOR_WHITE)};
}

void cmpCraftingCircle::ExplainShare(eQuorvans faction, double share) {
    const std::string id(textOf(faction)), title = L("quorvan_name_" + toLower(id)), text = replaceFirst(L("crafting_quorvan_chance"), "[Chance]", percentText(share));
    mSigns.at(faction)->SetTooltip(ui::New<cmpSimpleTitleTextTooltip>(title, Look::GetQuorvanFontColor(id), Look::GetQuorvanStrokeColor(id), text));
}

// Does not call PlaceRemaining, so the line moves at the next ShowAmounts.
void cmpCraftingCircle::Clear() {
    mStone->visible = false;
    for (const auto& [faction, sign] : mSigns) {
        Light(faction, false);
        ForgetShare(faction);
    }
}
