#pragma once
#include <string>

namespace ui {

void SetClipboard(const std::string& text);
std::string Clipboard();                                // without a window: what this program put there

}
