// All text that players see, by its key.
#pragma once
#include <functional>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

std::string L(std::string_view key, bool collapseQuotes = false);   // the current language's text, else English, else "[key]"
bool Lexists(std::string_view key);                     // in the current language, whatever English has
double Scale(double length);                            // layout units in display units

// Texts hold placeholders such as "[amount]", of which the first one counts.
std::string replaceFirst(std::string text, std::string_view placeholder, std::string_view value);

std::string toLower(std::string_view text);             // letters A to Z only
std::string toUpper(std::string_view text);
std::string_view trimmed(std::string_view text, std::string_view characters = " \t\r\n");
std::vector<std::string> split(std::string_view text, char separator);

struct cTextHash {
    using is_transparent = void;
    std::size_t operator()(std::string_view key) const { return std::hash<std::string_view>()(key); }
};
using cTextTable = std::unordered_map<std::string, std::string, cTextHash, std::equal_to<>>;

// The records of a table file as the asset server delivers it: CR LF between records, quoted fields.
// Fields keep their quotation marks, which `cleanedText` takes off.
std::vector<std::vector<std::string>> readTextRecords(std::string_view file);
std::string cleanedText(std::string_view field);
