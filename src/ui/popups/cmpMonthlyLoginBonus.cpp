#include "cmpMonthlyLoginBonus.h"
#include <array>

using Look = cQuorvansUiConstants;
using ui::Ref;

static constexpr int LOGINS_FOR_GEMS = 10, LOGINS_FOR_CARD = 20;

cmpMonthlyLoginBonus::cmpMonthlyLoginBonus(int logins) {
    constexpr std::uint32_t OUTLINE = 0xCD5701;
    constexpr double TITLE_TOP = -7, MESSAGE_TOP = 22, BAR_TOP = 45, TEXT_WIDTH = 420;
    mUiFactory.CreateContainer(0, 0, Width(), Height());
    mUiFactory.CreateImage(0, 0, "special_frame_large");
    const auto centredAt = [](double top) { return cKivoOptions{.hAlign = eKivoHAlign::CENTER, .top = Scale(top), .vAlign = eKivoVAlign::TOP}; };
    mUiFactory.CreateLabel(0, 0, "KelmScot", Scale(30),
        {.filters = {cKivoConstants::GetTextOutlineFilter(OUTLINE)}, .text = L("monthly_login_bonus_title_text")}, centredAt(TITLE_TOP));
    auto message = mUiFactory.CreateLabelWithStyle(0, 0, Look::LabelStyleHeaderKomika, Scale(18), {.text = L("monthly_login_bonus_message_text")},
                                                   centredAt(MESSAGE_TOP));
    cQuorvansKivoFactory::FitLabel(*message, Scale(TEXT_WIDTH));
    mUiFactory.CreateHGroup(0, 0, {CreateBar(logins), CreateChest(logins >= LOGINS_FOR_CARD)}, 0, centredAt(BAR_TOP));
}

Ref<cKivoComponent> cmpMonthlyLoginBonus::CreateBar(int logins) {
    constexpr std::array FILL_OFFSETS{0, 27, 50, 73, 96, 119, 142, 165, 188, 211, 234, 257, 280, 303, 326, 349, 372, 395, 418, 440, 464};
    constexpr std::uint32_t GROUND = 0x464B4F;
    auto frame = mUiFactory.CreateImage(0, 0, "monthly_bonus_frame");
    auto bar = ui::New<cKivoContainer>(frame->Width(), frame->Height());
    bar->SetVerticalAlignment(eKivoVAlign::BOTTOM);
    auto inside = bar->AddChildComponent(ui::New<cKivoContainer>(frame->Width(), frame->Height()));
    inside->layer = true;                               // so that its mask cuts nothing else
    inside->AddChildComponent(mUiFactory.CreateRectangle(0, 0, frame->Width(), frame->Height(), {.fillColor = GROUND, .outlineThickness = 0}));
    auto fill = inside->AddChildComponent(mUiFactory.CreateImage(0, 0, "monthly_bonus_fill"));
    fill->scaleX = Scale(FILL_OFFSETS[std::size_t(std::clamp(logins, 0, LOGINS_FOR_CARD))]);        // the picture is one unit wide
    inside->AddChildComponent(mUiFactory.CreateImage(0, 0, "monthly_bonus_frame_mask"))->blend = ui::Blend::Keep;
    bar->AddChildComponent(frame);

    constexpr double MARKER_X = 213, MARKER_Y = 6, MARKER_WIDTH = 20, MARKER_HEIGHT = 26, BURST = .44, GEM = .65;
    auto marker = ui::New<cKivoContainer>(Scale(MARKER_WIDTH), Scale(MARKER_HEIGHT));
    marker->x = Scale(MARKER_X), marker->y = Scale(MARKER_Y);
    if (logins >= LOGINS_FOR_GEMS)
        marker->AddChildComponent(mUiFactory.CreateImage(0, 0, "star_burst_large", {.bitmapDataScale = Scale(BURST)}, CENTRED))->filters = {Look::DropShadow};
    marker->AddChildComponent(mUiFactory.CreateImage(0, 0, "header_gem", {.bitmapDataScale = Scale(GEM)}, CENTRED));
    if (logins >= LOGINS_FOR_GEMS)
        marker->AddChildComponent(mUiFactory.CreateLabelWithStyle(0, 0, Look::LabelStyleWhiteKelmScot, Scale(18), {.text = "20"},
            {.bottom = -Scale(10), .hAlign = eKivoHAlign::CENTER, .vAlign = eKivoVAlign::BOTTOM}));
    bar->AddChildComponent(marker);
    return bar;
}

Ref<cKivoComponent> cmpMonthlyLoginBonus::CreateChest(bool isReached) {
    auto chest = mUiFactory.CreateImage(0, 0, isReached ? "chest_open_epic" : "chest_closed_epic", {.bitmapDataScale = Scale(.5)}, CENTRED);
    auto box = ui::New<cKivoContainer>(chest->Width(), chest->Height());
    box->SetAlignmentProperties({.bottom = -Scale(2), .vAlign = eKivoVAlign::BOTTOM});
    if (isReached)
        box->AddChildComponent(mUiFactory.CreateImage(0, 0, "star_burst_large", {.bitmapDataScale = Scale(.55)}, CENTRED))->filters = {Look::DropShadow};
    box->AddChildComponent(chest);
    return box;
}
