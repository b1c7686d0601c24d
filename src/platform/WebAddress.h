#pragma once
#include <string>

namespace ui {

std::string WebHost(const std::string& address);        // in lower case; "" for what is no http or https address
void OpenWebAddress(const std::string& address);        // in the player's browser; throws when that cannot be

}
