#include "RichText.h"
#include "utf8.h"
#include <algorithm>
#include <charconv>

namespace ui {

RichText::RichText(std::string text) : plain(std::move(text)) {
    if (!plain.empty()) runs.push_back({0, plain.size(), {}});
}

static std::string lower(std::string_view text) {
    std::string result(text);
    for (char& letter : result)
        if (letter >= 'A' && letter <= 'Z') letter = char(letter - 'A' + 'a');
    return result;
}

template <class Number> static bool parse(std::string_view text, Number& number, auto... options) {
    return std::from_chars(text.data(), text.data() + text.size(), number, options...).ec == std::errc();
}

namespace {

// Reads loose html: tags may be left open, closed in any order, or unknown.
class HtmlReader {
public:
    explicit HtmlReader(std::string_view html) : mHtml(html) {}

    RichText Read() {
        while (!mHtml.empty()) {
            if (mHtml.front() == '<') ReadTag();
            else if (mHtml.front() == '&') ReadEntity();
            else Add(Take(std::min(mHtml.find_first_of("<&"), mHtml.size())));
        }
        return std::move(mText);
    }

private:
    struct Open {
        std::string tag;
        TextFormat format;
    };

    std::string_view Take(std::size_t count) {
        auto taken = mHtml.substr(0, count);
        mHtml.remove_prefix(count);
        return taken;
    }

    TextFormat Format() const { return mOpen.empty() ? TextFormat{} : mOpen.back().format; }

    void Add(std::string_view text) {
        if (text.empty()) return;
        std::size_t from = mText.plain.size();
        mText.plain += text;
        if (mText.runs.empty() || mText.runs.back().format != Format()) mText.runs.push_back({from, from, Format()});
        mText.runs.back().to = mText.plain.size();
    }

    void ReadEntity() {
        static constexpr std::pair<std::string_view, std::string_view> NAMED[] = {
            {"&amp;", "&"}, {"&lt;", "<"}, {"&gt;", ">"}, {"&quot;", "\""}, {"&apos;", "'"}, {"&nbsp;", "\u00A0"}};
        for (auto& [name, meaning] : NAMED)
            if (mHtml.starts_with(name)) return Take(name.size()), Add(meaning);
        std::size_t end = mHtml.find(';');
        std::uint32_t character = 0;
        bool isNumber = mHtml.starts_with("&#") && end != mHtml.npos;
        bool isHex = isNumber && (mHtml[2] == 'x' || mHtml[2] == 'X');
        if (!isNumber || !parse(mHtml.substr(isHex ? 3 : 2, end), character, isHex ? 16 : 10) || !character || character > 0x10FFFF)
            return Add(Take(1));
        Take(end + 1);
        std::string text;
        Append(text, character);
        Add(text);
    }

    void ReadTag() {
        std::size_t end = mHtml.find('>');
        if (end == mHtml.npos) return void(Take(mHtml.size()));
        std::string_view tag = Take(end + 1).substr(1, end - 1);
        bool isEnd = tag.starts_with('/');
        if (isEnd) tag.remove_prefix(1);
        std::size_t nameEnd = std::min(tag.find_first_of(" \t\n/"), tag.size());
        std::string name = lower(tag.substr(0, nameEnd));
        if (name == "br") return Add("\n");
        if (isEnd) return Close(name);
        if (name == "b" || name == "u" || name == "a" || name == "font") mOpen.push_back({name, FormatOf(name, tag.substr(nameEnd))});
    }

    void Close(std::string_view name) {                 // with all that was opened within
        auto open = std::find_if(mOpen.rbegin(), mOpen.rend(), [&](auto& candidate) { return candidate.tag == name; });
        if (open != mOpen.rend()) mOpen.erase(open.base() - 1, mOpen.end());
    }

    TextFormat FormatOf(std::string_view tag, std::string_view attributes) const {
        TextFormat format = Format();
        format.bold |= tag == "b";
        format.underline |= tag == "u";
        for (std::string key, value; ReadAttribute(attributes, key, value);) {
            if (tag == "a" && key == "href" && value.starts_with("event:")) format.link = value.substr(6);
            if (tag != "font" || value.empty()) continue;
            if (key == "face") format.font = value;
            std::uint32_t rgb;
            if (key == "color" && parse(std::string_view(value).substr(value[0] == '#'), rgb, 16)) format.colour = 0xFF000000 | rgb;
            if (key == "size") SetSize(format, value);
        }
        return format;
    }

    static void SetSize(TextFormat& format, std::string_view value) {   // "20", or "+4" and "-4" from the size around
        bool isRelative = value[0] == '+' || value[0] == '-';
        double size;
        if (!parse(value.substr(value[0] == '+'), size)) return;
        format.size = isRelative ? format.size + size : size;
        format.relative &= isRelative;
    }

    static bool ReadAttribute(std::string_view& rest, std::string& key, std::string& value) {   // k="v", k='v' or k=v
        std::size_t equals = rest.find('='), start = rest.find_first_not_of(" \t\n");
        if (equals == rest.npos || start >= equals) return false;
        key = lower(rest.substr(start, std::min(rest.find_first_of(" \t\n=", start), equals) - start));
        rest.remove_prefix(equals + 1);
        rest.remove_prefix(std::min(rest.find_first_not_of(" \t\n"), rest.size()));
        bool isQuoted = rest.starts_with('"') || rest.starts_with('\'');
        std::size_t end = isQuoted ? rest.find(rest[0], 1) : rest.find_first_of(" \t\n/");
        value = rest.substr(isQuoted, end == rest.npos ? end : end - isQuoted);
        rest.remove_prefix(std::min(end == rest.npos ? end : end + isQuoted, rest.size()));
        return true;
    }

    std::string_view mHtml;
    RichText mText;
    std::vector<Open> mOpen;
};

}

RichText RichText::FromHtml(std::string_view html) { return HtmlReader(html).Read(); }

std::string EscapeHtml(std::string_view plain) {
    std::string html;
    for (char letter : plain) {
        switch (letter) {
            case '&': html += "&amp;"; break;
            case '<': html += "&lt;"; break;
            case '>': html += "&gt;"; break;
            case '"': html += "&quot;"; break;
            case '\'': html += "&#39;"; break;
            default: html += letter;
        }
    }
    return html;
}

}
