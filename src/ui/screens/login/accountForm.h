// What the screens of the account share.
#pragma once
#include "cKivoTextInput.h"
#include "frame/cQuorvansKivoFactory.h"
#include "portal/cIOSPortalInst.h"
#include <optional>

cIOSPortalInst& accountPortal();

namespace accountForm {
inline constexpr int MOST_CHARACTERS = 250;
std::string addressOf(const std::string& typed);        // tablets write the first letter large, and add a blank
bool isLongEnough(const std::string& email);            // to ask the server about it
// Black panel with the frame's picture on its left, and mirrored on its right.
void addPanel(cQuorvansKivoFactory& factory, ui::Rect place, const std::string& frameName);
// A white field to type into.
ui::Ref<cKivoTextInput> addField(cQuorvansKivoFactory& factory, ui::Rect place, cKivoTextInputOptions options);
// The address of whoever came last, kept on this device.
std::string storedEmail();
void storeEmail(const std::string& email);
// What has been typed, while the server has not answered yet: when the game must start again, the form comes back as it was.
struct cTyped {
    std::string Email, Password, Confirmation;
    bool IsRegistration = false;
};
inline std::optional<cTyped> Unanswered;
ui::BitmapRef mirrored(const ui::BitmapRef& bitmap);
}
