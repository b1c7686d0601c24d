#include "cmpChangeMemberRankPopup.h"
#include "frame/shortcuts.h"
#include "guildColumns.h"

using namespace guild;

cmpChangeMemberRankPopup::cmpChangeMemberRankPopup(const cGuildPlayerSlot& member, std::function<void(int)> guildStatusChangedCB)
    : mSelectedGuildStatus(member.GuildStatus), mGuildStatusChangedCB(std::move(guildStatusChangedCB)) {
    const int own = room().Guild->SelfPlayerSlot().GuildStatus;
    const bool mayChange = own <= STATUS_DUKE && own < member.GuildStatus;
    mBgImage = mUiFactory.CreateImage(0, mMainContainer->Height(), "popup_medium", {}, {.hAlign = eKivoHAlign::CENTER});
    mBgImage->AddChildComponent(mUiFactory.CreateLabelIn({Scale(130), Scale(14), Scale(320), Scale(46)}, Look::LabelStyleGoldKelmScot, Scale(30),
                                                         {.text = L("guild_change_rank_popup_title"), .textAlign = ui::TextStyle::Centre}));
    mBgImage->AddChildComponent(mUiFactory.CreateQuorvansCloseButton(Scale(530), Scale(8), [this](cComponentData&) { Close(false); }))->name = "close";
    mCheckImage = mUiFactory.CreateImage(0, 0, "check", {}, {.mouseEnabled = false});
    for (int rank = STATUS_KING; rank < STATUS_MAX_RANK; ++rank)
        CreateRow(rank, rank, guildStatusName(rank), L("player_guild_status_description_" + std::to_string(rank)), mayChange && (own == STATUS_KING || rank > own));
    CreateRow(STATUS_MAX_RANK, KICK, L("guild_change_rank_popup_kick_text"), " " + L("guild_change_rank_popup_kick_description"), mayChange);
    mBgImage->AddChildComponent(mCheckImage);           // over the boxes
    if (!mayChange) mCheckImage->filters = {{.kind = ui::Filter::Recolour, .matrix{.5f, .5f, .5f, 0, 0, .5f, .5f, .5f, 0, 0, .5f, .5f, .5f, 0, 0, 0, 0, 0, 1, 0}}};
    const char* const key = mayChange ? "guild_change_rank_popup_save_button" : "guild_change_rank_popup_okay_button";
    mBgImage->AddChildComponent(mUiFactory.CreateQuorvansButton(Scale(215), Scale(352), Look::BUTTON_SIZE_60_150_GREEN, [this, mayChange](cComponentData&) { Close(mayChange); },
        L(key), {.fontSizeOverride = Scale(26)}, {.mouseClickSound = cKivoSounds::MOUSE_DEFAULT_CLICK, .name = key}));
    ShowPopupCB = [this] { SlideIn(*mBgImage); };
}

void cmpChangeMemberRankPopup::CreateRow(int place, int value, const std::string& title, const std::string& description, bool isOffered) {
    constexpr double FIRST = 70, STEP = 56, BOX = 45, MIDDLE = 25;
    const double y = FIRST + place * STEP;
    if (value != KICK) {
        mBgImage->AddChildComponent(mUiFactory.CreateImage(Scale(40), Scale(y + 12), "member_rank_icon"))->colour = Look::GetGuildStatusColorTransform(value);
        mBgImage->AddChildComponent(mUiFactory.CreateRectangle(Scale(36), Scale(y + 51), Scale(500), Scale(2), {.outlineThickness = 0}));
    }
    const auto text = mBgImage->AddChildComponent(mUiFactory.CreateLabel(Scale(74), 0, "Komika", Scale(21), {.fontColor = Look::COLOR_BLACK,
        .htmlText = "<font face='KelmScot'>" + title + "</font>" + description, .maxTextWidth = int(Scale(400)), .verticalSpacing = -3}));
    text->y = Scale(y + MIDDLE) - text->TextHeight() / 2;
    const auto box = mBgImage->AddChildComponent(mUiFactory.CreateRectangle(Scale(488), Scale(y + 2), Scale(BOX), Scale(BOX), {.fillColor = 0xFFF8E4},
                                                                            {.name = "rank_box_" + std::to_string(value)}));
    if (value == mSelectedGuildStatus) mCheckImage->x = box->x + Scale(4), mCheckImage->y = box->y + Scale(4);
    if (!isOffered) return;
    box->SetIsButton(true);
    box->SetCustomClickCB([this, value, box = box.get()](cComponentData&) { RankBoxClicked(value, *box); });
}

void cmpChangeMemberRankPopup::RankBoxClicked(int value, const cKivoComponent& box) {
    if (value == mSelectedGuildStatus) return;
    mSelectedGuildStatus = value;
    click();
    mCheckImage->x = box.x + Scale(4), mCheckImage->y = box.y + Scale(4);
}

void cmpChangeMemberRankPopup::Close(bool saves) {
    SlideOut(*mBgImage, [choice = mSelectedGuildStatus, changed = saves ? mGuildStatusChangedCB : nullptr] {
        popups().CloseGenericKivoComponentPopup();
        if (changed) changed(choice);
    });
}
