#include "cAdDef.h"
#include "cBundleDef.h"
#include "cDefDataMgr.h"
#include "cDeploymentConfig.h"
#include "cGameError.h"
#include "cRecordReader.h"
#include "cStarterPackDef.h"
#include "cTimeMgr.h"
#include "cUtils.h"
#include "iPlayerFacts.h"
#include "json.h"
#include <algorithm>

namespace {

using cArguments = std::vector<std::string>;            // never empty
std::string argument(const cArguments& arguments, std::size_t i) { return i < arguments.size() ? arguments[i] : ""; }

bool hasPurchased(std::string_view identifier) {
    return cGlobals::PlayerFacts && cGlobals::PlayerFacts->HasPurchasedItem(identifier);
}
bool hasBegun(std::string_view date) { return cTimeMgr::ParseDate(date) <= cGlobals::TimeMgr->CurrentTime(); }

const std::map<std::string_view, bool (*)(const cAdDef&, const cArguments&)> visibleFunctions{
    {"HasNotPurchasedItemWithIdentifier", [](const cAdDef&, const cArguments& a) { return !hasPurchased(a[0]); }},
    {"IsOnPortal", [](const cAdDef&, const cArguments& a) { return toLower(a[0]) == toLower(cPortalListings::PortalType); }},
    {"ShowAfterTime", [](const cAdDef&, const cArguments& a) { return hasBegun(a[0]); }},
    {"ShowBetweenTimes",
     [](const cAdDef&, const cArguments& a) {
         return hasBegun(a[0]) && cGlobals::TimeMgr->CurrentTime() <= cTimeMgr::ParseDate(argument(a, 1));
     }},
    {"HasNoGemPurchases",
     [](const cAdDef&, const cArguments&) {
         return !cGlobals::PlayerFacts || cGlobals::PlayerFacts->GetNumberOfGemPurchases() == 0;
     }},
    {"CanShowDragonBundle",
     [](const cAdDef&, const cArguments&) { return hasPurchased("bundle_bard") && !hasPurchased("bundle_dragon"); }},
    {"StarterPacksEnabled",
     [](const cAdDef&, const cArguments&) { return cGlobals::DeploymentConfig->StoreStarterPacksEnabled; }},
    {"HasNotPurchasedAnyStarterPacks",
     [](const cAdDef&, const cArguments&) {
         return cGlobals::DeploymentConfig->StoreStarterPacksEnabled &&
                std::ranges::none_of(cGlobals::GameData->StarterPacks(), hasPurchased, &cStarterPackDef::Identifier);
     }},
    {"IsSpecialBundleAvailable",
     [](const cAdDef& ad, const cArguments&) {
         return cGlobals::GameData->GetSpecialBundleDef(ad.PurchaseIdentifier).IsCurrentlyForSale();
     }},
};

void openUrl(iAdActions& actions, const cArguments& arguments) {
    const std::string& address = arguments[0];
    const std::string start = toLower(address.substr(0, 8));
    if (!start.starts_with("http://") && start != "https://")
        throw cGameError("An advertisement leads to an address that is no web address: " + address);
    actions.OpenUrl(address);
}

void goToScene(iAdActions& actions, const cArguments& arguments) {
    using enum iAdActions::eScene;
    static const std::map<std::string_view, iAdActions::eScene> scenes{
        {"TOURNAMENTS", TOURNAMENTS}, {"COLLECTION", COLLECTION}, {"ARENA", ARENA}};
    const auto scene = scenes.find(arguments[0]);
    if (scene == scenes.end())
        throw cGameError("Error, scene name '" + arguments[0] + "' not defined click function GoToScene()");
    actions.GoToScene(scene->second);
}

void goToStoreSection(iAdActions& actions, const cArguments& arguments) {
    using enum iAdActions::eStoreSection;
    static const std::map<std::string_view, iAdActions::eStoreSection> sections{
        {"FEATURED", FEATURED}, {"PACKS", PACKS},     {"HEROES", HEROES},  {"SINGLES", SINGLES},
        {"GEMS", GEMS},         {"PRESALE", PRESALE}, {"STARTER", STARTER}};
    const auto found = sections.find(arguments[0]);
    if (found == sections.end())
        throw cGameError("Store section " + arguments[0] + " is not defined for click function GoToStoreSection()");
    const iAdActions::eStoreSection section = found->second;
    if (section == SINGLES && !cGlobals::DeploymentConfig->StoreSinglesEnabled) return;
    if (section == STARTER && !cGlobals::DeploymentConfig->StoreStarterPacksEnabled) return;
    const int heroId = section == HEROES ? cGlobals::GameData->GetHeroDef(parseInt(argument(arguments, 1))).DefId : -1;
    actions.GoToStoreSection(section, heroId);
}

const std::map<std::string_view, void (*)(iAdActions&, const cArguments&)> clickFunctions{
    {"OpenURL", openUrl},
    {"GoToScene", goToScene},
    {"GoToStoreSection", goToStoreSection},
    {"ShowInvitePopup", [](iAdActions& actions, const cArguments&) { actions.ShowInvitePopup(); }},
};

template<class Functions> auto functionNamed(const Functions& functions, const std::string& name, const std::string& kind) {
    const auto found = functions.find(name);
    if (found == functions.end()) throw cGameError("Ad " + kind + " function not defined! '" + name + "'");
    return found->second;
}

} // namespace

cAdOverlayDef::cAdOverlayDef(const cJson& object) {
    cRecordReader(object, "cAdOverlayDef")
        .Need("ImageName", ImageName)
        .Need("X", X)
        .Need("Y", Y)
        .May("Scale", Scale)
        .May("Rotation", Rotation)
        .May("Alpha", Alpha);
}

cAdDef::cAdDef(const cJson& object) {
    const cRecordReader reader(object, "cAdDef");
    reader.Need("DefId", DefId)
        .Need("Image", Image)
        .Need("NewFlag", NewFlag)
        .Need("VisibleFunction", VisibleFunction)
        .Need("ClickFunction", ClickFunction)
        .May("PurchaseIdentifier", PurchaseIdentifier)
        .May("Overlays", Overlays);
    if (isGiven(object, "FeaturedBundle")) PurchaseType = PURCHASE_TYPE_SPECIAL_BUNDLE;
    if (!isGiven(object, "PurchaseType")) return;
    reader.Need("PurchaseType", PurchaseType);
    PurchaseType = toLower(PurchaseType);
    if (PurchaseType != PURCHASE_TYPE_BUNDLE && PurchaseType != PURCHASE_TYPE_SPECIAL_BUNDLE)
        throw cGameError("Invalid PurchaseType on adDef.", {{"purchaseType", PurchaseType}});
}

bool cAdDef::IsVisible() const {
    if (VisibleFunction.empty()) return true;
    const auto [name, arguments] = SplitFunctionString(VisibleFunction);
    return functionNamed(visibleFunctions, name, "Visibility")(*this, arguments);
}

void cAdDef::AdClicked(iAdActions& actions) const {
    if (ClickFunction.empty()) return;
    const auto [name, arguments] = SplitFunctionString(ClickFunction);
    const auto run = functionNamed(clickFunctions, name, "Click");
    actions.PlayClickSound();
    run(actions, arguments);
}

std::string cAdDef::TitleLocalized() const { return L("ad_" + std::to_string(DefId) + "_title"); }
std::string cAdDef::DescriptionLocalized() const { return L("ad_" + std::to_string(DefId) + "_description"); }
