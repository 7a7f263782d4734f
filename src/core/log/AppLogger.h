#pragma once
#include <exception>
#include <initializer_list>
#include <string>
#include <string_view>

#include "engine/base/NamedEnum.h"
#include "engine/base/Text.h"

// The game's log: each line goes to the engine's log bus, to client.log in the persistent folder and, when the settings
// name one, to a collector. Exceptions that a Guard catches reach the file too. It never throws by itself.
namespace Core::AppLogger {

NAMED_ENUM(Level, DEBUG = 1, INFO = 2, WARN = 3, ERROR = 4, CRITICAL = 5);

// Without arguments the text stands as it is, braces and all; so does one whose placeholders are broken.
void WriteLog(Level level, std::string_view fmt, std::initializer_list<Text::Value> argv = {});

template <class... A>
void Debug(std::string_view fmt, const A&... argv) {
    WriteLog(Level::DEBUG, fmt, {Text::Value(argv)...});
}
template <class... A>
void Info(std::string_view fmt, const A&... argv) {
    WriteLog(Level::INFO, fmt, {Text::Value(argv)...});
}
template <class... A>
void Warn(std::string_view fmt, const A&... argv) {
    WriteLog(Level::WARN, fmt, {Text::Value(argv)...});
}
template <class... A>
void Error(std::string_view fmt, const A&... argv) {
    WriteLog(Level::ERROR, fmt, {Text::Value(argv)...});
}
template <class... A>
void Critical(std::string_view fmt, const A&... argv) {
    WriteLog(Level::CRITICAL, fmt, {Text::Value(argv)...});
}

// With bThrow the exception is thrown again: inside its catch block as what it is, elsewhere as a GameError.
void OnException(const std::exception& ex, bool bThrow = false);

std::string FlattenException(const std::exception& ex);

// Opens the log now and not with its first line, so that no guarded exception before that line is missed.
void Start();

}  // namespace Core::AppLogger

namespace AppLogger = Core::AppLogger;
