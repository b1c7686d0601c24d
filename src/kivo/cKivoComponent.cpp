/*
 * Places a component within its parent, turns pointer events into callbacks and keeps the state of
 * buttons and toggles. Placing computes x and y from the alignment, the margins and the parent's
 * size at that moment, so it has to be repeated after either size changes. Pointer events arrive
 * through listeners that exist only for the kinds asked for; each goes to a virtual handler, which
 * checks the enabled state and then runs the stored callback with the shared component data. The
 * callback may clean the component up, so the calling code holds copies of what it still needs.
 */
#include "cKivoComponent.h"
#include "App.h"
#include "Painter.h"
#include "cGameError.h"
#include "cKivoGroup.h"
#include "cKivoTooltipMgr.h"
#include <cmath>

using enum eKivoButtonState;

cKivoComponent::cKivoComponent(bool isButton, cKivoCB clickCB)
    : mMouseOverColourTransform(cKivoConstants::ButtonColorTransforms(HOVER)), mIsButton(isButton) {
    mCallbacks[std::size_t(ui::On::Tap)] = std::move(clickCB);
    // A click callback given to a component that is no button is stored, but pointer clicks are
    // not heard until SetIsButton(true) or SetCustomClickCB starts the listener.
    SetIsButton(isButton);
}

cKivoComponent::~cKivoComponent() = default;

void cKivoComponent::CleanUp() {
    // Cleaning up can drop the last other reference to this component; this one keeps it alive
    // until the method ends.
    ui::Ref<ui::Node> hold(this);
    ComponentData = nullptr;
    mCallbacks = {};
    Node::CleanUp();
    if (mTooltip && mTooltip->AutoCleanUp) SetTooltip(nullptr);
    mTooltipFunction = nullptr;
}

// ---- place

double cKivoComponent::Whole(double size) { return std::max(0., std::trunc(size)); }

// A group places its elements along its own axis.
static bool isPlacedByGroup(const ui::Node* parent, bool alongRow) {
    auto group = dynamic_cast<const cKivoGroup*>(parent);
    return group && group->IsRow() == alongRow;
}

// What a child has room in: some widgets count their own scale in, but children are placed before it applies.
template<double (ui::Node::*SIZE)() const> static double roomIn(ui::Node& parent, double ui::Node::*scale) {
    // The scale is set to 1 just for the measuring. A parent with content 100 wide and scale 2 may
    // report 200, but its children are laid out within 100.
    const double actual = std::exchange(parent.*scale, 1);
    const double size = (parent.*SIZE)();
    parent.*scale = actual;
    return size;
}
static double widthOf(ui::Node& parent) { return roomIn<&ui::Node::Width>(parent, &ui::Node::scaleX); }
static double heightOf(ui::Node& parent) { return roomIn<&ui::Node::Height>(parent, &ui::Node::scaleY); }

void cKivoComponent::SetHorizontalAlignment(eKivoHAlign alignment) {
    mHAlign = alignment;
    // Without a parent the alignment is only remembered, and takes effect once the component is
    // added and placed. In a row the group decides x, in a column y, so that axis is left alone
    // here.
    if (!Parent() || isPlacedByGroup(Parent(), true)) return;
    switch (alignment) {
        case eKivoHAlign::LEFT: x = mLeft; break;
        case eKivoHAlign::RIGHT: x = widthOf(*Parent()) - Width() - mRight; break;
        // In a parent 200 wide, a component 50 wide with offset 10 lands at (200 - 50) / 2 + 10 =
        // 85.
        case eKivoHAlign::CENTER: x = (widthOf(*Parent()) - Width()) / 2 + mHorizontalCenter; break;
        case eKivoHAlign::NONE: break;
    }
}

void cKivoComponent::SetVerticalAlignment(eKivoVAlign alignment) {
    mVAlign = alignment;
    if (!Parent() || isPlacedByGroup(Parent(), false)) return;
    switch (alignment) {
        case eKivoVAlign::TOP: y = mTop; break;
        case eKivoVAlign::BOTTOM: y = heightOf(*Parent()) - Height() - mBottom; break;
        case eKivoVAlign::CENTER: y = (heightOf(*Parent()) - Height()) / 2 + mVerticalCenter; break;
        case eKivoVAlign::NONE: break;
    }
}

