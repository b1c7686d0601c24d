#include "cWebPage.h"
#include "WebAddress.h"
#include "texts.h"

std::map<std::string, std::string, std::less<>> cWebPage::Parameters() {
    std::map<std::string, std::string, std::less<>> parameters;
    const std::size_t question = Address.find('?');
    for (const std::string& piece : split(std::string_view(Address).substr(question == std::string::npos ? 0 : question + 1), '&'))
        if (const std::size_t equals = piece.find('='); equals != std::string::npos)
            parameters.insert_or_assign(piece.substr(0, equals), piece.substr(equals + 1));
    return parameters;
}

std::vector<std::vector<std::string>> cWebPage::AppRequests() {
    std::vector<std::vector<std::string>> requests;
    const auto fields = ui::FormFields(Address.substr(Address.find('?') + 1));              // the whole of it, if there is none
    if (const auto target = fields.find("target_url"); target != fields.end())
        for (const auto& [name, value] : ui::FormFields(target->second))
            if (name.find("request_ids") != std::string::npos) requests.push_back(split(value, ','));
    return requests;
}
