// AMF3 values, and the envelope in which the web services send them.
//
// Objects and lists are plain JSON values. The class name of a typed object stands under the empty key, which
// no member can have. Dates, XML and byte arrays have no part in our services and are refused.
#pragma once
#include "json.h"

inline constexpr const char* AMF_CLASS = "";

std::string encodeAmf3(const cJson& value);
cJson decodeAmf3(std::string_view bytes);               // exactly one value; throws cWireError

struct cAmfMessage {
    std::string Target;                                 // "Service.Method"; in a reply the caller's Response + "/onResult"
    std::string Response;                               // "/1", "/2", …; "null" in a reply
    cJson Body;                                         // a call's list of arguments, or the value of a reply
};
std::string encodeAmfCall(const cAmfMessage& call);
std::string encodeAmfReply(const cAmfMessage& reply);
cAmfMessage decodeAmfMessage(std::string_view bytes);   // either; throws cWireError
