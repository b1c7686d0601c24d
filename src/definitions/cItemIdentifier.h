#pragma once
#include "json.h"
#include "texts.h"

// What client and servers call a thing for sale: its type and what of it, mostly a definition's id, "csinglecard_14_250".
struct cItemIdentifier {
    explicit cItemIdentifier(const std::string& identifier) : Identifier(identifier) {
        const std::vector<std::string> parts = split(identifier, '_');
        Type = parts[0];
        if (parts.size() > 1) Number = parseInt(parts[1]), Rest = identifier.substr(Type.size() + 1);
        if (parts.size() > 2) Second = parseInt(parts[2]);
    }
    std::string Identifier, Type, Rest;
    int Number = 0, Second = 0;                         // the first two parts of the rest
};
