/*
 * Draws one place of the map and keeps its look in step with the player's record. The constructor
 * builds the image and its layers and then calls Redraw, which may be called again whenever the
 * record changes: flags remember which one-time changes of picture were made. A cooldown adds a
 * listener that writes the remaining time onto the badge each second. Pointer events on the image
 * pass through here first, for zoom, badge text and energy warning, and then reach the owner
 * through the callbacks; a click gets there only if neither cooldown nor lack of energy stops it.
 */
#include "cmpWorldMapNode.h"
#include "cPlayerDataMgr.h"
#include "cResourceMgr.h"
#include "cTimeMgr.h"
#include "cUtils.h"
#include "frame/cTooltipMgr.h"
#include "frame/shortcuts.h"
#include "popups/cmpOutOfEnergyPopup.h"

using enum eKivoButtonState;
using Look = cQuorvansUiConstants;
using ui::Ref;

static ui::BitmapRef bitmapOf(const std::string& name) { return cResourceMgr::GetInstance().getBitmapAsset(name); }

// Taps beside the icon still hit the node.
class cTouchArea : public cKivoComponent {
public:
    // Draws nothing of its own. It just reports a square as its bounds, which widens the area of
    // the image it is added to.
    explicit cTouchArea(double size) : mSize(size) {}
private:
    ui::Rect OwnBounds() const override { return {0, 0, mSize, mSize}; }
    const double mSize;
};

static ui::Point sizeOf(const std::string& picture) {
    const auto bitmap = bitmapOf(picture);
    // A picture that can't be found gives a size of 0 by 0, and so a node without extent, instead
    // of a null access.
    return bitmap ? ui::Point{bitmap->Width(), bitmap->Height()} : ui::Point{};
}

// The size comes from the node's own icon even while the inactive picture is shown, so place and
// zoom stay the same when it is unlocked.
cmpWorldMapNode::cmpWorldMapNode(const cWorldMap& map, const cWorldMapNode& node, cCallbacks callbacks)
    : cKivoContainer(sizeOf(node.IconName).x, sizeOf(node.IconName).y), mMapDef(map), mNodeDef(node), mCallbacks(std::move(callbacks)),
      mBehind(mUiFactory.CreateContainer(0, 0, Width(), Height(), {.mouseChildren = false, .mouseEnabled = false})) {
    // The map gives the middle of the place, the component needs its corner. For a node 40 wide at
    // 500, with a scale of 1, x becomes 480. Zoom counts from this point, so it has to be set
    // before the pointer can do anything.
    mStart = {Scale(node.GlobalX()) - Width() / 2, Scale(node.GlobalY()) - Height() / 2};
    x = mStart.x, y = mStart.y;
    name = "node_" + std::to_string(node.DefId);

    auto middle = mUiFactory.CreateContainer(0, 0, Width(), Height());
    mImage = mUiFactory.CreateImage(0, 0, Record().Unlocked ? node.IconName : "battle_node_inactive");
    mImage->SetIsButton(true);
    mImage->SetCustomClickCB([this](cComponentData&) { Clicked(); });
    mImage->SetCustomMouseOverCB([this](cComponentData&) { OverImage(); });
    mImage->SetCustomMouseOutCB([this](cComponentData&) { OutOfImage(); });
    mImage->SetAlignmentProperties({.hAlign = eKivoHAlign::CENTER, .vAlign = eKivoVAlign::CENTER});

    constexpr double REACH = 1.5;
    // The area is a square one and a half times as wide as the node. With a width of 40 it is 60,
    // and centred it reaches 10 beyond each side.
    mImage->AddChildComponent(ui::New<cTouchArea>(Width() * REACH))->SetAlignmentProperties({.hAlign = eKivoHAlign::CENTER, .vAlign = eKivoVAlign::CENTER});

    mBefore = mUiFactory.CreateContainer(0, 0, Width(), Height(), {.mouseChildren = false, .mouseEnabled = false});
    // Has to come last, as it uses the image and may add signs to mBefore. The class is named
    // because a call from a constructor doesn't reach the override of a derived class.
    cmpWorldMapNode::Redraw();
}

