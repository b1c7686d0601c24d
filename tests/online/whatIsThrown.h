#pragma once
#include <exception>
#include <string>

template<class Call> std::string whatIsThrown(Call call) {
    try {
        call();
    } catch (const std::exception& error) {
        return error.what();
    }
    return "";
}
