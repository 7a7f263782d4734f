#pragma once

#include <map>
#include <memory>
#include <optional>
#include <string>
#include <string_view>

#include "engine/content/Resources.h"
#include "engine/content/loader/Source.h"

// Reads templates and puts their includes in. It parses each file once; a new reader sees the files anew.
class SourceReader {
public:
    // The template's path as its file or rule spells it; none when there is no such template.
    std::optional<std::string> FindPath(std::string_view path);

    // Throws when there is none, and with file and line on a mistake.
    SourceNode Read(std::string_view path);

    // All that were read so far.
    std::vector<const ResourceFile*> Files() const;
    // Gives up their texts, until one is asked for again.
    void Forget() { files.clear(); }

private:
    struct RuleMatch {
        const Element* rule;
        std::string star;
    };

    std::optional<RuleMatch> FindRule(std::string_view path);
    std::shared_ptr<const Element> RootOf(std::string_view path);
    SourceNode Expand(const Element& element, int depth);
    SourceNode Include(const Element& include, int depth);

    std::map<const ResourceFile*, std::shared_ptr<const Element>> files;
    std::optional<Element> rules;
    int lastScope = 0;
};
