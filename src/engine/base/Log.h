#pragma once

#include <string>

#include "engine/base/Event.h"
#include "engine/base/NamedEnum.h"

NAMED_ENUM(LogType, Error, Assert, Warning, Log, Exception);

// The log bus. Any thread may write; listeners hear on the main thread, at once or at the start of the next frame.
// What a listener logs itself reaches the console but no listener.
namespace Log {
void Info(const std::string& message);
void Warning(const std::string& message);
void Error(const std::string& message);
void Exception(const std::string& message, const std::string& stack);

// Raised with message, stack and type.
Event<const std::string&, const std::string&, LogType>& Listeners();

// Warnings and worse always go to the console; plain lines only when asked for.
void PrintPlainLines(bool on);
}  // namespace Log
