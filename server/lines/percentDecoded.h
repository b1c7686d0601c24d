#pragma once
#include <cctype>
#include <string>
#include <string_view>

// A part of a web address, or a field of a form. What is no code stays as it is.
inline std::string percentDecoded(std::string_view text) {
    std::string decoded;
    for (std::size_t i = 0; i < text.size(); ++i) {
        const auto isHex = [&](std::size_t at) { return at < text.size() && std::isxdigit(static_cast<unsigned char>(text[at])); };
        if (text[i] != '%' || !isHex(i + 1) || !isHex(i + 2)) {
            decoded += text[i];
            continue;
        }
        decoded += char(std::stoi(std::string(text.substr(i + 1, 2)), nullptr, 16));
        i += 2;
    }
    return decoded;
}
