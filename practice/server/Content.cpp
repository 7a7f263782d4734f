/*
 * Answers a target from three sources in turn: a published page, a kept text that is zipped on the
 * way out, and a file below the root. Each request is noted first, whatever comes of it. The mutex
 * guards the three containers, while files are read outside it.
 */
#include "practice/server/Content.h"

#include <filesystem>
#include <fstream>
#include <sstream>

#include "core/codec/Zlib.h"
#include "engine/base/Text.h"
#include "engine/system/Files.h"
#include "tables/store/TableSet.h"

namespace Practice {
namespace {

constexpr size_t REMEMBERED_PATHS = 1000;

bool IsHarmless(const std::string& path) {
    // isalnum needs an unsigned value; with a negative char it would be undefined.
    const auto plain = [](unsigned char c) { return std::isalnum(c) || Text::Contains("_-./", std::string(1, c)); };
    return path.starts_with('/') && !Text::Contains(path, "..") && std::ranges::all_of(path, plain);
}

}  // namespace

std::optional<std::string> Content::Get(std::string_view target) const {
    std::string path(target.substr(0, target.find('?')));
    {
        const std::lock_guard lock(mutex);
        // At 1000 paths the oldest makes room, so the list never grows beyond that.
        if (asked.size() == REMEMBERED_PATHS) asked.pop_front();
        asked.push_back(path);
        // A page without text ends the search here, so it hides a file of the same path.
        if (const auto page = pages.find(path); page != pages.end()) return page->second;
        if (const auto file = kept.find(path); file != kept.end()) return Zlib::Zip(file->second);
    }
    // A version in review plays with the same tables.
    if (path.starts_with("/review/")) path = Text::Replace(path, "/review/", "/live/");
    std::error_code error;
    // With the error code, a path that cannot be looked up gives false in place of an exception.
    if (!IsHarmless(path) || !std::filesystem::is_regular_file(root + path, error)) return std::nullopt;

    std::ostringstream bytes;
    bytes << std::ifstream(root + path, std::ios::binary).rdbuf();
    return std::move(bytes).str();
}

void Content::Publish(const std::string& path, std::optional<std::string> text) {
    const std::lock_guard lock(mutex);
    pages[path] = std::move(text);
}

void Content::Keep(const std::string& path, std::string text) {
    const std::lock_guard lock(mutex);
    kept[path] = std::move(text);
}

void Content::Withdraw() {
    const std::lock_guard lock(mutex);
    pages.clear();
}

std::deque<std::string> Content::Asked() const {
    const std::lock_guard lock(mutex);
    return asked;
}

void Content::ForgetAsked() {
    const std::lock_guard lock(mutex);
    asked.clear();
}

bool Content::HasLanguage(const std::string& language) const {
    return Files::IsPlainName(language) &&
           std::filesystem::is_directory(Table::TableFolder(root, Table::BUILT_BRANCH, language));
}

}  // namespace Practice
