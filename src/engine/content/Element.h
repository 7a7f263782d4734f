#pragma once

#include <string>
#include <string_view>
#include <utility>
#include <vector>

// An XML element of the content that knows where it was written.
struct Element {
    // Parses a file's text. `file` is its name in messages. A syntax error is thrown with its line.
    static Element Parse(std::string_view text, const std::string& file);

    const std::string* Find(std::string_view attribute) const;
    std::string Get(std::string_view attribute, std::string_view fallback = "") const;
    void Set(std::string_view attribute, std::string value);
    void Erase(std::string_view attribute);

    // "file:line".
    std::string Place() const;
    // Throws "file:line: what".
    [[noreturn]] void Fail(std::string_view what) const;

    std::string tag;
    std::vector<std::pair<std::string, std::string>> attributes;
    std::vector<Element> children;
    std::string file;
    int line = 0;
};
