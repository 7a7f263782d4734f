/*
 * Carries each message to the console and then to the listeners, all through Write. On any thread
 * but the main one, Write only posts itself to Inbox, so it touches the bus on the main thread
 * alone.
 */
#include "engine/base/Log.h"

#include <unistd.h>

#include <cstdio>

#include "engine/base/Inbox.h"
#include "engine/base/Service.h"

namespace {
struct Bus {
    Event<const std::string&, const std::string&, LogType> listeners;
    bool delivering = false;
    bool printPlain = false;
};

void Write(const std::string& message, const std::string& stack, LogType type) {
    // On Linux the main thread's id equals the process id. The lambda copies the strings, since
    // the caller's may be gone when it runs.
    if (gettid() != getpid()) return Inbox::Post([=] { Write(message, stack, type); });

    Bus& bus = Service<Bus>();
    if (type != LogType::Log)
        std::fprintf(stderr, "%s: %s\n%s", EnumName(type).c_str(), message.c_str(), stack.c_str());
    else if (bus.printPlain)
        std::puts(message.c_str());

    // A listener that logs comes back here with the flag set and stops; without this it could call
    // itself forever.
    if (std::exchange(bus.delivering, true)) return;
    bus.listeners.RaiseGuarded("log listener", message, stack, type);
    bus.delivering = false;
}
}  // namespace

void Log::Info(const std::string& message) {
    Write(message, {}, LogType::Log);
}

void Log::Warning(const std::string& message) {
    Write(message, {}, LogType::Warning);
}

void Log::Error(const std::string& message) {
    Write(message, {}, LogType::Error);
}

void Log::Exception(const std::string& message, const std::string& stack) {
    Write(message, stack, LogType::Exception);
}

Event<const std::string&, const std::string&, LogType>& Log::Listeners() {
    return Service<Bus>().listeners;
}

void Log::PrintPlainLines(bool on) {
    Service<Bus>().printPlain = on;
}