// ---- state

std::int64_t cmpWorldMapNode::CooldownEnd() const {
    const cMapNodeInst& record = Record();
    const bool isOffer = mNodeDef.NodeType() == cWorldMapNode::NODE_TYPE_MERCHANT;      // closed only once it is sold
    // An offer that is not yet bought reports no cooldown, whatever time the record holds, so that
    // it stays open to clicks.
    if (isOffer && record.NodeData && record.NodeData->GetParam(cMapNodeData::DATA_MERCHANT_PURCHASED_FLAG) != 1) return 0;
    return record.CooldownTime();
}

bool cmpWorldMapNode::IsFound() const {
    const cMapNodeInst& record = Record();
    // A search place without a progress entry counts as found, too. Redraw then starts no
    // countdown, and Clicked ignores the cooldown.
    return mNodeDef.NodeType() == cWorldMapNode::NODE_TYPE_SEARCH && (!record.Progress || record.Progress->IsCompleted);
}

void cmpWorldMapNode::SetImage(const std::string& name) {
    mImage->SetBitmap(NORMAL, bitmapOf(name));
    mImage->Redraw();
}

void cmpWorldMapNode::Redraw() {
    cKivoContainer::Redraw();
    if (CleanedUp()) return;
    const cMapNodeInst& record = Record();
    const bool isInProgress = record.Unlocked && record.Progress && !record.Progress->IsCompleted;
    // The exchange lets each change of picture happen once, however often Redraw runs. Unlocked
    // comes before completed: if both are new, the completed picture is set last and stays.
    if (record.Unlocked && !std::exchange(mShowsUnlocked, true)) ShowUnlocked();
    if (record.IsCompleted() && !std::exchange(mShowsCompleted, true)) ShowCompleted();
    if (isInProgress && mNodeDef.IsNormalBattleNode() && !mFlag) MarkAsNext();

    const auto type = mNodeDef.NodeType();
    // Gate and arena take no more clicks once completed. Other kinds stay enabled as long as they
    // are unlocked.
    const bool closesForGood = type == cWorldMapNode::NODE_TYPE_GATE || type == cWorldMapNode::NODE_TYPE_ARENA;
    const bool isOver = closesForGood && mShowsCompleted;
    mImage->SetEnabled(record.Unlocked && !isOver);
    if (isOver) mImage->colour = {};                    // its own picture says so
    UpdateEnergyWarning();
    if (isInProgress && mNodeDef.ShowStartHere) SetShowStartHereBanner(true);
    // Without the check of mSecondPassed, each Redraw would replace the listener. The direct call
    // puts the time on the badge at once instead of a second later.
    if (record.Unlocked && CooldownEnd() > 0 && !IsFound() && !mSecondPassed) {
        mSecondPassed = cGlobals::TimeMgr->SecondPassed.Listen(Bind([this] { SecondPassed(); }));
        SecondPassed();
    }
}

void cmpWorldMapNode::ShowUnlocked() {
    const std::string active = mNodeDef.IconName + "_active";
    // The active picture is optional: for an icon "x", "x_active" is used if it exists, otherwise
    // "x" itself.
    SetImage(cResourceMgr::GetInstance().doesAssetExist(active) ? active : mNodeDef.IconName);
}

void cmpWorldMapNode::ShowCompleted() {
    const auto type = mNodeDef.NodeType();
    if (mNodeDef.IsNormalBattleNode()) SetImage("battle_node_played");
    if (type == cWorldMapNode::NODE_TYPE_GATE) SetImage("campaign_gate_open");
    if (type == cWorldMapNode::NODE_TYPE_ARENA) SetImage("arena_tower_rubble");
    const bool isChallenge = mNodeDef.IsChallengeBattleNode() || mNodeDef.IsBossBattleNode();
    // From here on only search places go on, and challenge or boss battles whose record has a
    // bonus. The others show completion by their picture or not at all.
    if (type != cWorldMapNode::NODE_TYPE_SEARCH && !(isChallenge && hasBonus(Record()))) return;
    // The countdown is dropped before the badge changes, since SecondPassed writes onto whichever
    // badge is there and would overwrite the text set below.
    mSecondPassed = nullptr;
    SetBadge("check_small", .5, {Look::ColorFilterHighlightedMedium, Look::DropShadow});
    mBadge->SetText(L("search_node_completed_text"));
}

