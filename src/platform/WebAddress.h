#pragma once
#include <cstdint>
#include <functional>
#include <map>
#include <string>
#include <string_view>

namespace ui {

std::string WebHost(const std::string& address);        // in lower case; "" for what is no http or https address
std::string WebPlace(const std::string& host, int port);            // "http://host:port"
std::string FormText(const std::string& text);          // as a field of a form travels
std::map<std::string, std::string, std::less<>> FormFields(std::string_view form);      // by name; of two with one name the last
std::int64_t WebDate(const std::string& text);          // "Sat, 05 Dec 2026 10:00:00 GMT", as seconds since 1970; -1 for none
void OpenWebAddress(const std::string& address);        // in the player's browser; throws when that cannot be

}
