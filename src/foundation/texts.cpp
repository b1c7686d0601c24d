/*
 * Looks up texts by key, with English behind the current language, and cuts table files into
 * records and fields. The cutting goes twice through one helper that minds quotation marks: first
 * at CR into records, then at commas into fields. Taking the marks off a field is a separate last
 * step, cleanedText.
 */
#include "texts.h"
#include "cGlobals.h"
#include <algorithm>

namespace {

// Cuts `text` at every separator that no quotation marks enclose. What follows an enclosed one is joined on with `glue`.
// `blanks` go from both ends of what stands before the first enclosed one, and nowhere else.
std::vector<std::string> splitOutsideQuotes(std::string_view text, char separator, std::string_view glue,
                                            std::string_view blanks) {
    std::vector<std::string> parts;
    bool isQuoted = false;
    // Cuts everywhere first, then joins again what quotation marks enclose. With commas, a,"b,c",d
    // gives the pieces a, "b, c" and d; the odd count of marks in "b opens a quotation, so c" is
    // joined on and closes it. A doubled mark inside a field counts as two and changes nothing.
    for (const std::string& piece : split(text, separator)) {
        if (isQuoted) {
            parts.back().append(glue).append(piece);
        } else {
            parts.emplace_back(trimmed(piece, blanks));
        }
        if (std::ranges::count(piece, '"') % 2) isQuoted = !isQuoted;
    }
    return parts;
}

std::string replaceAll(std::string text, std::string_view old, std::string_view with) {
    // The search goes on behind the inserted text, so four quotation marks collapse to two and not
    // to one.
    for (std::size_t at = text.find(old); at != std::string::npos; at = text.find(old, at + with.size()))
        text.replace(at, old.size(), with);
    return text;
}

} // namespace

std::string L(std::string_view key, bool collapseQuotes) {
    for (const cTextTable* table : {cGlobals::LocData, &cGlobals::EngLocData})
        if (const auto found = table->find(key); found != table->end())
            return collapseQuotes ? replaceAll(found->second, "\"\"", "\"") : found->second;
    return "[" + std::string(key) + "]";
}

bool Lexists(std::string_view key) { return cGlobals::LocData->contains(key); }
double Scale(double length) { return length * cGlobals::GameScale; }

std::string replaceFirst(std::string text, std::string_view placeholder, std::string_view value) {
    const std::size_t at = text.find(placeholder);
    return at == std::string::npos ? text : text.replace(at, placeholder.size(), value);
}

std::string toLower(std::string_view text) {
    std::string lower(text);
    for (char& c : lower)
        if (c >= 'A' && c <= 'Z') c = char(c - 'A' + 'a');
    return lower;
}

std::string toUpper(std::string_view text) {
    std::string upper(text);
    for (char& c : upper)
        if (c >= 'a' && c <= 'z') c = char(c - 'a' + 'A');
    return upper;
}

std::string_view trimmed(std::string_view text, std::string_view characters) {
    const std::size_t first = text.find_first_not_of(characters);
    if (first == std::string_view::npos) return {};
    return text.substr(first, text.find_last_not_of(characters) - first + 1);
}

std::vector<std::string> split(std::string_view text, char separator) {
    std::vector<std::string> parts;
    // Text with n separators gives n + 1 parts, empty ones included; empty text gives one empty
    // part.
    for (std::size_t end; (end = text.find(separator)) != std::string_view::npos; text.remove_prefix(end + 1))
        parts.emplace_back(text.substr(0, end));
    parts.emplace_back(text);
    return parts;
}

std::vector<std::vector<std::string>> readTextRecords(std::string_view file) {
    std::vector<std::vector<std::string>> records;
    // The LF after each CR stays at the head of the next record, where it is trimmed off the first
    // field. A CR inside quotation marks is dropped, as its glue is empty, which leaves a plain LF
    // in the text. Records of nothing but blanks and commas are left out.
    for (const std::string& record : splitOutsideQuotes(file, '\r', "", ""))
        if (!trimmed(record, " \t\r\n,").empty()) records.push_back(splitOutsideQuotes(record, ',', ",", " \t\r\n"));
    return records;
}

std::string cleanedText(std::string_view field) {
    if (field.starts_with('"')) field.remove_prefix(1);
    if (field.ends_with('"')) field.remove_suffix(1);
    return replaceAll(std::string(field), "\\n", "\n");
}