void cmpWorldMapNode::MarkAsNext() {
    auto burst = mBehind->AddChildComponent(mUiFactory.CreateImage(0, 0, "node_burst"));
    burst->SetAlignmentProperties({.hAlign = eKivoHAlign::CENTER, .vAlign = eKivoVAlign::CENTER, .vCenter = -Scale(6)});
    burst->blend = ui::Blend::Overlay;
    // The flag is also the mark that this was done: Redraw skips the call once mFlag is set, so
    // burst and flag are added a single time.
    mFlag = mBefore->AddChildComponent(mUiFactory.CreateImage(-Scale(10), -Scale(52), "node_flag"));
}

void cmpWorldMapNode::SetBadge(const std::string& iconName, double scale, const std::vector<ui::Filter>& filters) {
    // There is one badge at a time. The old one is cleaned up and taken off the node before its
    // reference is overwritten.
    if (mBadge) mBadge->CleanUp(), mBadge->Remove();
    auto icon = mUiFactory.CreateImage(0, 0, iconName, {.bitmapDataScale = scale}, {.filters = filters});
    mBadge = mBefore->AddChildComponent(ui::New<cmpNodeBadge>(icon));
    // Puts the badge's middle on the node's upper right corner: with a node 40 wide and a badge of
    // 16, x is 32.
    mBadge->x = Width() - mBadge->Width() / 2;
    mBadge->y = -mBadge->Height() / 2;
}

void cmpWorldMapNode::SecondPassed() {
    const std::int64_t end = CooldownEnd(), left = end - cGlobals::TimeMgr->CurrentTime();
    if (end <= 0) return;
    // Once the end has passed there is nothing left to count and the listener goes. At exactly 0
    // seconds it still runs, just as Clicked still refuses the click at that moment.
    if (left < 0) return mSecondPassed.reset();
    if (!mBadge) SetBadge("node_timed_icon", 1, {Look::DropShadow});
    mBadge->SetText(ConvertSecondsToHMSString(left));
}

void cmpWorldMapNode::LockNode() {
    // A second call would put another lock on top, so it returns here. Nothing in this class
    // unlocks the node again.
    if (std::exchange(mIsLocked, true)) return;
    auto lock = AddChildComponent(mUiFactory.CreateImage(0, 0, "lock", {.bitmapDataScale = .75}));
    lock->SetAlignmentProperties({.hAlign = eKivoHAlign::CENTER, .vAlign = eKivoVAlign::CENTER});
    lock->SetTooltip(cTooltipMgr::CreateTitleTextTooltip("", L("node_locked_player_unhealthy_tooltip")));
    mImage->filters = {Look::ColorFilterDisabled};
    // Besides stopping the pointer, this tells UpdateEnergyWarning to keep away, which would
    // otherwise clear the grey filter set above.
    mImage->pointer = mImage->pointerChildren = false;
}

// ---- signs above it

