#pragma once

#include <string>
#include <string_view>
#include <vector>

// An XML element of the content that knows where it was written.
struct Element {
    struct Attribute {
        std::string name;
        std::string value;
        std::string setAt;  // "file:line" of the include that wrote it, if one did
    };

    // Parses a file's text. `file` is its name in messages. A syntax error is thrown with its line.
    static Element Parse(std::string_view text, const std::string& file);

    const std::string* Find(std::string_view attribute) const;
    std::string Get(std::string_view attribute, std::string_view fallback = "") const;
    void Set(std::string_view attribute, std::string value, std::string setAt = "");
    void Erase(std::string_view attribute);

    // "file:line".
    std::string Place() const;
    // Throws "file:line: what".
    [[noreturn]] void Fail(std::string_view what) const;
    [[noreturn]] void Fail(const Attribute& attribute, std::string_view what) const;

    std::string tag;
    std::vector<Attribute> attributes;
    std::vector<Element> children;
    std::string file;
    int line = 0;
};
