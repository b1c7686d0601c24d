/*
 * Supports the header's templates: null passes the list check just as an array does, while other
 * values throw with record and key.
 */
#include "cRecordReader.h"
#include "cDeploymentConfig.h"
#include "cGameError.h"
#include "cGlobals.h"
#include "json.h"

void ensureList(const cJson& value, std::string_view key, std::string_view record) {
    if (!value.is_array() && !value.is_null())
        throw cGameError("JSON Parse Error: Object " + std::string(record) + " holds no list under " + std::string(key));
}

bool isCraftingEnabled() { return cGlobals::DeploymentConfig->CraftingEnabled; }
