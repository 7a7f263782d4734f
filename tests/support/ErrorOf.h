#pragma once
#include <exception>
#include <string>

// The message of what the work throws; "no error" when it throws nothing.
template <class Work>
std::string ErrorOf(Work work) {
    try {
        work();
    } catch (const std::exception& error) {
        return error.what();
    }
    return "no error";
}
