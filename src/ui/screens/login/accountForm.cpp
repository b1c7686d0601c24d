#include "accountForm.h"
#include "LocalStore.h"
#include "cConstants.h"
#include "cGameError.h"
#include "cResourceMgr.h"
#include "portal/cPortalMgr.h"
#include "texts.h"
#include "utf8.h"

cIOSPortalInst& accountPortal() { return dynamic_cast<cIOSPortalInst&>(cPortalMgr::GetInstance().Portal()); }

namespace accountForm {

bool isLongEnough(const std::string& email) {
    constexpr std::size_t LEAST_CHARACTERS = 3;
    return ui::CountCharacters(email) >= LEAST_CHARACTERS;
}

std::string addressOf(const std::string& typed) { return toLower(trimmed(typed)); }

static constexpr const char* EMAIL_KEY = "email";

std::string storedEmail() {
    try {
        return ui::LocalStore(cConstants::SHARED_OBJECT_NAME).Get(EMAIL_KEY).value_or("");
    } catch (const cGameError&) {                       // without a store on this device, the player types it each time
        return "";
    }
}

void storeEmail(const std::string& email) {
    try {
        ui::LocalStore(cConstants::SHARED_OBJECT_NAME).Set(EMAIL_KEY, email);
    } catch (const cGameError&) {}
}

ui::BitmapRef mirrored(const ui::BitmapRef& bitmap) {
    if (!bitmap) return nullptr;
    auto result = std::make_shared<ui::Bitmap>(*bitmap);
    std::uint32_t* pixels = result->Write();
    for (int row = 0; row < result->h; ++row) std::reverse(pixels + row * result->w, pixels + (row + 1) * result->w);
    return result;
}

void addPanel(cQuorvansKivoFactory& factory, ui::Rect place, const std::string& frameName) {
    constexpr double INSET = 4, CORNER = 8;
    factory.CreateRectangle(place.x + INSET, place.y + INSET, place.w - 2 * INSET, place.h - 2 * INSET,
                            {.ellipseHeight = 2 * CORNER, .ellipseWidth = 2 * CORNER, .fillAlpha = .8, .outlineThickness = 0});
    const ui::BitmapRef frame = cResourceMgr::GetInstance().getBitmapAsset(frameName);
    factory.CreateImageFromBitmapData(place.x, place.y, frame);
    if (frame) factory.CreateImageFromBitmapData(place.Right() - frame->Width(), place.y, mirrored(frame));
}

ui::Ref<cKivoTextInput> addField(cQuorvansKivoFactory& factory, ui::Rect place, cKivoTextInputOptions options) {
    constexpr double CORNER = 6, INDENT = 10, FONT_SIZE = 22;
    factory.CreateRectangle(place.x, place.y, place.w, place.h,
                            {.ellipseHeight = 2 * CORNER, .ellipseWidth = 2 * CORNER, .fillColor = cQuorvansUiConstants::COLOR_WHITE,
                             .outlineColor = cQuorvansUiConstants::COLOR_DARK_BROWN});
    options.height = FONT_SIZE * 1.25;
    options.width = place.w - 2 * INDENT;
    options.maxChars = MOST_CHARACTERS;
    options.restrict = std::nullopt;
    return factory.AddComponent(place.x + INDENT, place.y + (place.h - options.height) / 2,
                                ui::New<cKivoTextInput>("Komika", FONT_SIZE, cQuorvansUiConstants::COLOR_BLACK, std::move(options)));
}

}
