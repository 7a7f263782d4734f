#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/content/Element.h"

// One id or record name of a node. Every include is a scope with a number of its own; 0 is the outermost file.
struct SourceId {
    std::string name;
    bool isList = false;
    bool isRecord = false;
    int scope = 0;  // only components inside that scope can take it
};

struct SourceComponent {
    bool IsIn(int scope) const;

    Element element;
    std::vector<int> scopes;  // the includes that it came with, from the inside out
};

// A node of a template as it was written, with all includes put in.
struct SourceNode {
    std::string Name() const { return element.Get("name", defaultName); }

    // By its name or by one of its ids.
    bool IsCalled(std::string_view key) const;

    // This node and all below it, depth first.
    template <class Visit>
    void Walk(const Visit& visit) {
        visit(*this);
        for (SourceNode& child : children) child.Walk(visit);
    }

    Element element;  // without children, id and record
    std::string defaultName;
    std::vector<SourceId> ids;
    std::vector<SourceComponent> components;
    std::vector<SourceNode> children;
    std::vector<int> rootOf;  // the scopes whose file has this node as its root
};
