#include "cmpDebugTools.h"
#include "cPlayerDataMgr.h"
#include "frame/shortcuts.h"
#include "smartfox/cConnectionMgr.h"
#include "smartfox/clients/cZoneCampaignClient.h"
#include "smartfox/clients/cZoneLadderClient.h"

using Look = cQuorvansUiConstants;

cmpDebugTools::cmpDebugTools() {
    mUiFactory.CreateContainer(0, 0, WIDTH, HEIGHT);
    mUiFactory.CreateRectangle(0, 0, WIDTH, HEIGHT, {.fillAlpha = .85, .fillColor = 0x0E0A18});
    mUiFactory.CreateLabelIn({0, 14, WIDTH, 40}, Look::LabelStyleHeaderKelmScot, 30, {.text = "Debug Tools", .textAlign = ui::TextStyle::Centre});
    if (SHOW_RESET_ACCOUNT_BUTTON) AddTool("ResetAccount", [] { player().Debug_CreateEndTutorialPlayerData(); });
    if (SHOW_RESET_LADDER_QUESTS_BUTTON) AddTool("ResetQuests", [] { server().ZoneLadderClient.SendADMIN_ResetLadderQuests(); });
    if (SHOW_RESET_CAMPAIGN_BUTTON) AddTool("ResetCampaign", [] { server().ZoneCampaignClient.SendADMIN_ResetProgress(); });
    if (SHOW_RESET_COOLDOWN_BUTTON) AddTool("ResetCooldown", [] { server().ZoneCampaignClient.SendADMIN_ResetCooldowns(); });
    if (!SHOW_ADD_PROGRESS_BUTTON) return;
    mMap = AddNumber("MapID", 60);
    mNode = AddNumber("NodeID", 250);
    mNextTop += 50;
    AddTool("AddProgress", [this] { AddProgress(); });
}

void cmpDebugTools::AddTool(const char* caption, std::function<void()> run) {
    mUiFactory.CreateQuorvansButton(120, mNextTop, Look::BUTTON_SIZE_60_235_GREEN, [run = std::move(run)](cComponentData&) { run(); }, caption, {},
                                    {.name = caption});
    mNextTop += 72;
}

ui::Ref<cKivoTextInput> cmpDebugTools::AddNumber(const char* hint, double x) {
    constexpr double FIELD_WIDTH = 166;
    mUiFactory.CreateRectangle(x, mNextTop, FIELD_WIDTH, 36, {.fillColor = Look::COLOR_WHITE});
    return mUiFactory.AddComponent(x + 8, mNextTop + 3, ui::New<cKivoTextInput>("Komika", 20, Look::COLOR_BLACK,
        cKivoTextInputOptions{.defaultText = hint, .restrict = "0-9", .width = FIELD_WIDTH - 16}), {.name = hint});
}

void cmpDebugTools::AddProgress() {
    if (mMap->Text().empty() || mNode->Text().empty()) return;
    cZoneCampaignClient& campaign = server().ZoneCampaignClient;
    campaign.OnADMIN_AddProgress = Bind([this] {
        mMap->ClearText();
        mNode->ClearText();
    });
    campaign.SendADMIN_AddProgress(parseInt(mMap->Text()), parseInt(mNode->Text()));
}