void cmpWorldMapNode::SetShowStartHereBanner(bool show) {
    if (!mBanner) {
        // Hiding a banner that was never made must not create it.
        if (!show) return;
        constexpr double SMALL = .2, FLOATS = 6;
        mBanner = mBefore->AddChildComponent(mUiFactory.CreateImage(0, 0, "message_banner", {}, {.filters = std::vector{Look::DropShadow}}));
        mBanner->AddChildComponent(mUiFactory.CreateLabelWithStyle(0, 0, Look::LabelStyleHeaderKelmScot, Scale(24), {.text = L("campaign_banner_start_here")},
            {.hAlign = eKivoHAlign::CENTER, .top = Scale(10), .vAlign = eKivoVAlign::TOP}));
        const double left = (Width() - mBanner->Width()) / 2, top = -Scale(90);
        const ui::Point middle{left + mBanner->Width() / 2, top + mBanner->Height() / 2};
        // Starts at a fifth of its size around the same middle it will have at full size. A banner
        // 200 wide begins 20 left of that middle and grows until it begins 100 left of it.
        mBanner->x = middle.x - mBanner->Width() / 2 * SMALL, mBanner->y = middle.y - mBanner->Height() / 2 * SMALL;
        mBanner->scaleX = mBanner->scaleY = SMALL;
        // Goes from 0 to 1 in the first half and back to 0 in the second, so each repeat begins
        // where the last one ended and the banner doesn't jump.
        const auto downAndUp = [](double part) { return part < .5 ? ui::ease::SineOut(2 * part) : 1 - ui::ease::SineOut(2 * part - 1); };
        // The floating waits for the growing to finish, as both move y and would work against each
        // other.
        timer().Animate(mBanner, .5).To<&Node::x>(left).To<&Node::y>(top).To<&Node::scaleX>(1).To<&Node::scaleY>(1).Ease(ui::ease::BackOut())
            .Done([this, top, downAndUp] { timer().Animate(mBanner, 2).To<&Node::y>(top + Scale(FLOATS)).Ease(downAndUp).Repeat(-1, false); });
    }
    mBanner->visible = show;
}

void cmpWorldMapNode::ShowNotifier(int itemsMask) {
    const auto* gate = mNodeDef.Data<cNodeGateData>();
    // Item numbers are bit positions in the mask. If a gate needs items 0 and 2, mask 5 (binary
    // 101) has both and shows the key, while mask 1 lacks item 2 and shows the gate. A node that
    // is no gate gets the key.
    const bool isMissing = gate && !std::ranges::all_of(gate->RequiresItems, [itemsMask](int item) { return itemsMask >> item & 1; });
    const std::string picture = isMissing ? "notifier_gate" : "notifier_key";
    if (!mNotifier) {
        constexpr double BOBS = 8;
        mNotifier = mBefore->AddChildComponent(mUiFactory.CreateImage(0, 0, picture, {}, {.filters = std::vector{Look::DropShadow}}));
        mNotifier->SetHorizontalAlignment(eKivoHAlign::CENTER);
        mNotifier->y = Scale(BOBS) - mNotifier->Height();
        timer().Animate(mNotifier, 1.1).To<&Node::y>(mNotifier->y + Scale(BOBS)).Ease(ui::ease::SineInOut).Repeat(-1, true);
    }
    // Needed for later calls: the component is kept, but the items may have changed since and call
    // for the other picture.
    mNotifier->SetBitmap(NORMAL, bitmapOf(picture));
    mNotifier->visible = true;
}

void cmpWorldMapNode::HideNotifier() {
    if (mNotifier) mNotifier->visible = false;
}

void cmpWorldMapNode::ShowSocialFriendProgress(const cPortalPlayer& portalFriend) {
    constexpr double WINDOW = 36, ABOVE = 2;
    const auto picture = bitmapOf(cResourceMgr::GetAssetName(portalFriend.ImageUrl));
    // Banner and flag take the same space above the node, so they win over the friend. They are
    // checked only at this moment; one that is added later doesn't remove him.
    if (mBanner || mFlag || !picture || !(mNodeDef.IsNormalBattleNode() || mNodeDef.IsBossBattleNode())) return;
    auto frame = mUiFactory.CreateImage(0, 0, "friend_frame");
    mFriend = AddChildComponent(ui::New<cKivoContainer>(frame->Width(), frame->Height()));
    mFriend->x = (Width() - mFriend->Width()) / 2;
    mFriend->y = -mFriend->Height() - Scale(ABOVE);
    auto window = mFriend->AddChildComponent(ui::New<cKivoContainer>(Scale(WINDOW), Scale(WINDOW)));
    window->x = window->y = (mFriend->Width() - window->Width()) / 2;
    window->clip = ui::Rect{0, 0, window->Width(), window->Height()};
    // Fits the picture to the window by width: 72 pixels in a window of 36 give .5. Whatever is
    // then too high is cut off by the clip.
    const double scale = window->Width() / picture->Width();
    window->AddChildComponent(mUiFactory.CreateImage(0, 0, cResourceMgr::GetAssetName(portalFriend.ImageUrl), {.bitmapDataScale = scale}));
    mFriend->AddChildComponent(frame);
    mFriend->AllowMouseOverVisualChanges = false;
    mFriend->SetTooltip(cTooltipMgr::CreateTitleTextTooltip(portalFriend.UserName, ""));
}

