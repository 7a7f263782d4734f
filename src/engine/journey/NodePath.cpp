/*
 * Finds scene nodes by a slash-separated path and explains in words what a path finds. The
 * constructor turns each part into a pattern with an optional number. Find walks the tree from its
 * roots and tests each node from the last name upwards, letting names between be left out. Single
 * narrows several hits to the one whose path has no gaps, and Describe words the result for
 * failures.
 */
#include "engine/journey/NodePath.h"

#include "engine/base/Numbers.h"
#include "engine/base/Text.h"
#include "engine/journey/JourneyLine.h"

namespace {
constexpr size_t MOST_LISTED = 6;

void Walk(std::span<const Ref<Node>> nodes, Node::Search search, const std::function<void(Node&)>& visit) {
    for (const Ref<Node>& node : nodes) {
        // Skipping the node skips everything below it as well.
        if (search == Node::SHOWN_ONLY && !node->IsActive()) continue;
        visit(*node);
        Walk(node->ChildrenView(), search, visit);
    }
}

std::string Listed(const std::vector<Ref<Node>>& nodes) {
    std::vector<std::string> paths;
    for (size_t i = 0; i < std::min(nodes.size(), MOST_LISTED); ++i) paths.push_back(nodes[i]->Path());
    return Text::Join(paths, ", ") + (nodes.size() > MOST_LISTED ? ", ..." : "");
}
}  // namespace

NodePath::NodePath(const std::string& text) {
    for (const std::string& name : Text::Split(text, '/')) {
        const size_t open = name.rfind('[');
        const bool counted = open != name.npos && name.ends_with(']');
        // In "Row[2]" the bracket is at 3, so one character from 4 on is parsed. If no whole
        // number stands there, the text with its brackets stays the pattern.
        const auto number = counted ? TryParseInt(name.substr(open + 1, name.size() - open - 2)) : std::nullopt;
        names.push_back(number ? Name{name.substr(0, open), *number} : Name{name});
    }
}

bool NodePath::Name::Fits(const Node& node) const {
    if (!MatchesPattern(node.Name(), pattern)) return false;
    if (number == 0) return true;
    int count = 0;
    // Counting starts at 1 and passes over hidden siblings, so hiding a row renumbers those after
    // it. Nodes without a parent are counted among the roots.
    for (const Ref<Node>& sibling : node.Parent() ? node.Parent()->ChildrenView() : Node::Roots()) {
        if (!sibling->IsActive() || !MatchesPattern(sibling->Name(), pattern)) continue;
        if (++count == number) return sibling == &node;
    }
    return false;
}

bool NodePath::Fits(const Node& node, bool withGaps) const {
    auto name = names.rbegin();
    if (!name++->Fits(node)) return false;
    // For "A/C" and a node at A/B/C, B is passed over with gaps and fails the match without. Nodes
    // above the first name do not matter.
    for (Ref<Node> above = node.Parent(); above && name != names.rend(); above = above->Parent()) {
        if (name->Fits(*above))
            ++name;
        else if (!withGaps)
            return false;
    }
    return name == names.rend();
}

std::vector<Ref<Node>> NodePath::Find(Node::Search search) const {
    std::vector<Ref<Node>> found;
    Walk(Node::Roots(), search, [&](Node& node) {
        if (Fits(node, true)) found.push_back(&node);
    });
    return found;
}

std::vector<Ref<Node>> NodePath::Shown() const {
    return Find(Node::SHOWN_ONLY);
}

Ref<Node> NodePath::Single() const {
    std::vector<Ref<Node>> found = Shown();
    // "Menu/OK" fits both Menu/OK and Menu/Box/OK; only the first has no gap and stays. If several
    // or none stay, there is no single node.
    if (found.size() > 1) std::erase_if(found, [this](const Ref<Node>& node) { return !Fits(*node, false); });
    return found.size() == 1 ? found.front() : nullptr;
}

std::string NodePath::Describe() const {
    const std::vector<Ref<Node>> shown = Shown();
    if (shown.size() > 1) return Text::Format("{0} are shown: {1}", shown.size(), Listed(shown));
    if (!shown.empty()) return Listed(shown) + " is shown";

    if (const auto hidden = Find(Node::HIDDEN_TOO); !hidden.empty()) {
        Ref<Node> off = hidden.front();
        while (off->IsActive() && off->Parent()) off = off->Parent();
        return hidden.front()->Path() + " is hidden" + (off == hidden.front() ? "" : " with " + off->Name());
    }
    // Searches for the last name alone, without its number, so a mistake higher up in the path
    // still shows where such nodes are.
    const std::vector<Ref<Node>> elsewhere = NodePath(names.back().pattern).Shown();
    return "there is no such node" + (elsewhere.empty() ? "" : ", only " + Listed(elsewhere));
}
