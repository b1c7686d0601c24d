// The name of the dynamic value, for headers that only pass it on. Whoever looks inside includes json.h.
#pragma once
#include <nlohmann/json_fwd.hpp>

using cJson = nlohmann::ordered_json;
