#include "rdrPlayer.h"
#include "cDefDataMgr.h"
#include "cPlayerIconDef.h"
#include "cResourceMgr.h"
#include "frame/shortcuts.h"

using Look = cQuorvansUiConstants;

static constexpr double ICON_SCALE = .4, ACTION_SCALE = .75, NAME_X = 68, NAME_SIZE = 20;

rdrPlayer::rdrPlayer(cRendererArgs args) : rdrKivoBase(std::move(args)) {
    mUiFactory.CreateContainer(0, 0, RDR_WIDTH, RDR_HEIGHT);
    auto background = mUiFactory.CreateImage(0, 0, "player_component", {}, {.filters = {{Look::DropShadow}},
        .mouseClickSound = cKivoSounds::MOUSE_DEFAULT_CLICK, .mouseOverSound = cKivoSounds::MOUSE_DEFAULT_MOUSEOVER});
    background->SetIsButton(true);
    background->SetCustomClickCB([this](cComponentData&) {
        if (mPlayer->ClickedCB) mPlayer->ClickedCB(*this);
    });

    mIcon = AddImage("", 1, {.left = 15, .top = 7});
    AddImage("player_frame_tie", .8, {.left = 14, .top = 6})->colour.mul = {205 / 128.f, 142 / 128.f, 12 / 128.f, 1};
    mName = mUiFactory.CreateLabelWithStyle(NAME_X, 7, Look::LabelStyleHeaderKelmScot, NAME_SIZE, {}, {.mouseChildren = false, .mouseEnabled = false});
    mRank = AddImage("member_rank_icon", 1, {.bottom = 6, .left = 6});
    mStars = AddNumber("star", .4, 64, 3, 92);
    mRating = AddNumber("war_icon", .6, 128, 5, 150);
    mHonor = AddNumber("honor_small", .6, 193, 5, 216);

    mAction = mUiFactory.CreateQuorvansButton(17, 8, Look::BUTTON_SIZE_44_44, [this](cComponentData& data) {
        data.Data = mPlayer;
        if (mPlayer->IconClickedCB) mPlayer->IconClickedCB(data);
    }, "", {}, {.mouseClickSound = cKivoSounds::MOUSE_DEFAULT_CLICK, .mouseOverSound = cKivoSounds::MOUSE_DEFAULT_MOUSEOVER, .name = "action"});
    mActionIcon = mAction->AddChildComponent(mUiFactory.CreateImage(0, 0, "", {}, {.hAlign = eKivoHAlign::CENTER, .vAlign = eKivoVAlign::CENTER}));
    Update();
}

ui::Ref<cKivoImage> rdrPlayer::AddImage(const std::string& name, double scale, const cKivoOptions& place) {
    auto image = mUiFactory.CreateImage(0, 0, name, {.bitmapDataScale = scale}, place);
    image->SetAlignmentProperties({.hAlign = eKivoHAlign::LEFT, .vAlign = place.bottom ? eKivoVAlign::BOTTOM : eKivoVAlign::TOP});
    image->pointer = image->pointerChildren = false;    // taps are for the row
    return image;
}

ui::Ref<cKivoLabel> rdrPlayer::AddNumber(const std::string& iconName, double iconScale, double iconX, double iconBottom, double textX) {
    AddImage(iconName, iconScale, {.bottom = iconBottom, .left = iconX});
    return mUiFactory.CreateLabelWithStyle(textX, 0, Look::LabelStyleHeaderKomika, 20, {},
                                           {.bottom = 2, .mouseChildren = false, .mouseEnabled = false, .vAlign = eKivoVAlign::BOTTOM});
}

void rdrPlayer::UpdateData(const cKivoRow& row) {
    if (row == Data()) return;
    rdrKivoBase::UpdateData(row);
    Update();
}

void rdrPlayer::Update() {
    mPlayer = std::dynamic_pointer_cast<rPlayerData>(Data());
    visible = bool(mPlayer);
    if (!mPlayer) return;
    const cServerPlayerInfo& player = mPlayer->PlayerInfo;
    const auto picture = [](const std::string& name, double scale) { return cResourceMgr::GetInstance().getBitmapAssetScaled(name, scale, scale); };
    if (const cPlayerIconDef* icon = game().GetPlayerIconDef(player.ProfilePicId))
        mIcon->SetBitmap(eKivoButtonState::NORMAL, picture(icon->ImageName, ICON_SCALE));
    constexpr double RIGHT_MARGIN = 10;
    cQuorvansKivoFactory::SetFittingText(*mName, player.PlayerName, NAME_SIZE, RDR_WIDTH - NAME_X - RIGHT_MARGIN);
    mRank->visible = player.GuildStatus != -1;
    mRank->colour = Look::GetGuildStatusColorTransform(player.GuildStatus);
    constexpr double NUMBER_SIZE = 20, STARS_WIDTH = 36, HONOUR_WIDTH = 48;
    cQuorvansKivoFactory::SetFittingText(*mStars, std::to_string(player.NumStars), NUMBER_SIZE, STARS_WIDTH);
    cQuorvansKivoFactory::SetFittingText(*mHonor, std::to_string(player.Honor), NUMBER_SIZE, HONOUR_WIDTH);
    const std::map<int, int> ratings{{6, player.BeginnerRating}, {7, player.LimitedRating}, {8, player.PvpRating}};
    const auto rating = ratings.find(mPlayer->ShowLadderRating);
    mRating->SetText(rating == ratings.end() ? "" : std::to_string(rating->second));
    mAction->visible = !mPlayer->Icon.empty();
    mAction->SetEnabled(bool(mPlayer->ClickedCB));
    if (mAction->visible) mActionIcon->SetBitmap(eKivoButtonState::NORMAL, picture(mPlayer->Icon, ACTION_SCALE));
}
