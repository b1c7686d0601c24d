#include "rdrGuildSelector.h"
#include "cUtils.h"
#include "guildColumns.h"

using namespace guild;

static constexpr double PLATE = .8, LEAGUE_X = 209, LEAGUE_Y = 4, BUTTON_X = 212.6, BUTTON_Y = 8, SIGN = .75;

static ui::Ref<cKivoImage> createPlate(cQuorvansKivoFactory& factory, const cGuildInfo* guild, std::function<void()> clicked) {
    const auto plate = factory.CreateImage(0, 0, "guild_component", {.bitmapDataScale = Scale(PLATE)}, {.filters = {{Look::DropShadow}}});
    if (!guild) {
        plate->SetEnabled(false);
        return plate;
    }
    plate->name = guild->GuildName;
    plate->SetIsButton(true);
    plate->MouseClickSound = cKivoSounds::MOUSE_DEFAULT_CLICK, plate->MouseOverSound = cKivoSounds::MOUSE_DEFAULT_MOUSEOVER;
    plate->SetCustomClickCB([clicked = std::move(clicked)](cComponentData&) { clicked(); });
    factory.CreateLabelIn({Scale(12), Scale(4), Scale(196), Scale(30)}, Look::LabelStyleGoldKelmScot, Scale(24), {.text = guild->GuildName},
                          {.mouseChildren = false, .mouseEnabled = false});
    if (const std::string league(cQuorvansKivoFactory::GetLeagueIcon(guild->Tier)); !league.empty())
        factory.CreateImage(Scale(LEAGUE_X), Scale(LEAGUE_Y), league, {.bitmapDataScale = Scale(PLATE)}, {.mouseEnabled = false});
    return plate;
}

static ui::Ref<cKivoImage> createSmallButton(cQuorvansKivoFactory& factory, const cGuildInfo& guild, const std::string& sign, std::function<void(int)> clicked) {
    const auto button = factory.CreateQuorvansButton(Scale(BUTTON_X), Scale(BUTTON_Y), Look::BUTTON_SIZE_44_44, nullptr, "", {},
        {.mouseClickSound = cKivoSounds::MOUSE_DEFAULT_CLICK, .mouseOverSound = cKivoSounds::MOUSE_DEFAULT_MOUSEOVER, .name = guild.GuildName + "_button"});
    button->SetIsButton(true);
    button->AddChildComponent(factory.CreateImage(0, 0, sign, {.bitmapDataScale = Scale(SIGN)}, {.hAlign = eKivoHAlign::CENTER, .vAlign = eKivoVAlign::CENTER}));
    button->SetCustomClickCB([id = guild.GuildId, clicked = std::move(clicked), button = button.get()](cComponentData&) {
        button->SetEnabled(false);
        if (clicked) clicked(id);
    });
    return button;
}

rdrGuildSelector::rdrGuildSelector(cRendererArgs args) : rdrKivoBase(std::move(args)) {
    const auto row = std::dynamic_pointer_cast<rGuildSelectorData>(Data());
    mUiFactory.CreateContainer(0, 0, Width(), Height());
    createPlate(mUiFactory, &row->GuildInfo, [id = row->GuildInfo.GuildId, open = row->OpenProfileCB] { open ? open(id) : showGuild(id); });
    mUiFactory.CreateLabelIn({Scale(12), Scale(32), Scale(188), Scale(24)}, Look::LabelStyleHeaderKomika, Scale(18),
        {.text = L(row->GuildInfo.IsRecruiting ? "guild_component_now_recruiting_text" : "guild_component_not_recruiting_text")}, {.mouseChildren = false, .mouseEnabled = false});
    if (!row->SelectIconName.empty()) CreateSelectButton(*row);
}

void rdrGuildSelector::CreateSelectButton(const rGuildSelectorData& row) {
    constexpr std::size_t MOST = 3;
    const bool canApply = !row.SelfStats || (row.SelfStats->GuildApplications.size() < MOST && !isMember());
    const auto button = createSmallButton(mUiFactory, row.GuildInfo, row.SelectIconName, row.SelectedCB);
    button->SetTooltip(cQuorvansKivoFactory::CreateCustomTooltip(canApply ? ReplaceClickText(L("guild_component_confirm_tooltip")) : L("guild_component_cant_apply_tooltip")));
    button->SetEnabled(canApply);
}

rdrPendingGuildApplication::rdrPendingGuildApplication(cRendererArgs args) : rdrKivoBase(std::move(args)) {
    const auto row = std::dynamic_pointer_cast<rPendingGuildApplicationData>(Data());
    mUiFactory.CreateContainer(0, 0, Width(), Height());
    const cGuildInfo* guild = row->GuildInfo ? &*row->GuildInfo : nullptr;
    createPlate(mUiFactory, guild, [id = guild ? guild->GuildId : -1, show = row->ShowProfileCB] { show(id); });
    if (guild) createSmallButton(mUiFactory, *guild, "close", row->CancelCB);
}
