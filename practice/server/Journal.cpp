/*
 * Holds the latest messages in order of arrival, within a limit on their number and one on their
 * JSON bytes, and searches them by operation.
 */
#include "practice/server/Journal.h"

#include <boost/json/parse.hpp>
#include <boost/json/serialize.hpp>

#include "engine/base/Text.h"

namespace Practice {
namespace {

constexpr size_t MOST = 4000, MOST_BYTES = 32 << 20;

}  // namespace

std::optional<std::string> Journal::Entry::Field(const std::string& path) const {
    boost::json::error_code error;
    const boost::json::value message = boost::json::parse(json, error);
    // goldSync.actions.0.type becomes /goldSync/actions/0/type, where 0 is a list index. JSON that
    // could not be parsed is null here and finds no member.
    const boost::json::value* member = message.find_pointer("/" + Text::Replace(path, ".", "/"), error);
    if (!member) return std::nullopt;
    return member->is_string() ? std::string(member->get_string()) : boost::json::serialize(*member);
}

void Journal::Add(Entry entry) {
    bytes += entry.json.size();
    entries.push_back(std::move(entry));
    // The oldest go first. A message beyond 32 MiB removes all, itself included, which brings
    // `bytes` to 0 and ends the loop.
    while (entries.size() > MOST || bytes > MOST_BYTES) {
        bytes -= entries.front().json.size();
        entries.pop_front();
    }
}

void Journal::Clear() {
    entries.clear();
    bytes = 0;
}

std::vector<Journal::Entry> Journal::Arrived(const std::string& api) const {
    std::vector<Entry> found;
    std::ranges::copy_if(entries, std::back_inserter(found), [&](const Entry& entry) { return entry.api == api; });
    return found;
}

std::vector<Journal::Entry> Journal::Answered(const std::string& api) const {
    std::vector<Entry> found = Arrived(api);
    std::erase_if(found, [](const Entry& entry) { return entry.result.empty(); });
    return found;
}

}  // namespace Practice