void cKivoComponent::SetAlignmentProperties(const cKivoOptions& options) {
    bool isAny = false;
    // Options that were not given keep their present values. The component is placed once, after
    // all of them are in, and not at all if none was given.
    auto take = [&isAny](const auto& option, auto& field) {
        if (!option) return;
        field = *option;
        isAny = true;
    };
    take(options.hAlign, mHAlign);
    take(options.vAlign, mVAlign);
    take(options.top, mTop);
    take(options.bottom, mBottom);
    take(options.left, mLeft);
    take(options.right, mRight);
    take(options.hCenter, mHorizontalCenter);
    take(options.vCenter, mVerticalCenter);
    if (isAny) UpdatePosition();
}

void cKivoComponent::ResetAlignmentProperties() {
    mTop = mBottom = mLeft = mRight = mHorizontalCenter = mVerticalCenter = 0;
    mHAlign = eKivoHAlign::LEFT;
    mVAlign = eKivoVAlign::TOP;
    // Needed for a component without a parent, which UpdatePosition does not move.
    x = y = 0;
    UpdatePosition();
}

void cKivoComponent::UpdatePosition() {
    SetHorizontalAlignment(mHAlign);
    SetVerticalAlignment(mVAlign);
}

void cKivoComponent::Redraw() {
    UpdatePosition();
    if (!RecursiveUpdateCalls) return;
    // Goes over a copy of the list, so a child's Redraw may change the children without breaking
    // the loop.
    for (auto& child : std::vector(Children()))
        if (auto component = dynamic_cast<cKivoComponent*>(child.get())) component->Redraw();
}

void cKivoComponent::Resize(double width, double height) {
    ui::Rect content = ContentBounds();
    // Content 40 wide that is to be 100.7 wide gets scale 100 / 40 = 2.5. Empty content keeps its
    // scale, as there is nothing to divide by.
    if (content.w > 0) scaleX = Whole(width) / content.w;
    if (content.h > 0) scaleY = Whole(height) / content.h;
    Redraw();
}

void cKivoComponent::ResizeToFitParent(double margin) {
    if (auto parent = dynamic_cast<cKivoComponent*>(Parent())) Resize(parent->Width() - 2 * margin, parent->Height() - 2 * margin);
}

void cKivoComponent::ResizeParentToFit(double marginX, double marginY) {
    auto parent = dynamic_cast<cKivoComponent*>(Parent());
    if (!parent) return;
    parent->Resize(Width() + 2 * marginX, Height() + 2 * marginY);
    // The parent's new size moves right, bottom and centred alignments. The call also covers
    // parents whose Resize does not reach their children, as when RecursiveUpdateCalls is off.
    Redraw();
}

void cKivoComponent::ResizeParentToFitWidth(double margin) {
    auto parent = dynamic_cast<cKivoComponent*>(Parent());
    if (!parent) return;
    parent->Resize(Width() + 2 * margin, parent->Height());
    Redraw();
}

cKivoComponent* cKivoComponent::GetTopLevelParentComponent() {
    // Stops below the first ancestor that is not a component, and gives this component itself if
    // its direct parent is none.
    cKivoComponent* top = this;
    while (auto parent = dynamic_cast<cKivoComponent*>(top->Parent())) top = parent;
    return top;
}

void cKivoComponent::ThrowBadIndex(int index) { throw cGameError("No child can stand at index " + std::to_string(index)); }

// ---- callbacks

cComponentData& cKivoComponent::EnsureData() {
    if (!ComponentData) ComponentData = std::make_shared<cComponentData>();
    return *ComponentData;
}

void cKivoComponent::SetCustomCB(ui::On kind, cKivoCB callback) {
    mCallbacks[std::size_t(kind)] = std::move(callback);
    Hear(kind, bool(mCallbacks[std::size_t(kind)]));
}

