#include "guildFilters.h"
#include "texts.h"
#include <charconv>

namespace guild {

int filterValue(const cJson& filters, std::size_t which) {
    const cJson& value = member(filters, which);
    if (!value.is_string()) return value.is_number() ? asInt(value) : 0;
    const std::string text = asText(value);
    int number = 0;
    std::from_chars(text.data(), text.data() + text.size(), number);
    return number;
}

std::string withFilters(std::string text, const cJson& filters) {
    const std::string any = toLower(L("guild_admin_filter_any_text"));
    const int rating = filterValue(filters, FILTER_RATING), stars = filterValue(filters, FILTER_STARS), activity = filterValue(filters, FILTER_ACTIVITY);
    text = replaceFirst(std::move(text), "[Ranking]", rating > 0 ? replaceFirst(L("guild_filter_ranking_text"), "[Ranking]", std::to_string(rating)) : any);
    text = replaceFirst(std::move(text), "[MinStars]", stars > 0 ? std::to_string(stars) : any);
    return replaceFirst(std::move(text), "[Hours]", activity > 0 ? L("guild_activity_hours_" + std::to_string(activity) + "_text") : any);
}

}