void cmpWorldMapNode::UpdateEnergyWarning() {
    constexpr double SECONDS = .2;
    // A locked node has its image's pointer switched off, and its filter must stay as it is.
    if (!Record().Unlocked || !mImage->pointer) return;
    if (mIsPointedAt && player().Energy() < EnergyCost()) {
        mImage->filters = {Look::ColorFilterRed};
        if (!mEnergyWarning) {
            mEnergyWarning = mBefore->AddChildComponent(mUiFactory.CreateImage(0, -Scale(30), "energy_red", {}, {.alpha = 0}));
            mEnergyWarning->SetHorizontalAlignment(eKivoHAlign::CENTER);
        }
        timer().Animate(mEnergyWarning, SECONDS).To<&Node::alpha>(1);
        return;
    }
    mImage->filters.clear();
    // The member is emptied before the fade begins. If the pointer returns meanwhile, a new
    // warning is made and the old one still fades and removes itself.
    if (const auto warning = std::exchange(mEnergyWarning, nullptr)) {
        // Stops a fade-in that may still be running, or two animations would pull alpha in
        // opposite directions.
        timer().KillTweens(warning);
        timer().Animate(warning, SECONDS).To<&Node::alpha>(0).Done([warning = warning.get()] { warning->CleanUp(), warning->Remove(); });
    }
}

// ---- for map makers

void cmpWorldMapNode::ToggleDebugInfo() {
    // Built on the first call; later calls just switch it on and off.
    if (mDebugInfo) {
        mDebugInfo->visible = !mDebugInfo->visible;
        return;
    }
    mDebugInfo = AddChildComponent(ui::New<cKivoContainer>(Width(), Height()));
    mDebugInfo->pointer = mDebugInfo->pointerChildren = false;
    if (mNodeDef.MainPath) mDebugInfo->AddChildComponent(ui::New<cKivoRectangle>(Width(), Height(), cKivoRectangleOptions{.fillColor = 0xFF0000, .outlineThickness = 0}))->alpha = .5;
    mDebugInfo->AddChildComponent(mUiFactory.CreateLabelWithStyle(0, Height(), Look::LabelStyleHeaderKelmScot, Scale(20), {.text = std::to_string(mNodeDef.DefId)}))
        ->SetHorizontalAlignment(eKivoHAlign::CENTER);
}

void cmpWorldMapNode::MoveBy(ui::Point units) {
    const ui::Point by{Scale(units.x), Scale(units.y)};
    // The resting place moves along with the node. Otherwise the next Zoom would send it back to
    // where it was before.
    mStart = {mStart.x + by.x, mStart.y + by.y};
    x += by.x, y += by.y;
}

