#include "cWebPage.h"
#include "texts.h"

std::map<std::string, std::string, std::less<>> cWebPage::Parameters() {
    std::map<std::string, std::string, std::less<>> parameters;
    const std::size_t question = Address.find('?');
    for (const std::string& piece : split(std::string_view(Address).substr(question == std::string::npos ? 0 : question + 1), '&'))
        if (const std::size_t equals = piece.find('='); equals != std::string::npos)
            parameters.insert_or_assign(piece.substr(0, equals), piece.substr(equals + 1));
    return parameters;
}
