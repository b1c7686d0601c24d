#pragma once
#include "cSfsZoneClientBase.h"
#include "craftingCommands.h"
#include "smartfox/crafting/craftingRecords.h"

class cZoneCraftingClient : public cSfsZoneClientBase {
public:
    explicit cZoneCraftingClient(cSfsConnection& connection) : cSfsZoneClientBase(connection, "ZoneCraftingClient", eZoneCraftingCommands::GROUP) {}
    cCraftingInventory CraftingInventory;               // every reply that carries a newer one replaces it

    cQuestion<const std::vector<cCraftingOption>&> SendCheckCraftingOptions(int stone, const std::vector<cEssenceAmount>& essences);
    cQuestion<int, int /*xp earned*/, int /*level before*/, const cCraftingData&> SendCraftItem(int stone, const std::vector<cEssenceAmount>& essences);
    cQuestion<const cScrapResult&> SendScrapCard(int card, int amount);
    cQuestion<> SendUpdateCraftingData();

    cReplyCB<const std::vector<cCraftingOption>&> OnCheckCraftingOptionsCB;
    cReplyCB<int /*card*/, int /*xp earned*/, int /*level before*/, const cCraftingData&> OnCraftItemCB;
    cReplyCB<const cScrapResult&> OnScrapCardCB;
    cReplyCB<> OnUpdateCraftingDataCB;

private:
    void HandleCustomExtensionResponse(char command, const cSfsObject& parameters) override;
    void Crafted(const cSfsObject& parameters);
    void Scrapped(const cSfsObject& parameters);
};
