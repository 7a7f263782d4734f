#pragma once

#include <cstdint>
#include <deque>
#include <optional>
#include <string>
#include <vector>

#include "core/numbers/BigInteger.h"

namespace Practice {

// The latest messages that reached the server, for tests to look at. Requests in a batch stand in it too.
class Journal {
public:
    struct Entry {
        std::string api;
        int64_t tid = 0;
        std::string json;
        double time = 0;     // seconds that the server had run
        std::string result;  // empty when the request was ignored, or was a resend that got its old reply
        std::optional<BigInteger> diamonds;  // what the account had then, where that is known

        // The member at a path like "goldSync.actions.0.type": a text as it is, anything else as JSON.
        std::optional<std::string> Field(const std::string& path) const;
    };

    void Add(Entry entry);
    void Clear();

    // Every arrival of that operation, and only those that were answered for the first time.
    std::vector<Entry> Arrived(const std::string& api) const;
    std::vector<Entry> Answered(const std::string& api) const;

    std::deque<Entry> entries;

private:
    size_t bytes = 0;  // of their JSON
};

}  // namespace Practice
