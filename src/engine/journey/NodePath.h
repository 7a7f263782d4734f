#pragma once

#include "engine/scene/Node.h"

// How a journey names nodes: names from the top down, of which any but the last may be left out. * in a name stands for
// anything, and "Row[2]" is the second shown child of that name.
class NodePath {
public:
    explicit NodePath(const std::string& text);

    // All that fit and are shown, in the order of the tree.
    std::vector<Ref<Node>> Shown() const;

    // The one that is meant: the only one shown, or the only one for which no name between was left out.
    Ref<Node> Single() const;

    // In words: which are shown, or else what comes nearest.
    std::string Describe() const;

private:
    struct Name {
        bool Fits(const Node& node) const;

        std::string pattern;
        int number = 0;
    };

    bool Fits(const Node& node, bool withGaps) const;
    std::vector<Ref<Node>> Find(Node::Search search) const;

    std::vector<Name> names;
};