std::string cmpWorldMapNode::DebugText() const {
    static const std::map<cWorldMapNode::eNodeType, const char*> KINDS{
        {cWorldMapNode::NODE_TYPE_BATTLE, "Battle"}, {cWorldMapNode::NODE_TYPE_CHEST, "Chest"}, {cWorldMapNode::NODE_TYPE_GATE, "Gate"},
        {cWorldMapNode::NODE_TYPE_MERCHANT, "Merchant"}, {cWorldMapNode::NODE_TYPE_SEARCH, "Search"}, {cWorldMapNode::NODE_TYPE_TRAVEL, "Travel"},
        {cWorldMapNode::NODE_TYPE_WELL, "Well"}, {cWorldMapNode::NODE_TYPE_ARENA, "Arena"}};
    const cMapNodeInst& record = Record();
    const auto kind = KINDS.find(mNodeDef.NodeType());
    std::string text;
    const auto line = [&text](const char* name, const std::string& value) { text += std::string(name) + ": " + value + "\n"; };
    line("DefId", std::to_string(mNodeDef.DefId));
    // An unlisted type ends the text here, after its number, with no line break.
    if (kind == KINDS.end()) return text + "Type: UNKNOWN!!";
    line("Type", kind->second);
    if (const auto* battle = mNodeDef.Data<cNodeBattleData>()) {
        // Gives 0 for a battle that is no survival run and for a player without data, so the lines
        // below can be written for every battle.
        const auto number = [&](std::size_t index) { return std::to_string(battle->SurvivalData && record.NodeData ? record.NodeData->GetParam(index) : 0); };
        line("Energy Cost", std::to_string(mNodeDef.EnergyCost()));
        line("Repeat Count", std::to_string(battle->RepeatCount));
        if (record.Progress) line("Current Count", std::to_string(record.Progress->Progress));
        text += "Survival Data\n";
        line("Level", number(cMapNodeData::DATA_SURVIVAL_CURRENT_LEVEL));
        line("Max Level", number(cMapNodeData::DATA_SURVIVAL_MAX_LEVEL));
        line("Last Checkpoint", number(cMapNodeData::DATA_SURVIVAL_LAST_CHECKPOINT));
        return text;
    }
    using enum cWorldMapNode::eNodeType;
    if (std::ranges::count(std::array{NODE_TYPE_CHEST, NODE_TYPE_MERCHANT, NODE_TYPE_SEARCH, NODE_TYPE_WELL}, mNodeDef.NodeType()) == 0) return text;
    // These four kinds keep a time in their first parameter. Without data the difference is below
    // zero, which reads as "Ready!".
    const std::int64_t left = (record.NodeData ? record.NodeData->GetParam(0) : 0) - cGlobals::TimeMgr->CurrentTime();
    line("Cooldown", left > 0 ? ConvertSecondsToHMSString(left) : "Ready!");
    return text;
}

// ---- what the pointer does

void cmpWorldMapNode::Zoom(double factor, double seconds, const ui::Easing& ease) {
    // Scaling works from the upper left corner, so half of the growth is taken off the position to
    // keep the middle still. At 1.3 a node 100 wide moves 15 to the left. Factor 1 leads back to
    // mStart exactly.
    const double grown = (factor - 1) / 2;
    timer().Animate(this, seconds).To<&Node::scaleX>(factor).To<&Node::scaleY>(factor)
        .To<&Node::x>(mStart.x - grown * Width()).To<&Node::y>(mStart.y - grown * Height()).Ease(ease);
}

void cmpWorldMapNode::OverImage() {
    if (cConstants::SHOW_NODE_TOOLTIPS) mImage->SetTooltip(cTooltipMgr::CreateTitleTextTooltip("", DebugText()));
    if (mBadge) mBadge->ShowText(true);
    // Must be set before the next call, which decides by it whether to show the warning.
    mIsPointedAt = true;
    UpdateEnergyWarning();
    Zoom(1.3, .25, ui::ease::BackOut());
    mCallbacks.MouseOver(mNodeDef);
}

void cmpWorldMapNode::OutOfImage() {
    if (mBadge) mBadge->ShowText(false);
    mIsPointedAt = false;
    UpdateEnergyWarning();
    Zoom(1, .2, ui::ease::Linear);
    mCallbacks.MouseOut(mNodeDef);
}

void cmpWorldMapNode::Clicked() {
    cKivoSounds::Play(cKivoSounds::MOUSE_DEFAULT_CLICK);
    // During a cooldown the click makes its sound and ends here, before energy is looked at. So a
    // player short of energy isn't sent to the energy popup for a place that is closed anyway.
    if (const std::int64_t end = CooldownEnd(); end > 0 && cGlobals::TimeMgr->CurrentTime() <= end && !IsFound()) return;
    if (player().Energy() < EnergyCost())
        return popups().ShowGenericKivoComponentPopup(ui::New<cmpOutOfEnergyPopup>());
    mCallbacks.Clicked(mNodeDef);
}
