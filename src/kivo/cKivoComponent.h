#pragma once
#include "Node.h"
#include "Scheduler.h"
#include "cComponentData.h"
#include "cKivoOptions.h"
#include <array>
#include <map>

// Base of all widgets, screens, popups and list rows: a node that places itself within its parent, reacts to the pointer
// and may carry a tooltip.
class cKivoComponent : public ui::Node {
public:
    explicit cKivoComponent(bool isButton = false, cKivoCB clickCB = nullptr);
    void CleanUp() override;
    virtual std::string_view ClassName() const { return "cKivoComponent"; }     // the first part of a name made up
    bool CanCleanupOnDisconnect = true;                 // as a popup: false where it must survive a lost connection

    // ---- place within the parent. Only these calls place a component: it does not follow its parent's later changes.
    void SetHorizontalAlignment(eKivoHAlign);
    void SetVerticalAlignment(eKivoVAlign);
    void SetAlignmentProperties(const cKivoOptions&);
    void ResetAlignmentProperties();
    double Top() const { return mTop; }
    double Bottom() const { return mBottom; }
    double Left() const { return mLeft; }
    double Right() const { return mRight; }
    double HorizontalCenter() const { return mHorizontalCenter; }
    double VerticalCenter() const { return mVerticalCenter; }
    void SetTop(double top) { mTop = top, UpdatePosition(); }
    void SetBottom(double bottom) { mBottom = bottom, UpdatePosition(); }
    void SetLeft(double left) { mLeft = left, UpdatePosition(); }
    void SetRight(double right) { mRight = right, UpdatePosition(); }
    void SetHorizontalCenter(double offset) { mHorizontalCenter = offset, UpdatePosition(); }
    void SetVerticalCenter(double offset) { mVerticalCenter = offset, UpdatePosition(); }
    virtual void UpdatePosition();
    virtual void Redraw();                              // places the component, then all below it
    static inline bool RecursiveUpdateCalls = true;     // off: `Redraw` leaves out what lies below, while much is built

    // ---- size
    virtual void Resize(double width, double height);   // in whole units. Scales the content, unless overridden
    void ResizeToFitParent(double margin = 0);
    void ResizeParentToFit(double marginX = 0, double marginY = 0);
    void ResizeParentToFitWidth(double margin = 0);

    // ---- children
    template <class P> P AddChildComponent(P child) {   // on top, from wherever it was
        Add(child);
        child->Redraw();
        return child;
    }
    template <class P> P AddChildComponentAt(P child, int index) {
        if (index < 0 || index > int(Children().size())) ThrowBadIndex(index);
        Add(child, index);
        child->UpdatePosition();
        return child;
    }
    cKivoComponent* GetTopLevelParentComponent();

    // ---- callbacks, and the data that they get. Null ends a callback, and all else that came with its kind of event.
    std::shared_ptr<cComponentData> ComponentData;      // made when first needed
    void SetCustomClickCB(cKivoCB callback) { SetCustomCB(ui::On::Tap, std::move(callback)); }
    void SetCustomMouseOverCB(cKivoCB callback) { SetCustomCB(ui::On::Over, std::move(callback)); }
    void SetCustomMouseOutCB(cKivoCB callback) { SetCustomCB(ui::On::Out, std::move(callback)); }
    void SetCustomMouseDownCB(cKivoCB callback) { SetCustomCB(ui::On::Down, std::move(callback)); }
    void SetCustomMouseUpCB(cKivoCB callback) { SetCustomCB(ui::On::Up, std::move(callback)); }
    void SetCustomMouseMoveCB(cKivoCB callback) { SetCustomCB(ui::On::Move, std::move(callback)); }

