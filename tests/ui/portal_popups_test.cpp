// What portals put between the player and the game.
#include "cShopTest.h"
#include "popups/cmpKongregateGuestPopup.h"

namespace {

class PortalPopups : public cShopTest {};

TEST_F(PortalPopups, KeepAGuestOfKongregateAtTheDoor) {
    int logins = 0;
    for (const bool isSmall : {false, true}) {
        cGlobals::UseChatSlideout = isSmall;
        Show(ui::New<cmpKongregateGuestPopup>(cKongregateGuestPopupData{[&] {
            ++logins;
            Popups().CloseGenericKivoComponentPopup();  // he has an account there
        }}));
        ExpectPicture(isSmall ? "kongregate_guest_on_a_small_display" : "kongregate_guest");
        Press("log_in");
    }
    cGlobals::UseChatSlideout = false;
    EXPECT_EQ(logins, 2);
}

}
