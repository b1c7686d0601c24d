#include "cUtils.h"
#include "cGameError.h"
#include "cGlobals.h"
#include "cMersenneTwister.h"
#include "cTimeMgr.h"
#include <array>
#include <ctime>
#include <fstream>
#include <iterator>
#include <random>
#include <sodium.h>

namespace {

constexpr std::int64_t MINUTE = 60, HOUR = 3600, DAY = 86400;

std::string padded(std::int64_t number) { return (number < 10 ? "0" : "") + std::to_string(number); }

std::string formatted(const char* format, const std::tm& fields) {
    std::array<char, 64> text{};
    return {text.data(), std::strftime(text.data(), text.size(), format, &fields)};
}

cMersenneTwister& screenTwister() {
    static cMersenneTwister twister(0);
    return twister;
}

} // namespace

std::string ConvertSecondsToMSString(std::int64_t seconds) { return padded(seconds / MINUTE) + ":" + padded(seconds % MINUTE); }

std::string ConvertSecondsToHMString(std::int64_t seconds) {
    if (seconds < MINUTE) return replaceFirst(L("time_in_seconds"), "[seconds]", std::to_string(seconds));
    return padded(seconds / HOUR) + ":" + padded(seconds % HOUR / MINUTE);
}

std::string ConvertSecondsToHMSString(std::int64_t seconds) {
    const std::int64_t hours = seconds / HOUR;
    if (hours > 48) return std::to_string(hours / 24) + " days";
    return padded(hours) + ":" + ConvertSecondsToMSString(seconds % HOUR);
}

std::string GetTimeDifferenceAsString(std::int64_t seconds) {
    return padded(seconds / DAY) + ":" + ConvertSecondsToHMSString(seconds % DAY);
}

std::string GetTimeAsAge(std::int64_t serverTime) {
    const std::int64_t age = std::max<std::int64_t>(cGlobals::TimeMgr->CurrentTime() - serverTime, 0);      // the server's clock may have been ahead
    const auto text = [age](const char* key, std::int64_t unit) { return replaceFirst(L(key), "[value]", std::to_string(age / unit)); };
    if (age < HOUR) return text("age_minutes", MINUTE);
    return age < DAY ? text("age_hours", HOUR) : text("age_days", DAY);
}

std::string GetIsoFormattedDate(std::int64_t time) { return formatUtc("%Y-%m-%d %H:%M:%S", time); }

std::string FormatTimestampAsShortDate(std::int64_t time) {
    std::tm fields{};
    localtime_r(&time, &fields);
    return formatted("%m/%d/%y", fields);
}

std::string formatUtc(const char* format, std::int64_t time) {
    std::tm fields{};
    gmtime_r(&time, &fields);
    return formatted(format, fields);
}

std::string GetRankString(std::int32_t rank) {
    const int last = rank % 10;
    const bool hasOwnSuffix = last >= 1 && last <= 3 && rank % 100 != 10 + last;
    return std::to_string(rank) + L("standing_" + std::to_string(hasOwnSuffix ? last : 0) + "_suffix");
}

std::string ReplaceClickText(std::string text) {
    return replaceFirst(replaceFirst(std::move(text), "[click]", L("click")), "[click_lower]", L("click_lower"));
}

cFunctionText SplitFunctionString(std::string_view text) {
    const std::size_t open = text.find('('), close = text.rfind(')');
    if (open == std::string_view::npos) return {"", {""}};
    cFunctionText function{std::string(text.substr(0, open)), {}};
    const bool isClosed = close != std::string_view::npos && close > open;
    for (const std::string& param : split(isClosed ? text.substr(open + 1, close - open - 1) : "", ','))
        function.params.emplace_back(trimmed(param));
    return function;
}

std::string readFile(const std::filesystem::path& path) {
    std::ifstream file(path, std::ios::binary);
    if (!file || std::filesystem::is_directory(path)) throw cGameError("Can't read " + path.string());
    return {std::istreambuf_iterator<char>(file), {}};
}

std::string toBase64(std::string_view bytes) {
    std::string text(sodium_base64_encoded_len(bytes.size(), sodium_base64_VARIANT_ORIGINAL), '\0');
    sodium_bin2base64(text.data(), text.size(), reinterpret_cast<const unsigned char*>(bytes.data()), bytes.size(), sodium_base64_VARIANT_ORIGINAL);
    text.pop_back();
    return text;
}

std::string fromBase64(std::string_view text) {
    std::string bytes(text.size(), '\0');
    std::size_t size = 0;
    if (sodium_base642bin(reinterpret_cast<unsigned char*>(bytes.data()), bytes.size(), text.data(), text.size(), nullptr,
                          &size, nullptr, sodium_base64_VARIANT_ORIGINAL) != 0)
        throw cGameError("This is no Base64");
    bytes.resize(size);
    return bytes;
}

// Each byte is one character: documents hold nothing but ASCII, or the first 256 characters.
std::string decrypt(std::string_view base64) {
    const std::string bytes = fromBase64(base64);
    std::string text;
    text.reserve(bytes.size());
    for (const char c : bytes) {
        const auto code = static_cast<unsigned char>(c);
        if (code < 0x80) {
            text += c;
        } else {
            text += static_cast<char>(0xC0 | code >> 6);
            text += static_cast<char>(0x80 | (code & 0x3F));
        }
    }
    return text;
}

std::string sha256Hex(std::string_view text) {
    std::array<unsigned char, crypto_hash_sha256_BYTES> digest{};
    crypto_hash_sha256(digest.data(), reinterpret_cast<const unsigned char*>(text.data()), text.size());
    std::array<char, crypto_hash_sha256_BYTES * 2 + 1> hex{};
    return sodium_bin2hex(hex.data(), hex.size(), digest.data(), digest.size());
}

void InitTwister(double seed) {
    screenTwister().initGenerator(seed);
    screenTwister().generateRandomNum();
}

std::int32_t RandomIntFromRange(std::int32_t min, std::int32_t max) {
    return max <= min ? min : min + screenTwister().generateRandomNum() % (max - min);
}

std::int32_t RandomIntFromRangeInclusive(std::int32_t min, std::int32_t max) { return RandomIntFromRange(min, max + 1); }

double RandomPart() {
    static std::mt19937 generator{std::random_device{}()};
    return std::uniform_real_distribution<>()(generator);
}