    // ---- buttons and toggles
    bool IsButton() const { return mIsButton; }
    void SetIsButton(bool);
    bool Enabled() const { return mEnabled; }
    virtual void SetEnabled(bool);                      // off: dark, and deaf but for leaving pointers
    bool ClicksEnabled() const { return mClicksEnabled; }
    void SetClicksEnabled(bool);                        // off: dark, and neither pressed nor clicked
    bool Active() const { return mActive; }             // state of a toggle or tab
    virtual void SetActive(bool active) { mActive = active; }
    virtual void ChangeToggleState(bool fromCode = false);      // calls back before `Active` changes
    bool IsToggle = false, InTabGroup = false;
    bool AllowMouseOverVisualChanges = true;
    bool StopMouseEventPropagationOnClick = false;      // then no ancestor hears of the click
    int MouseClickSound = cKivoSounds::NONE, MouseOverSound = cKivoSounds::NONE;

    // ---- what the pointer does. Also called from outside, to end the hover of what is taken away from under it.
    virtual void MouseOverCB(ui::Event&);
    virtual void MouseOutCB(ui::Event&);
    virtual void MouseClickedCB(ui::Event&);
    virtual void MouseDownCB(ui::Event&);
    virtual void MouseUpCB(ui::Event&);
    virtual void MouseMovedCB(ui::Event&);

    // ---- tooltip: shown when the pointer has rested here for a while
    const ui::Ref<cKivoComponent>& Tooltip() const { return mTooltip; }
    void SetTooltip(ui::Ref<cKivoComponent>);           // cleans up the one before
    void SwapTooltip(ui::Ref<cKivoComponent>);          // leaves that to its owner
    void SetTooltipFunction(std::function<void()>);     // called before each show and hide; may set the tooltip
    double TooltipDelay() const { return mTooltipDelayS; }
    void SetTooltipDelay(double seconds) { mTooltipDelayS = seconds; }
    void ForceTooltipPosition(double x, double y);      // of the screen
    bool TooltipPositionForced = false;
    bool AutoCleanUp = true;                            // of a tooltip: together with the component that it explains

    // ---- for whoever hunts a fault in a layout
    struct cCount { int NumObjects = 0, NumVisible = 0; };
    std::map<std::string, cCount> PrintStats() const;   // of all components below this one, by class name
    void ToggleShowBounds();                            // outlines them, from the grandchildren on

protected:
    ~cKivoComponent() override;
    void Paint(ui::Painter&) override;                  // only those outlines
    void SetCustomCB(ui::On kind, cKivoCB callback);
    void Call(ui::On kind);                             // the callback for it, if any
    static double Whole(double size);                   // sizes are whole units, and never negative
    cComponentData& EnsureData();                       // makes the component data if nobody has
    void StartTooltipDelay(ui::Point onStage);          // counts anew from now
    void HideTooltip(ui::Point onStage);
    virtual void ShowTooltip(bool show, ui::Point onStage);
    virtual void PositionTooltip(ui::Point onStage);

    ui::ColourTransform mMouseOverColourTransform;

private:
    static constexpr std::size_t POINTER_EVENTS = 6;    // the first ones of ui::On
    [[noreturn]] static void ThrowBadIndex(int index);
    void Hear(ui::On kind, bool on);
    void HearForTooltip();
    void CallWith(const ui::Event&);
    void MarkBounds(int depth, bool on);
    void Count(std::map<std::string, cCount>&) const;

    eKivoHAlign mHAlign = eKivoHAlign::NONE;
    eKivoVAlign mVAlign = eKivoVAlign::NONE;
    double mTop = 0, mBottom = 0, mLeft = 0, mRight = 0, mHorizontalCenter = 0, mVerticalCenter = 0;

    std::array<cKivoCB, POINTER_EVENTS> mCallbacks;
    std::array<std::shared_ptr<ui::Listener>, POINTER_EVENTS> mPointerListeners;
    bool mIsButton, mEnabled = true, mClicksEnabled = true, mActive = true;

    ui::Ref<cKivoComponent> mTooltip;
    std::function<void()> mTooltipFunction;
    double mTooltipDelayS = .2;
    ui::Timer mTooltipDelayTimer;
    ui::Point mPrevMouse, mForcedTooltip;

    bool mShowBounds = false;
    ui::Colour mBoundsColour = 0;
};

// Takes a part off the screen for good. Nothing happens where there is none.
template<class Part> void discard(ui::Ref<Part>& part) {
    if (const auto old = std::exchange(part, nullptr)) old->Remove(), old->CleanUp();
}
