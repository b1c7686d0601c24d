#include "characters.h"
#include "texts.h"
#include <regex>

// Controls and breaks, marks and overrides of direction, blanks of every width. Bytes of UTF-8 have the same order as its signs.
static bool isBlank(std::string_view sign) {
    constexpr std::pair<std::string_view, std::string_view> BLANKS[]{{{"\0", 1}, " "}, {"\x7F", "\u00A0"}, {"\u061C", "\u061C"}, {"\u2000", "\u200A"},
        {"\u200E", "\u200F"}, {"\u2028", "\u202F"}, {"\u205F", "\u2069"}, {"\u3000", "\u3000"}};
    return std::ranges::any_of(BLANKS, [sign](const auto& range) { return range.first <= sign && sign <= range.second; });
}

std::string onOneLine(std::string_view text) {
    std::string line;
    while (!text.empty()) {
        const auto first = static_cast<unsigned char>(text[0]);
        const std::string_view sign = text.substr(0, first < 0xC0 ? 1 : first < 0xE0 ? 2 : first < 0xF0 ? 3 : 4);
        if (!isBlank(sign)) line += sign;
        else if (!line.ends_with(' ')) line += ' ';
        text.remove_prefix(sign.size());
    }
    return line;
}

bool isNameOfHouse(std::string_view name) {
    constexpr std::string_view SIGNS = "0134571l", LOOK_LIKE = "oieastii";
    std::string letters;
    for (const char sign : toLower(name.substr(0, name.find_last_not_of("0123456789_-") + 1)))
        if (const std::size_t other = SIGNS.find(sign); sign != '_' && sign != '-') letters += other == std::string_view::npos ? sign : LOOK_LIKE[other];
    static const std::regex house("(the|chat|game|quorvans)*(admin|administrator|moderator|server|staff|support|system|quorvans)s?");
    return std::regex_match(letters, house);
}
