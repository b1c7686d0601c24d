// An advertisement of the main menu. When it shows and where it leads stand in the data as calls, "Name(a, b)".
#pragma once
#include "json.h"
#include <string>
#include <vector>

// Where advertisements lead. The rooms with the screens implement it.
class iAdActions {
public:
    enum class eScene { TOURNAMENTS, COLLECTION, ARENA };
    enum class eStoreSection { FEATURED, PACKS, HEROES, SINGLES, GEMS, PRESALE, STARTER };

    virtual ~iAdActions() = default;
    virtual void PlayClickSound() = 0;
    virtual void OpenUrl(const std::string& address) = 0;       // always http or https
    virtual void GoToScene(eScene scene) = 0;
    virtual void GoToStoreSection(eStoreSection section, int heroDefId = -1) = 0;     // the hero for HEROES
    virtual void ShowInvitePopup() = 0;
};

struct cAdOverlayDef {
    explicit cAdOverlayDef(const cJson& object);
    std::string ImageName;
    double X = 0, Y = 0, Scale = 1, Rotation = 0, Alpha = 1;    // in degrees, about the picture's centre
};

struct cAdDef {
    static constexpr std::string_view PURCHASE_TYPE_BUNDLE = "bundle", PURCHASE_TYPE_SPECIAL_BUNDLE = "special_bundle";

    explicit cAdDef(const cJson& object);
    bool IsVisible() const;
    void AdClicked(iAdActions& actions) const;
    std::string TitleLocalized() const;
    std::string DescriptionLocalized() const;

    int DefId = 0;
    std::string Image;
    bool NewFlag = false;
    std::string VisibleFunction, ClickFunction;         // empty: always shown, leads nowhere
    std::string PurchaseIdentifier, PurchaseType;       // the bundle that it sells, if any
    std::vector<cAdOverlayDef> Overlays;
};
