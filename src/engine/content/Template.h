#pragma once

#include <compare>
#include <string>
#include <string_view>

#include "engine/scene/Node.h"

struct TemplateEntry;

// A template of the content (docs/templates.md), as a cheap handle that holds until the engine stops. It may be a field
// of a component, written as its path, and the key of a map. The file is read when the first copy is made.
class Template {
public:
    Template() = default;

    // Tests false when there is none. Paths without a file of their own may fit a rule of names/templates.xml.
    static Template Find(std::string_view path);

    explicit operator bool() const { return entry != nullptr; }
    auto operator<=>(const Template&) const = default;

    const std::string& Path() const;

    // The last part of the path, and the name of every copy.
    std::string Name() const;

    // Makes the nodes, fills the fields, lays them out, and then gives the components their OnCreate and OnEnable.
    // Throws on an empty handle, and with file and line on a mistake in the file.
    Ref<Node> Instantiate(const Ref<Node>& parent = nullptr) const;

    // The same without OnCreate and OnEnable, which the caller brings about with Node::Wake.
    Ref<Node> InstantiateAsleep(const Ref<Node>& parent = nullptr) const;

private:
    TemplateEntry& Entry() const;

    TemplateEntry* entry = nullptr;
};

void ParseValue(std::string_view text, Template& value);

// A copy of the template of that path; throws when there is none.
Ref<Node> Instantiate(std::string_view path, const Ref<Node>& parent = nullptr);

// A copy of a node as it stands now, hidden or not, with all below it. Components are made anew and get the values of
// their listed fields; links to what was copied lead to the copies.
Ref<Node> Instantiate(const Ref<Node>& original, const Ref<Node>& parent = nullptr);