void cKivoComponent::Hear(ui::On kind, bool on) {
    auto& listener = mPointerListeners[std::size_t(kind)];
    if (on == bool(listener)) return;
    if (!on) {
        // Letting go of this reference need not destroy the listener while others share it, so it
        // is marked as dead first.
        listener->live = false;
        listener = nullptr;
        return;
    }
    using c = cKivoComponent;                           // in the order of ui::On
    constexpr std::array handlers{&c::MouseDownCB, &c::MouseUpCB, &c::MouseMovedCB, &c::MouseClickedCB, &c::MouseOverCB, &c::MouseOutCB};
    static_assert(handlers.size() == POINTER_EVENTS && std::size_t(ui::On::Out) == POINTER_EVENTS - 1);
    // A pointer to a virtual method still calls the override, so derived widgets change the
    // reaction by overriding the handler alone.
    listener = Listen(kind, this, [this, handler = handlers[std::size_t(kind)]](ui::Event& event) { (this->*handler)(event); });
}

void cKivoComponent::Call(ui::On kind) {
    cKivoCB callback = mCallbacks[std::size_t(kind)];   // it may clean this component up
    if (!callback) return;
    EnsureData();
    // Holds the data through the call, since CleanUp within the callback sets ComponentData to
    // null.
    auto data = ComponentData;
    callback(*data);
    if (data->Event) data->Event->target = nullptr;     // or the data would keep its own component alive
}

void cKivoComponent::CallWith(const ui::Event& event) {
    // Without a callback no data is made, and the last stored event stays as it was.
    if (!mCallbacks[std::size_t(event.kind)]) return;
    EnsureData().Event = event;
    if (event.kind == ui::On::Over) ComponentData->ObjectMouseOver = this;
    if (event.kind == ui::On::Tap) ComponentData->ObjectClicked = this;
    Call(event.kind);
}

// ---- buttons and toggles

void cKivoComponent::SetIsButton(bool isButton) {
    mIsButton = hand = isButton;
    // A button takes the pointer as a whole; its children do not get it separately.
    pointerChildren = !isButton;
    for (ui::On kind : {ui::On::Over, ui::On::Out, ui::On::Tap}) Hear(kind, isButton);
}

void cKivoComponent::SetEnabled(bool enabled) {
    if (enabled == mEnabled) return;
    mEnabled = enabled;
    colour = cKivoConstants::ButtonColorTransforms(enabled ? NORMAL : DISABLED);
    if (!mIsButton) return;
    hand = enabled;
    pointerChildren = !enabled;
}

void cKivoComponent::SetClicksEnabled(bool enabled) {
    // Changes on hover go off as well, or the next pointer to enter or leave would paint over the
    // dark colour.
    mClicksEnabled = hand = AllowMouseOverVisualChanges = enabled;
    colour = cKivoConstants::ButtonColorTransforms(enabled ? NORMAL : DISABLED);
}

void cKivoComponent::ChangeToggleState(bool fromCode) {
    // Clicking the active tab of a row leaves it active, yet still calls back. A call from code
    // switches it regardless.
    bool staysActive = !fromCode && InTabGroup && mActive;      // the row of tabs decides
    EnsureData().Event.reset();
    // The callback finds the coming state in the data, while Active() still gives the old one.
    // SetActive below reads mActive afresh, so the callback must leave mActive alone.
    if (!staysActive) ComponentData->Active = !mActive;
    Call(ui::On::Tap);
    if (!staysActive) SetActive(!mActive);
}

// ---- what the pointer does

void cKivoComponent::MouseOverCB(ui::Event& event) {
    if (!mEnabled) return;
    cKivoSounds::Play(MouseOverSound);
    CallWith(event);
    if ((mTooltip || mTooltipFunction) && !event.rests) StartTooltipDelay(event.stage);          // what slides below the pointer was not asked for
    if (AllowMouseOverVisualChanges) colour = mMouseOverColourTransform;
}

