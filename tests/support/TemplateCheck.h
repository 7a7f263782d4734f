#pragma once

#include <set>
#include <string>
#include <string_view>
#include <vector>

// What is wrong with a template, found without waking any of its components.
struct TemplateCheck {
    explicit TemplateCheck(std::string_view path);

    // Each with file and line: mistakes in the text, missing art and animations, ids that stand twice, and for the
    // classes that exist: unbound fields, names looked up in vain, methods that nobody has.
    std::vector<std::string> faults;

    std::set<std::string> missingClasses;

    // Every class and name in it, and the ids and records that a class can take.
    std::set<std::string> words;
};
