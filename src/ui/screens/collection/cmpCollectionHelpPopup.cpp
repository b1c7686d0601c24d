/*
 * Builds a help page on one picture, slides it in from below and slides it out again. The
 * constructor lays out everything at once: the heading texts first, then a column of text for each
 * topic and the words under the pictures. Without scrapping the left topic is left out and its
 * part of the picture covered. Both buttons end in CloseCB, which lets the popup queue go on.
 */
#include "cmpCollectionHelpPopup.h"
#include "cDeploymentConfig.h"
#include "cResourceMgr.h"
#include "frame/shortcuts.h"

using Look = cQuorvansUiConstants;

static constexpr auto CENTRE = ui::TextStyle::Centre;

cmpCollectionHelpPopup::cmpCollectionHelpPopup() {
    mPanel = mUiFactory.CreateImage(0, 0, "collection_instructions", {}, {.hAlign = eKivoHAlign::CENTER});
    // The panel starts just below the visible area, and ShowPopupCB slides it in from there.
    mPanel->y = mMainContainer->Height();
    const bool canScrap = cGlobals::DeploymentConfig->ScrappingEnabled;
    // The cover has to be added before the labels and buttons, as later children are drawn over
    // earlier ones.
    if (!canScrap) CoverScrapping();
    cQuorvansKivoFactory factory(*mPanel);
    factory.CreateContainer(0, 0, mPanel->Width(), mPanel->Height());
    factory.CreateLabelIn({Scale(184), Scale(10), Scale(420), Scale(52)}, Look::LabelStyleHeaderKelmScot, Scale(36),
                          {.text = L("collection_help_popup_title"), .textAlign = CENTRE});
    factory.CreateQuorvansCloseButton(Scale(730), Scale(17), [this](cComponentData&) { CloseCB(); });
    factory.CreateLabelIn({Scale(94), Scale(96), Scale(600), Scale(44)}, Look::LabelStyleGoldKelmScot, Scale(30),
                          {.text = L("collection_help_popup_subtitle"), .textAlign = CENTRE});
    factory.CreateLabelWithStyle(0, Scale(145), Look::LabelStyleBodyKomika, Scale(24),
        {.maxTextWidth = int(Scale(510)), .text = L("collection_help_popup_message"), .textAlign = CENTRE, .verticalSpacing = Scale(-4)},
        {.hAlign = eKivoHAlign::CENTER});

    // Each word stands below its picture, by its place from the panel's middle.
    if (canScrap) {
        CreateSection(110, "scrapping");
        CreateCaption(-230, 115, "card");
        CreateCaption(-75, 120, "stone");
        CreateCaption(-75, 215, "essence");
    }
    CreateSection(430, "foiling");
    CreateCaption(75, 115, "card");
    CreateCaption(240, 115, "foiled");
    factory.CreateQuorvansButton(0, 0, Look::BUTTON_SIZE_60_150_GREEN, [this](cComponentData&) { CloseCB(); }, L("okay"), {.fontSizeOverride = Scale(28)},
        {.bottom = Scale(-30), .hAlign = eKivoHAlign::CENTER, .mouseClickSound = cKivoSounds::MOUSE_DEFAULT_CLICK,
         .mouseOverSound = cKivoSounds::MOUSE_DEFAULT_MOUSEOVER, .name = "okay", .vAlign = eKivoVAlign::BOTTOM});
    ShowPopupCB = [this] { SlideIn(*mPanel); };
}

// With the plain corner of the other help page, turned over.
void cmpCollectionHelpPopup::CoverScrapping() {
    // The clip is given in the cover's own coordinates, before it is mirrored. With scaleX -1 and
    // x at the panel's width, a point at x lands at width - x, so the stretch from 414 to 788
    // shows from width - 788 to width - 414.
    const ui::Rect corner{Scale(414), Scale(311), Scale(374), Scale(254)};
    auto cover = ui::New<cKivoContainer>(mPanel->Width(), mPanel->Height());
    cover->Add(ui::New<cKivoImage>(cResourceMgr::GetInstance().getBitmapAsset("crafting_popup")));
    cover->clip = corner;
    cover->scaleX = -1;
    cover->x = mPanel->Width();
    mPanel->Add(cover);
}

// The topic picks both texts: "foiling" gives collection_help_popup_foiling_title and
// collection_help_popup_foiling_message. With x at 110 and 430 and text at most 250 wide, the
// columns end at 360 and 680 and do not meet.
void cmpCollectionHelpPopup::CreateSection(double x, const std::string& topic) {
    constexpr double Y = 240, WIDTH = 250;
    const std::string key = "collection_help_popup_" + topic;
    const cKivoOptions inColumn{.hAlign = eKivoHAlign::CENTER};
    mPanel->Add(mUiFactory.CreateVGroup(Scale(x), Scale(Y), {
        mUiFactory.CreateLabelWithStyle(0, 0, Look::LabelStyleGoldKelmScot, Scale(24), {.text = L(key + "_title")}, inColumn),
        mUiFactory.CreateLabelWithStyle(0, 0, Look::LabelStyleBodyKomika, Scale(20),
            {.maxTextWidth = int(Scale(WIDTH)), .text = L(key + "_message"), .textAlign = CENTRE, .verticalSpacing = Scale(-6)}, inColumn)},
        Scale(-1)));
}

void cmpCollectionHelpPopup::CreateCaption(double x, double y, const char* text) {
    mPanel->AddChildComponent(mUiFactory.CreateLabelWithStyle(0, 0, Look::LabelStyleBodyKelmScot, Scale(20), {.text = L(std::string("collection_help_popup_") + text)},
        {.hAlign = eKivoHAlign::CENTER, .hCenter = Scale(x), .vAlign = eKivoVAlign::CENTER, .vCenter = Scale(y)}));
}

void cmpCollectionHelpPopup::CloseCB() {
    // GoOn is handed to SlideOut as its callback instead of being called here, so that the panel
    // can leave first.
    SlideOut(*mPanel, [] { popups().GoOn(); });
}
