#pragma once

#include <deque>
#include <map>
#include <mutex>
#include <optional>
#include <string>
#include <string_view>

namespace Practice {

// The content server: the files below one folder, and pages that stand in front of them. Any thread may use it.
class Content {
public:
    explicit Content(std::string root) : root(std::move(root)) {}

    // By a target like "/live/bin/EN/Arms.1.bin?v=3". None for a missing file and for a path that leaves the folder.
    std::optional<std::string> Get(std::string_view target) const;

    // Serves this text at a path from now on; with none, the path is "not found".
    void Publish(const std::string& path, std::optional<std::string> text);
    void Withdraw();

    // The same for a file that the server makes itself: a page stands in front of it, and Withdraw leaves it. It is
    // zipped when somebody asks for it.
    void Keep(const std::string& path, std::string text);
    // The latest paths that were asked for, found or not.
    std::deque<std::string> Asked() const;
    void ForgetAsked();

    bool HasLanguage(const std::string& language) const;

private:
    const std::string root;
    mutable std::mutex mutex;
    std::map<std::string, std::optional<std::string>> pages;
    std::map<std::string, std::string> kept;
    mutable std::deque<std::string> asked;
};

}  // namespace Practice
