/*
 * Carries log lines to the engine's log bus, to a file and to an optional collector. WriteLog and
 * OnException fetch the Sinks service and post to the bus while it is deaf, because Sinks listens
 * there too and would write their warnings and errors twice. What other code posts to the bus
 * reaches the file through Hear, which leaves out plain log lines. Sinks hears nothing before it
 * exists, so Start logs a first line.
 */
#include "core/log/AppLogger.h"

#include "core/settings/Settings.h"
#include "core/time/LocalTime.h"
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

// The file and the collector. Exceptions reach them over the log bus, since a Guard knows nothing of this floor.
class Sinks : public Object {
public:
    Sinks() { Log::Listeners().Add(On(this, &Sinks::Hear)); }

    // Lines that are logged meanwhile are written already.
    template <class Work>
    void Deafly(Work log) {
        // The earlier value is put back rather than false, so a nested call does not end the outer
        // one's deafness.
        const bool wasDeaf = std::exchange(deaf, true);
        log();
        deaf = wasDeaf;
    }

    void Write(const std::string& line) {
        // Each sink has its own Try, so a failed file write does not keep the line from the
        // collector.
        Try([&] { Files::Inst().AppendLine(Files::Inst().PathOf("client.log"), line); });
        Try([&] { SendToCollector(line); });
    }

    void WriteException(const std::string& message, const std::string& stack) {
        Write("Except. " + TimeOfDay() + " " + message + "\n" + stack);
    }

private:
    template <class Work>
    static void Try(Work work) {
        try {
            work();
        } catch (const std::exception& error) {
            // Logged as plain info because Hear passes over LogType::Log; a warning here would
            // come back to Write and could fail again without end.
            Log::Info(error.what());
        }
    }

    void Hear(const std::string& message, const std::string& stack, LogType type) {
        if (deaf || type == LogType::Log) return;
        if (type == LogType::Exception) return WriteException(message, stack);
        Write(TimeOfDay() + (type == LogType::Warning ? " WARN] " : " ERROR] ") + message);
    }

    void SendToCollector(const std::string& line) {
        const std::string& address = Global::Settings().logCollector;
        if (address.empty()) return;
        // Binding waits for the first line that has an address. The five tries are for the whole
        // run, not for each line; once they are spent, lines go to the file alone.
        for (; !client && bindsLeft > 0; --bindsLeft)
            client = Network::Inst().Bind(firstLocalPort + RoundToInt(Dice::Looks().Unit() * 10));
        if (client) client->Send(address, collectorPort, line);
    }

    bool deaf = false;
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
    Info("Lanternfolk {0} starts on {1}", Global::Settings().version, LocalTime::DeviceNow().ToString("yyyy-MM-dd"));
}

void WriteLog(Level level, std::string_view fmt, std::initializer_list<Text::Value> argv) {
    const std::string message = Message(fmt, argv);
    Sinks& sinks = Service<Sinks>();
    sinks.Deafly([&] {
        switch (level) {
            case Level::DEBUG:
            case Level::INFO: return Log::Info(message);
            case Level::WARN: return Log::Warning(message);
            case Level::ERROR:
            case Level::CRITICAL: return Log::Error(message);
        }
    });
    sinks.Write(TimeOfDay() + " " + EnumName(level) + "] " + message);
}

void OnException(const std::exception& ex, bool bThrow) {
    Sinks& sinks = Service<Sinks>();
    const std::string stack = StackOf(ex);
    sinks.WriteException(ex.what(), stack);
    sinks.Deafly([&] { Log::Exception(ex.what(), stack); });

    if (!bThrow) return;
    try {
        // A bare throw without an active exception would end the program, hence the test.
        // Rethrowing keeps the real type, and the address shows whether ex is the one being
        // handled; if not, the GameError below carries its text.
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
