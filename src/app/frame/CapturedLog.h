#pragma once

#include <deque>
#include <map>
#include <string>

#include "core/json/Record.h"
#include "engine/base/Log.h"

// The newest lines of the log, kept enciphered across runs for the support mail. Exceptions also go to the server.
class CapturedLog {
public:
    struct LogItem {
        std::string time, type, log, stack;
        HAS_FIELDS;
    };
    struct CLogList {
        std::vector<LogItem> Items;
        HAS_FIELDS;
    };

    void Add(const std::string& message, const std::string& stack, LogType type);
    int Count() const { return static_cast<int>(items.size()); }
    const std::deque<LogItem>& Items() const { return items; }

    // Puts the file's lines before those captured so far; a damaged file is passed over.
    void Load();
    void Save() const;
    // Encoded, compressed and enciphered, as the file holds it.
    std::string Stored() const;

private:
    void Report(const std::string& message, const std::string& stack);

    std::deque<LogItem> items;
    std::map<std::string, double> reportedAt;  // real time, of the last minute's exceptions
};
