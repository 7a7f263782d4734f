/*
 * Records the stack when an error is made and puts it into words only when asked. The constructor
 * stores at most 24 bare addresses; Stack looks up their names, and ReportException sends them to
 * the log with the message.
 */
#include "engine/base/Error.h"

#include <cxxabi.h>
#include <dlfcn.h>
#include <execinfo.h>

#include "engine/base/Log.h"

GameError::GameError(const std::string& message)
    : std::runtime_error(message), frameCount(backtrace(frames.data(), static_cast<int>(frames.size()))) {}

std::string GameError::Stack() const {
    constexpr size_t LONGEST_NAME = 160;
    std::string text;
    // Frame 0 is the constructor itself, so it is left out.
    for (int i = 1; i < frameCount; ++i) {
        Dl_info symbol;
        if (!dladdr(frames[i], &symbol) || !symbol.dli_sname) continue;
        // Gives null for a name it cannot decode, and the raw one is used; otherwise the text must
        // be freed.
        char* readable = abi::__cxa_demangle(symbol.dli_sname, nullptr, nullptr, nullptr);
        const std::string_view name = readable ? readable : symbol.dli_sname;
        if (name.find("std::_Function_handler") == name.npos && name.find("std::__invoke") == name.npos)
            text.append("  at ").append(name.substr(0, LONGEST_NAME)).append("\n");
        std::free(readable);
    }
    return text;
}

std::string StackOf(const std::exception& error) {
    const auto* own = dynamic_cast<const GameError*>(&error);
    return own ? own->Stack() : std::string();
}

void ReportException(std::string_view where, const std::exception& error) {
    Log::Exception(error.what(), "  in " + std::string(where) + "\n" + StackOf(error));
}
