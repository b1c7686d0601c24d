// Small things that many rooms share.
#pragma once
#include <cstdint>
#include <filesystem>
#include <string>
#include <string_view>
#include <vector>

// ---- durations in seconds, dates in seconds since 1970
std::string ConvertSecondsToMSString(std::int64_t seconds);         // "100:00"
std::string ConvertSecondsToHMString(std::int64_t seconds);         // "01:30", below a minute a text
std::string ConvertSecondsToHMSString(std::int64_t seconds);        // "48:00:00", beyond that days
std::string GetTimeDifferenceAsString(std::int64_t seconds);        // "01:01:01:01"
std::string GetTimeAsAge(std::int64_t serverTime);                  // how long ago, by the server's clock
std::string GetIsoFormattedDate(std::int64_t time);                 // "2013-05-24 18:30:00", UTC
std::string FormatTimestampAsShortDate(std::int64_t time);          // "05/24/13" where the player is
std::string formatUtc(const char* format, std::int64_t time);       // the fields of strftime

std::string GetRankString(std::int32_t rank);                       // "1st"
std::string ReplaceClickText(std::string text);                     // "[click]" reads "tap" on a tablet

// Data files name functions with their arguments: "HasStars(3)". Without arguments there is one empty parameter.
struct cFunctionText {
    std::string functionName;
    std::vector<std::string> params;
};
cFunctionText SplitFunctionString(std::string_view text);

std::string readFile(const std::filesystem::path& path);            // throws, naming the file
std::string toBase64(std::string_view bytes);
std::string fromBase64(std::string_view text);          // throws for what is none
std::string decrypt(std::string_view base64);           // of a data file; throws for what is not Base64
std::string sha256Hex(std::string_view text);           // lower case

// ---- chance for the screens. The rules of a battle draw from the battle's own seed.
void InitTwister(double seed = 0);
std::int32_t RandomIntFromRange(std::int32_t min, std::int32_t max);            // `max` never comes
std::int32_t RandomIntFromRangeInclusive(std::int32_t min, std::int32_t max);
double RandomPart();                                    // of 1, for places that may differ from player to player
