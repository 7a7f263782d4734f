/*
 * Prepares a source tree for a preview by changing it in place. Samples are first multiplied by
 * their count, then the JSON data is laid over the tree, and at last each sample is replaced by
 * its children. Fill picks the way by the type of the JSON value: objects go by key, arrays to
 * samples, booleans to "active", and the rest becomes text, art or a number to show. The parts
 * call each other down the tree, so data can be nested as deeply as the template.
 */
#include "engine/content/loader/Samples.h"

#include <algorithm>
#include <boost/json.hpp>

#include "engine/base/Numbers.h"
#include "engine/base/Text.h"

namespace json = boost::json;

namespace {

bool IsSample(const SourceNode& node) {
    return node.element.tag == "sample";
}

// Two children with a count of 3 become six; a count of 0 or less leaves none. Walk visits a node
// before its children, so samples inside the copies are multiplied in their turn.
void Multiply(SourceNode& node) {
    if (!IsSample(node)) return;
    const std::optional<int> count = TryParseInt(node.element.Get("count", "1"));
    if (!count) node.element.Fail("count is no number");
    const std::vector<SourceNode> one = std::exchange(node.children, {});
    for (int i = 0; i < *count; ++i) node.children.insert(node.children.end(), one.begin(), one.end());
}

// Works from the bottom up, so a sample inside a sample has dissolved before its parent does. The
// children take the place of their sample, in order. A label that has a text by now, from the
// template or the data, keeps it.
void Unwrap(SourceNode& node) {
    if (node.element.tag == "label" && !node.element.Find("text")) node.element.Set("text", node.element.Get("sample"));
    std::vector<SourceNode> children;
    for (SourceNode& child : node.children) {
        Unwrap(child);
        if (IsSample(child))
            std::ranges::move(child.children, std::back_inserter(children));
        else
            children.push_back(std::move(child));
    }
    node.children = std::move(children);
}

// Below Looks the data may pick another child than the template does.
void FollowLooks(SourceNode& node) {
    // Only a written "yes" counts, and of several such children the last one wins.
    for (SourceComponent& component : node.components)
        for (const SourceNode& child : node.children)
            if (component.element.tag == "Looks" && child.element.Get("active") == "yes")
                component.element.Set("show", child.Name());
}

std::string TextOf(const json::value& value) {
    if (value.is_string()) return std::string(value.get_string());
    if (value.is_bool()) return value.get_bool() ? "yes" : "no";
    // Strings were returned above without their JSON quotes; what is left here, such as whole
    // numbers, is written as JSON spells it.
    return value.is_double() ? Text::Of(value.get_double()) : json::serialize(value);
}

void Fill(SourceNode& node, const json::value& value);

void FillByKey(SourceNode& node, const std::string& key, const json::value& value) {
    // "@alpha" sets the attribute "alpha" of this node itself.
    if (key.starts_with('@')) return node.element.Set(key.substr(1), TextOf(value));

    std::vector<SourceNode*> found, entries;
    for (SourceNode& child : node.children)
        child.Walk([&](SourceNode& below) {
            // A sample can't be addressed, but the walk still goes on to the nodes inside it.
            if (IsSample(below) || !below.IsCalled(key)) return;
            found.push_back(&below);
            if (std::ranges::any_of(below.ids, &SourceId::isList)) entries.push_back(&below);
        });
    if (found.empty()) node.element.Fail("data: nothing is called \"" + key + "\" in " + node.Name());
    // Only an array meets several nodes, and only those with a list id; otherwise the first node
    // found takes the whole value.
    if (!value.is_array() || entries.empty()) return Fill(*found[0], value);
    const json::array& list = value.get_array();
    // With three entries and the data [5, 7], the third gets false and is thereby made inactive.
    // Values beyond the last entry are dropped.
    for (size_t i = 0; i < entries.size(); ++i) Fill(*entries[i], i < list.size() ? list[i] : json::value(false));
}

// Deals the list out to the samples in order; the last one grows by copies of its first child if
// it has any. Five values for samples of 2 and 1 children: the first takes min(5, 2) = 2, the last
// min(3, 5) = 3. A short list cuts samples down, even to nothing.
void FillSamples(SourceNode& node, const json::array& list) {
    size_t done = 0;
    auto left = std::ranges::count_if(node.children, IsSample);
    if (left == 0) node.element.Fail("data: " + node.Name() + " holds no <sample>");
    for (SourceNode& sample : node.children) {
        if (!IsSample(sample)) continue;
        const bool grows = --left == 0 && !sample.children.empty();
        // A copy, since resizing may move the children, and taken before any data is filled in.
        const SourceNode pattern = grows ? sample.children[0] : SourceNode();
        sample.children.resize(std::min(list.size() - done, grows ? list.size() : sample.children.size()), pattern);
        for (SourceNode& copy : sample.children) Fill(copy, list[done++]);
    }
}

void FillPlain(SourceNode& node, const json::value& value) {
    Element& element = node.element;
    const std::string text = TextOf(value);
    // A number goes to the first bar or slider of the node, and no label is looked for.
    for (SourceComponent& component : node.components)
        if (value.is_number() && (component.element.tag == "Progress" || component.element.tag == "Slider"))
            return component.element.Set("value", text);

    if (element.tag == "label") {
        element.Set("text", text);
        element.Set("active", "yes");
    } else if (element.tag == "sprite" || element.tag == "texture" || element.tag == "figure" ||
               element.tag == "effect") {
        const std::string art = element.Get("art", "icons/");
        // A bare name stays in the folder of the present art: "gem" over "icons/gold" gives
        // "icons/gem". A text with a slash is taken as a whole path.
        const std::string folder = Text::Contains(text, "/") ? "" : art.substr(0, art.rfind('/') + 1);
        element.Set(value.is_string() ? "art" : "fill", value.is_string() ? folder + text : text);
    } else {
        SourceNode* label = nullptr;
        node.Walk([&](SourceNode& below) {
            // Walk can't be stopped, so the check for null is what keeps the first label.
            if (!label && below.element.tag == "label") label = &below;
        });
        if (!label) element.Fail("data: " + node.Name() + " can't show \"" + text + "\"");
        FillPlain(*label, value);
    }
}

void Fill(SourceNode& node, const json::value& value) {
    if (value.is_object())
        for (const auto& member : value.get_object()) FillByKey(node, std::string(member.key()), member.value());
    else if (value.is_array())
        FillSamples(node, value.get_array());
    else if (value.is_bool())
        node.element.Set("active", TextOf(value));
    else
        FillPlain(node, value);
}

}  // namespace

// The order matters: data must find the multiplied copies and needs the samples still in place,
// and FollowLooks reads the "active" that the data has set.
void PutInSamples(SourceNode& root, std::string_view data) {
    root.Walk(Multiply);
    if (!data.empty()) {
        Fill(root, json::parse(data));
        root.Walk(FollowLooks);
    }
    Unwrap(root);
}