void cKivoComponent::MouseOutCB(ui::Event& event) {
    if (mEnabled) {
        // Uses Call and not CallWith, so the data's Event is not replaced by the leaving one.
        Call(ui::On::Out);
        if (AllowMouseOverVisualChanges) colour = cKivoConstants::ButtonColorTransforms(NORMAL);
    }
    // Stands outside the check, so a component disabled under the pointer still loses its tooltip.
    HideTooltip(event.stage);
}

void cKivoComponent::MouseClickedCB(ui::Event& event) {
    if (!mEnabled || !mClicksEnabled || cKivoTooltipMgr::GetInstance().IsRead()) return;
    mTooltipDelayTimer.Cancel();                        // who clicks needs no explanation
    cKivoSounds::Play(MouseClickSound);
    // Set before the callback runs; a stop that was already in force is kept.
    event.stopped = event.stopped || StopMouseEventPropagationOnClick;
    if (IsToggle) ChangeToggleState();
    else CallWith(event);
    cKivoTooltipMgr::GetInstance().SetTooltip(nullptr);
}

void cKivoComponent::MouseDownCB(ui::Event& event) {
    if (mEnabled && mClicksEnabled) CallWith(event);
}

// Unlike the press, the release is passed on even with clicks disabled, so a press begun before
// that still gets its end.
void cKivoComponent::MouseUpCB(ui::Event& event) {
    if (mEnabled) CallWith(event);
}

void cKivoComponent::MouseMovedCB(ui::Event& event) {
    // Each move restarts the delay while the tooltip is hidden, so it appears only after the
    // pointer has come to rest. This comes before the check, so disabled components explain
    // themselves too.
    if (mTooltipFunction || (mTooltip && !mTooltip->visible)) StartTooltipDelay(event.stage);
    if (!mEnabled) return;
    CallWith(event);
    if (mTooltip && mTooltip->visible) PositionTooltip(event.stage);
}

// ---- for whoever hunts a fault in a layout

void cKivoComponent::Count(std::map<std::string, cCount>& counts) const {
    for (auto& child : Children()) {
        auto component = dynamic_cast<const cKivoComponent*>(child.get());
        if (!component) continue;
        // The reference outlives the recursion below, as inserting into a map moves no entries.
        // NumVisible looks at the component's own flag only, not at hidden ancestors.
        cCount& count = counts[std::string(component->ClassName())];
        ++count.NumObjects;
        count.NumVisible += component->visible;
        component->Count(counts);
    }
}

std::map<std::string, cKivoComponent::cCount> cKivoComponent::PrintStats() const {
    std::map<std::string, cCount> counts;
    Count(counts);
    return counts;
}

void cKivoComponent::ToggleShowBounds() {
    mShowBounds = !mShowBounds;
    // Starting at -1 leaves the direct children unmarked; the grandchildren have depth 0 and get
    // the first colour.
    MarkBounds(-1, mShowBounds);
}

void cKivoComponent::MarkBounds(int depth, bool on) {
    static constexpr std::array outlines{0xFF0000, 0xFF7F00, 0xFFFF00, 0x00FF00, 0x0000FF, 0x6600FF, 0x8B00FF};
    for (auto& child : Children()) {
        auto component = dynamic_cast<cKivoComponent*>(child.get());
        if (!component) continue;
        bool isMarked = on && depth >= 0;
        // Depths beyond the table share its last colour: depth 9 takes index 6. Zero means no
        // outline, and Paint then returns at once.
        component->mBoundsColour = isMarked ? opaque(outlines[std::min(std::size_t(depth), outlines.size() - 1)]) : 0;
        component->MarkBounds(depth + 1, on);
    }
}

void cKivoComponent::Paint(ui::Painter& painter) {
    if (!mBoundsColour) return;
    constexpr double LINE = 2;
    double width = Width(), height = Height();
    painter.Fill({0, 0, width, LINE}, mBoundsColour);
    painter.Fill({0, height - LINE, width, LINE}, mBoundsColour);
    painter.Fill({0, 0, LINE, height}, mBoundsColour);
    painter.Fill({width - LINE, 0, LINE, height}, mBoundsColour);
}
