/*
 * Compiles the text once with PCRE2 and then tries it on one string after another. A text that
 * does not compile leaves mCode null, and IsIn then answers false. Copies of the object share the
 * one compiled pattern.
 */
#include "cSearchPattern.h"
#define PCRE2_CODE_UNIT_WIDTH 8
#include <pcre2.h>

cSearchPattern::cSearchPattern(const std::string& text) {
    constexpr std::uint32_t AS_IN_SCRIPTS = PCRE2_ALLOW_EMPTY_CLASS | PCRE2_ALT_BSUX | PCRE2_DOLLAR_ENDONLY | PCRE2_MATCH_UNSET_BACKREF | PCRE2_UTF;
    int error = 0;
    std::size_t place = 0;
    // The deleter casts back to pcre2_code, so the header can hold a plain void pointer and needs
    // no PCRE2.
    if (auto* code = pcre2_compile(reinterpret_cast<PCRE2_SPTR>(text.data()), text.size(), AS_IN_SCRIPTS | PCRE2_NEVER_BACKSLASH_C, &error, &place, nullptr))
        mCode = {code, [](void* old) { pcre2_code_free(static_cast<pcre2_code*>(old)); }};
}

bool cSearchPattern::IsIn(const std::string& text) const {
    constexpr std::uint32_t MOST_STEPS = 2000;          // from each letter on. Sensible searches take far fewer
    if (!mCode) return false;
    const auto* code = static_cast<const pcre2_code*>(mCode.get());
    const std::unique_ptr<pcre2_match_context, void (*)(pcre2_match_context*)> limits(pcre2_match_context_create(nullptr), pcre2_match_context_free);
    const std::unique_ptr<pcre2_match_data, void (*)(pcre2_match_data*)> found(pcre2_match_data_create(1, nullptr), pcre2_match_data_free);
    pcre2_set_match_limit(limits.get(), MOST_STEPS);
    // Zero counts as found: there is room for one pair of offsets only, so "(a)b" in "ab" gives 0.
    // No match, broken UTF-8 and a spent step limit give negative numbers.
    return pcre2_match(code, reinterpret_cast<PCRE2_SPTR>(text.data()), text.size(), 0, 0, found.get(), limits.get()) >= 0;
}
