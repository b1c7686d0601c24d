// The one family of errors: thrown where something fails, caught where errors end.
#pragma once
#include "json.h"
#include <stdexcept>

class cGameError : public std::runtime_error {
public:
    explicit cGameError(const std::string& message, cJson details = nullptr, bool isConnectionError = false)
        : std::runtime_error(message), Details(std::move(details)), IsConnectionError(isConnectionError) {}
    const cJson Details;                // an object for the error report, or null; never a password, token or digest
    const bool IsConnectionError;
};
