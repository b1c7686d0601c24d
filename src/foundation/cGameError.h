// The one family of errors: thrown where something fails, caught where errors end.
#pragma once
#include "cJson.h"
#include <memory>
#include <stdexcept>

class cGameError : public std::runtime_error {
public:
    explicit cGameError(const std::string& message) : std::runtime_error(message) {}
    cGameError(const std::string& message, cJson details, bool isConnectionError = false);
    const cJson& Details() const;       // an object for the error report, or null; never a password, token or digest
    const bool IsConnectionError = false;
private:
    std::shared_ptr<const cJson> mDetails;
};
