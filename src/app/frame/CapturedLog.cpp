/*
 * Keeps the newest log lines in memory and stores them across runs as JSON, compressed and then
 * enciphered. Load undoes the steps of Stored in reverse order with the same key, so a change to
 * one needs its counterpart in the other. Exceptions are also reported to the server on arrival.
 */
#include "app/frame/CapturedLog.h"

#include "core/codec/Aes128.h"
#include "core/codec/Zlib.h"
#include "core/json/NJson.h"
#include "core/settings/Settings.h"
#include "core/time/LocalTime.h"
#include "engine/base/Time.h"
#include "engine/system/Files.h"
#include "net/connection/Ask.h"
#include "net/operations/Reports.h"

FIELDS_OF(CapturedLog::LogItem, time, type, log, stack);
FIELDS_OF(CapturedLog::CLogList, Items);

namespace {

constexpr size_t MOST_ITEMS = 1001;
constexpr double SECONDS_BETWEEN_EQUAL_REPORTS = 60;

std::string LogFile() {
    return Files::Inst().PathOf(".logger.dat");
}

}  // namespace

// Makes room in a loop because Load may leave too many: 1001 stored and 20 captured make 1021, so
// the next call drops 21 and adds one.
void CapturedLog::Add(const std::string& message, const std::string& stack, LogType type) {
    while (items.size() >= MOST_ITEMS) items.pop_front();
    items.push_back({LocalTime::DeviceNow().ToString("MM-dd HH:mm:ss"), std::string(EnumName(type)), message, stack});
    if (type == LogType::Exception) Report(message, stack);
}

// A fault that comes back every frame must not fill the request queue. Nor can reporting raise a report: the log bus
// keeps what a listener logs from all listeners.
void CapturedLog::Report(const std::string& message, const std::string& stack) {
    const double now = Time::Real();
    // Forgets old reports first, so that emplace succeeds again for them. A repeat that is held
    // back does not renew the time: reported at 10, a message stays silent until 70 and then goes
    // out again. The stack plays no part in the comparison.
    std::erase_if(reportedAt, [&](const auto& report) { return now - report.second >= SECONDS_BETWEEN_EQUAL_REPORTS; });
    if (reportedAt.emplace(message, now).second)
        App::Net::AskRaw(Make<App::Net::GameException::Req>(message, stack), nullptr, {.mayGetLost = true});
}

void CapturedLog::Load() {
    try {
        const std::optional<std::string> stored = Files::Inst().Read(LogFile());
        if (!stored) return;
        const std::string json = Zlib::UnZip(Aes128::DecryptText(*stored, Global::Settings().logFileKey));
        if (const auto list = NJson::Decode<CLogList>(json))
            items.insert(items.begin(), list->Items.begin(), list->Items.end());
    } catch (const std::exception& error) {
        Log::Warning(std::string("The stored log cannot be read: ") + error.what());
    }
}

void CapturedLog::Save() const {
    Files::Inst().Write(LogFile(), Stored());
}

std::string CapturedLog::Stored() const {
    const CLogList list{{items.begin(), items.end()}};
    return Aes128::EncryptText(Zlib::Zip(NJson::Encode(list)), Global::Settings().logFileKey);
}
