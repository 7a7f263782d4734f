#include "core/log/AppLogger.h"

#include "core/settings/Settings.h"
#include "engine/base/Dice.h"
#include "engine/base/Log.h"
#include "engine/base/Numbers.h"
#include "engine/base/Service.h"
#include "engine/system/Device.h"
#include "engine/system/Files.h"
#include "engine/system/Network.h"

namespace Core::AppLogger {
namespace {
constexpr int collectorPort = 7001;
constexpr int firstLocalPort = 17000;
constexpr int bindAttempts = 5;

std::string TimeOfDay() {
    const int64_t now = Device::Inst().LocalMilliseconds();
    return Text::Format("{0:00}:{1:00}:{2:00}.{3:0000}", now / 3600000 % 24, now / 60000 % 60, now / 1000 % 60,
                        now % 1000);
}

// Where lines go besides the log bus. It hears exceptions on the bus, since a Guard knows nothing of this floor.
class Sinks : public Object {
public:
    Sinks() { Log::Listeners().Add(On(this, &Sinks::Hear)); }

    void Write(const std::string& line) {
        Try([&] { Files::Inst().AppendLine(Files::Inst().PathOf("client.log"), line); });
        Try([&] { SendToCollector(line); });
    }

    void WriteException(const std::string& message, const std::string& stack) {
        Write("Except. " + TimeOfDay() + " " + message + "\n" + stack);
    }

    bool deaf = false;  // while an exception that is already written goes over the bus

private:
    template <class Work>
    static void Try(Work work) {
        try {
            work();
        } catch (const std::exception& error) {
            Log::Info(error.what());
        }
    }

    void Hear(const std::string& message, const std::string& stack, LogType type) {
        if (type == LogType::Exception && !deaf) WriteException(message, stack);
    }

    void SendToCollector(const std::string& line) {
        const std::string& address = Global::Settings().logCollector;
        if (address.empty()) return;
        for (; !client && bindsLeft > 0; --bindsLeft)
            client = Network::Inst().Bind(firstLocalPort + RoundToInt(Dice::Looks().Unit() * 10));
        if (client) client->Send(address, collectorPort, line);
    }

    std::unique_ptr<DatagramSocket> client;
    int bindsLeft = bindAttempts;
};

std::string Message(std::string_view fmt, std::initializer_list<Text::Value> argv) {
    try {
        if (argv.size() > 0) return Text::FormatValues(fmt, {argv.begin(), argv.size()});
    } catch (const std::exception&) {
        // The bare text is worth more than a second error.
    }
    return std::string(fmt);
}
}  // namespace

void Start() {
    Service<Sinks>();
}

void WriteLog(Level level, std::string_view fmt, std::initializer_list<Text::Value> argv) {
    const std::string message = Message(fmt, argv);
    switch (level) {
        case Level::DEBUG:
        case Level::INFO: Log::Info(message); break;
        case Level::WARN: Log::Warning(message); break;
        case Level::ERROR:
        case Level::CRITICAL: Log::Error(message); break;
    }
    Service<Sinks>().Write(TimeOfDay() + " " + EnumName(level) + "] " + message);
}

void OnException(const std::exception& ex, bool bThrow) {
    Sinks& sinks = Service<Sinks>();
    const std::string stack = StackOf(ex);
    sinks.WriteException(ex.what(), stack);
    const bool wasDeaf = std::exchange(sinks.deaf, true);
    Log::Exception(ex.what(), stack);
    sinks.deaf = wasDeaf;

    if (!bThrow) return;
    try {
        if (std::current_exception()) throw;
    } catch (const std::exception& handled) {
        if (&handled == &ex) throw;
    }
    throw GameError(ex.what());
}

std::string FlattenException(const std::exception& ex) {
    const std::string stack = StackOf(ex);
    return std::string("Exception : ") + ex.what() + (stack.empty() ? "" : "\n" + stack);
}

}  // namespace Core::AppLogger
