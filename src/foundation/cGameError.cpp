/*
 * Builds errors whose JSON details are shared between copies; one made from a message alone
 * answers with null.
 */
#include "cGameError.h"
#include "json.h"

cGameError::cGameError(const std::string& message, cJson details, bool isConnectionError)
    : std::runtime_error(message), IsConnectionError(isConnectionError), mDetails(std::make_shared<const cJson>(std::move(details))) {}

const cJson& cGameError::Details() const {
    static const cJson none;
    return mDetails ? *mDetails : none;
}
