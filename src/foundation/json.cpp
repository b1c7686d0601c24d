#include "json.h"
#include "cGameError.h"
#include "texts.h"
#include <algorithm>
#include <array>
#include <charconv>
#include <cmath>

namespace {

constexpr int MAX_DEPTH = 64;
constexpr double TWO_TO_32 = 4294967296.0;

const cJson& none() {
    static const cJson value;
    return value;
}

// The number at the start of a text, and what follows it there.
struct cLeadingNumber {
    double Number = 0;
    std::string_view Rest;
    cLeadingNumber(std::string_view text, std::chars_format format) : Rest(trimmed(text)) {
        if (Rest.starts_with("0x") || Rest.starts_with("0X")) {
            Rest.remove_prefix(2);
            format = std::chars_format::hex;
        } else if (Rest.starts_with('+')) {
            Rest.remove_prefix(1);
        }
        const char* end = Rest.data() + Rest.size();
        Rest = {std::from_chars(Rest.data(), end, Number, format).ptr, end};
        if (!std::isfinite(Number)) Number = 0;
    }
};

} // namespace

cJson parseJson(std::string_view text) {
    const auto limitDepth = [](int depth, cJson::parse_event_t, cJson&) {
        if (depth > MAX_DEPTH) throw cGameError("JSON Parse Error: nested too deep");
        return true;
    };
    try {
        return cJson::parse(text, limitDepth);
    } catch (const cJson::parse_error& fault) {
        throw cGameError("JSON Parse Error: no JSON at byte " + std::to_string(fault.byte));
    } catch (const cJson::out_of_range&) {
        throw cGameError("JSON Parse Error: a number is too large");
    }
}

std::int32_t toInt32(double number) {
    if (!std::isfinite(number)) return 0;
    const double low = std::fmod(std::trunc(number), TWO_TO_32);
    return static_cast<std::int32_t>(static_cast<std::uint32_t>(static_cast<std::int64_t>(low)));
}

std::int32_t asInt(const cJson& value) { return toInt32(asNumber(value)); }

std::int32_t wholeOrZero(const cJson& value) {
    if (!value.is_number()) return 0;
    const double number = value.get<double>();
    return toInt32(number) == number ? toInt32(number) : 0;
}

std::int32_t parseInt(const cJson& value) {
    return toInt32(cLeadingNumber(asText(value), std::chars_format::fixed).Number);
}

double asNumber(const cJson& value) {
    if (value.is_string()) {
        const cLeadingNumber found(value.get_ref<const std::string&>(), std::chars_format::general);
        return found.Rest.empty() ? found.Number : 0;
    }
    if (value.is_boolean()) return value.get<bool>();
    return value.is_number() ? value.get<double>() : 0;
}

bool asFlag(const cJson& value) {
    if (value.is_string()) return !value.get_ref<const std::string&>().empty();
    return value.is_structured() || asNumber(value) != 0;
}

bool isAboveZero(const cJson& value) { return asNumber(value) > 0; }
bool equalsOne(const cJson& value) { return asNumber(value) == 1; }

std::string asText(const cJson& value) {
    if (value.is_null()) return {};
    if (value.is_string()) return value.get<std::string>();
    return value.is_number() ? numberText(value.get<double>()) : value.dump();
}

std::string numberText(double number) {
    if (std::isnan(number)) return "NaN";
    if (number == 0) return "0";
    const double size = std::abs(number);
    const auto format = size >= 1e-6 && size < 1e21 ? std::chars_format::fixed : std::chars_format::scientific;
    std::array<char, 32> text{};
    const auto written = std::to_chars(text.data(), text.data() + text.size(), number, format);
    return {text.data(), written.ptr};
}

const cJson& member(const cJson& object, std::string_view key) {
    if (!object.is_object()) return none();
    const auto found = object.find(key);
    return found == object.end() ? none() : *found;
}
const cJson& member(const cJson& list, std::size_t position) {
    return list.is_array() && position < list.size() ? list[position] : none();
}

std::vector<int> asInts(const cJson& list) {
    std::vector<int> numbers;
    if (list.is_array()) std::ranges::transform(list, std::back_inserter(numbers), asInt);
    return numbers;
}

bool has(const cJson& object, std::string_view key) { return object.is_object() && object.contains(key); }
bool isGiven(const cJson& object, std::string_view key) { return asFlag(member(object, key)); }

void EnsureObjectHasProperties(const cJson& object, std::initializer_list<std::string_view> keys, std::string_view name) {
    for (const std::string_view key : keys)
        if (!has(object, key))
            throw cGameError("JSON Parse Error: Object " + std::string(name) + " is lacking the property " + std::string(key));
}
