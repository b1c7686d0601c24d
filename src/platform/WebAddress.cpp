#include "WebAddress.h"
#include "cGameError.h"
#include "texts.h"
#include <algorithm>
#include <curl/curl.h>
#include <memory>
#include <spawn.h>
#include <sys/wait.h>
#include <thread>
#include <unistd.h>

namespace ui {

std::string WebHost(const std::string& address) {
    std::unique_ptr<CURLU, void (*)(CURLU*)> parsed(curl_url(), curl_url_cleanup);
    if (curl_url_set(parsed.get(), CURLUPART_URL, address.c_str(), 0)) return "";
    auto part = [&](CURLUPart which) {
        char* text = nullptr;
        curl_url_get(parsed.get(), which, &text, 0);
        std::string copy = text ? text : "";
        curl_free(text);
        std::ranges::transform(copy, copy.begin(), [](unsigned char c) { return char(std::tolower(c)); });
        return copy;
    };
    std::string scheme = part(CURLUPART_SCHEME);
    return scheme == "http" || scheme == "https" ? part(CURLUPART_HOST) : "";
}

std::string WebPlace(const std::string& host, int port) {
    const bool isIpv6 = host.find(':') != std::string::npos;
    return "http://" + (isIpv6 ? "[" + host + "]" : host) + ":" + std::to_string(port);
}

std::string FormText(const std::string& text) {
    const std::unique_ptr<char, void (*)(void*)> escaped(curl_easy_escape(nullptr, text.data(), int(text.size())), curl_free);
    return escaped.get();
}

static std::string fieldText(std::string text) {
    std::ranges::replace(text, '+', ' ');
    int length = 0;
    const std::unique_ptr<char, void (*)(void*)> plain(curl_easy_unescape(nullptr, text.data(), int(text.size()), &length), curl_free);
    return {plain.get(), std::size_t(length)};
}

std::map<std::string, std::string, std::less<>> FormFields(std::string_view form) {
    std::map<std::string, std::string, std::less<>> fields;
    for (const std::string& field : split(form, '&')) {
        const std::size_t equals = std::min(field.find('='), field.size());
        if (!field.empty()) fields.insert_or_assign(fieldText(field.substr(0, equals)), fieldText(field.substr(std::min(equals + 1, field.size()))));
    }
    return fields;
}

std::int64_t WebDate(const std::string& text) { return curl_getdate(text.c_str(), nullptr); }

void OpenWebAddress(const std::string& address) {
    if (WebHost(address).empty()) throw cGameError("This is no web address: " + address);
    std::string program = "xdg-open", argument = address;
    char* arguments[] = {program.data(), argument.data(), nullptr};
    pid_t browser;
    if (posix_spawnp(&browser, program.c_str(), nullptr, nullptr, arguments, environ))
        throw cGameError("There is no browser to open " + address);
    std::thread([browser] { waitpid(browser, nullptr, 0); }).detach();  // or it stays in the list of processes
}

}
