#include "cmpFriendList.h"

using Look = cQuorvansUiConstants;

static rFriendListEntryData& entry(const cKivoRow& row) { return static_cast<rFriendListEntryData&>(*row); }

// As in 16-bit code units: whatever takes two of them comes before the last ones that take one.
static int compareNames(const std::string& a, const std::string& b) {
    const auto [inA, inB] = std::ranges::mismatch(a, b);
    if (inA == a.end() || inB == b.end()) return int(inB == b.end()) - int(inA == a.end());
    constexpr unsigned char TWO_UNITS = 0xF0, PRIVATE = 0xEE;       // first bytes of such characters
    const auto rank = [](char byte) { const auto value = static_cast<unsigned char>(byte); return value >= TWO_UNITS ? PRIVATE - .5 : value; };
    return rank(*inA) < rank(*inB) ? -1 : 1;
}

cmpFriendList::cmpFriendList(const cPortalPlayers& friends, int rows, double height, double labelY, cChangedCB changedCB, cFilter filter)
    : cKivoContainer(Scale(WIDTH), Scale(labelY + LABEL_HEIGHT)), mChangedCB(std::move(changedCB)) {
    constexpr double NEARER = -30;                      // of the scroll bar
    constexpr std::uint32_t GROUND = 0xFFF8E2, EDGE = 0x7D5F36;
    mUiFactory.CreateContainer(0, 0, Width(), Height());
    mUiFactory.CreateRectangle(0, 0, Scale(WIDTH), Scale(height), {.fillAlpha = .5, .fillColor = GROUND, .outlineColor = EDGE, .outlineThickness = 1});
    const auto entries = std::make_shared<std::vector<cKivoRow>>();
    for (const auto& each : friends)
        entries->push_back(std::make_shared<rFriendListEntryData>(int(entries->size()), each, [this](rdrFriendListEntry&) { ShowSelection(); }));
    mGrid = mUiFactory.CreateSmoothGrid(0, 0, rows, 1, RendererClass<rdrFriendListEntry>(), entries, {.scrollBarOffset = Scale(NEARER), .useScrollBar = true}, {.name = "list"});
    mGrid->SetFilterFunction([filter = std::move(filter)](const rKivoBase& row) {
        return !filter || filter(*static_cast<const rFriendListEntryData&>(row).FriendData);
    });
    mGrid->SetSortFunction([](const rKivoBase& a, const rKivoBase& b) {
        const auto name = [](const rKivoBase& row) -> const std::string& { return static_cast<const rFriendListEntryData&>(row).FriendData->UserName; };
        return compareNames(name(a), name(b));
    });
    Renumber();
    mLabel = mUiFactory.CreateLabelWithStyle(0, 0, Look::LabelStyleBodyKelmScot, Scale(20), {.maxTextWidth = int(Scale(WIDTH)), .textAlign = ui::TextStyle::Centre});
    ShowSelection();
    mLabel->y = Scale(labelY) + (Scale(LABEL_HEIGHT) - mLabel->Height()) / 2;
}

void cmpFriendList::Refresh() {
    mGrid->ApplyFilterAndSortFunctions();
    Renumber();
}

void cmpFriendList::Renumber() {
    int place = 0;
    for (const cKivoRow& row : *mGrid->FilteredData()) entry(row).RowIndex = place++;
    UpdateRows();
}

void cmpFriendList::UpdateRows() {
    for (const auto& row : mGrid->VisibleChildren()) static_cast<rdrFriendListEntry&>(*row).Update();
}

void cmpFriendList::SelectAll() {
    for (const cKivoRow& row : *mGrid->FilteredData()) entry(row).Selected = true;
    UpdateRows();
    ShowSelection();
}

cPortalPlayers cmpFriendList::Selected() const {
    cPortalPlayers selected;
    for (const cKivoRow& row : *mGrid->AllData())
        if (entry(row).Selected) selected.push_back(entry(row).FriendData);
    return selected;
}

void cmpFriendList::ShowSelection() {
    const int selected = int(std::ranges::count_if(*mGrid->AllData(), [](const cKivoRow& row) { return entry(row).Selected; }));
    mLabel->SetText(selected ? replaceFirst(L("friend_invite_popup_friends_selected_text"), "[Num]", std::to_string(selected))
                             : L("friend_invite_popup_nobody_selected_text"));
    mChangedCB(selected);
}
