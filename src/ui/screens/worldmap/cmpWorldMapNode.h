#pragma once
#include "cEvent.h"
#include "campaign.h"
#include "cmpNodeBadge.h"
#include "frame/cQuorvansKivoFactory.h"
#include "portal/cPortalInst.h"

// One place on the campaign's map. Its picture and the signs around it tell how the player stands with it.
class cmpWorldMapNode : public cKivoContainer {
public:
    using cNodeCB = std::function<void(const cWorldMapNode&)>;
    struct cCallbacks {
        cNodeCB Clicked;                                // only where there is something to do for the player
        cNodeCB MouseOver, MouseOut;
    };
    cmpWorldMapNode(const cWorldMap& map, const cWorldMapNode& node, cCallbacks callbacks);
    std::string_view ClassName() const override { return "cmpWorldMapNode"; }
    void Redraw() override;                             // as the player's record says now
    const cWorldMapNode& NodeDef() const { return mNodeDef; }

    void ShowNotifier(int itemsMask = 0);               // a key, or the gate itself while items for it are missing
    void HideNotifier();
    void SetShowStartHereBanner(bool show);
    void ShowSocialFriendProgress(const cPortalPlayer& portalFriend);          // his picture, unless the place has a sign of its own
    bool IsFriendProgressDisplayed() const { return bool(mFriend); }
    void LockNode();                                    // the player has played for too long today

    // ---- for map makers
    void ToggleDebugInfo();                             // its number, and whether it lies on the main path
    void MoveBy(ui::Point units);

private:
    cMapNodeInst& Record() const { return recordOf(mMapDef, mNodeDef); }
    std::int64_t CooldownEnd() const;                   // server time, 0 for none
    bool IsFound() const;                               // all that was to be searched for. Nothing there has to refill
    int EnergyCost() const { return mNodeDef.EnergyCost(Record().IsCompleted()); }

    void SetImage(const std::string& name);
    void ShowUnlocked();
    void ShowCompleted();
    void MarkAsNext();
    void SetBadge(const std::string& iconName, double scale, const std::vector<ui::Filter>& filters);
    void SecondPassed();
    void UpdateEnergyWarning();
    std::string DebugText() const;
    void Zoom(double factor, double seconds, const ui::Easing& ease);
    void OverImage();
    void OutOfImage();
    void Clicked();

    const cWorldMap& mMapDef;
    const cWorldMapNode& mNodeDef;
    const cCallbacks mCallbacks;
    cQuorvansKivoFactory mUiFactory{*this};
    ui::Ref<cKivoContainer> mBehind, mBefore;           // of the image
    ui::Ref<cKivoImage> mImage, mFlag, mBanner, mNotifier, mEnergyWarning;
    ui::Ref<cKivoContainer> mFriend, mDebugInfo;
    ui::Ref<cmpNodeBadge> mBadge;
    ui::Point mStart;                                   // where it stands while nobody points at it
    bool mShowsUnlocked = false, mShowsCompleted = false, mIsPointedAt = false, mIsLocked = false;
    cListener mSecondPassed;
};
