/*
 * Reads a template and gathers its faults in several passes over the source tree, then compiles
 * and builds it to find those that show only there. CheckArt looks at each element alone, while
 * CollectWords and CheckMethods carry down what the nodes above provide. All passes add to one
 * list, which is sorted and freed of repeats at the end.
 */
#include "tests/support/TemplateCheck.h"

#include "engine/base/Text.h"
#include "engine/content/loader/Blueprint.h"
#include "engine/content/loader/EngineClasses.h"
#include "engine/content/loader/SourceReader.h"
#include "engine/motion/figure/FigureData.h"

namespace {

using Faults = std::vector<std::string>;

bool IsOfGame(const SourceComponent& component) {
    // A tag that is no engine class counts as the game's, even when no such class exists.
    return !IsEngineClass(component.element.tag);
}

void CheckArt(const Element& element, Faults& faults) {
    const std::string art = element.Get("art");
    if (art.empty()) return;
    // Any tag other than figure and effect is taken to name a picture.
    const ResourceKind kind = element.tag == "figure"   ? ResourceKind::FIGURE
                              : element.tag == "effect" ? ResourceKind::EFFECT
                                                        : ResourceKind::PICTURE;
    if (!Resources::Find(kind, art)) {
        faults.push_back(Text::Format("{0}: no {1} \"{2}\"", element.Place(), element.tag, art));
    } else if (const std::string* play = element.Find("play"); play && kind == ResourceKind::FIGURE) {
        // `play` may name an animation or a pose, and is looked up only once the figure itself was
        // found.
        if (const Ref<FigureData> figure = FigureData::Find(art);
            !figure->FindAnimation(*play) && !figure->FindPose(*play))
            faults.push_back(Text::Format("{0}: {1} has no animation \"{2}\"", element.Place(), art, *play));
    }
}

// The classes from a node up to the root; nullptr for one that is missing, which may have any method.
using Receivers = std::vector<const TypeInfo*>;

// One receiver with the method is enough. With an empty list every method name would be a fault,
// so the caller leaves such elements out.
void CheckMethods(const Element& element, const Receivers& receivers, Faults& faults) {
    for (const Element::Attribute& attribute : element.attributes) {
        const auto receives = [&](const TypeInfo* type) { return !type || type->FindMethod(attribute.value); };
        if (NamesMethod(attribute.name) && std::ranges::none_of(receivers, receives))
            faults.push_back(Text::Format("{0}: nobody has the method {1}", element.Place(), attribute.value));
    }
    for (const Element& child : element.children) CheckMethods(child, receivers, faults);
}

// A template without a class of the game gets its receivers from whoever includes it.
void CheckMethods(const SourceNode& node, Receivers receivers, Faults& faults) {
    // All classes of the node are gathered before any element is checked, so the order of
    // components does not matter. The list is passed by value: children inherit it, siblings do
    // not see it.
    for (const SourceComponent& component : node.components)
        if (IsOfGame(component)) receivers.push_back(TypeInfo::Find(component.element.tag));
    for (const SourceComponent& component : node.components)
        if (!IsOfGame(component) && !receivers.empty()) CheckMethods(component.element, receivers, faults);
    // Samples are skipped with all that is below them.
    for (const SourceNode& child : node.children)
        if (child.element.tag != "sample") CheckMethods(child, receivers, faults);
}

// An id that stays inside its include counts only if a class of the game in there can take it.
void CollectWords(const SourceNode& node, std::set<int> scopesInReach, std::set<std::string>& words) {
    for (const SourceComponent& component : node.components) {
        words.insert(component.element.tag);
        // The set is a copy for this branch. With a game component of scope 5 here, ids of scope 5
        // count at this node and below, but not above or beside it.
        if (IsOfGame(component)) scopesInReach.insert(component.scopes.begin(), component.scopes.end());
    }
    if (const std::string* name = node.element.Find("name")) words.insert(*name);
    for (const SourceId& id : node.ids)
        if (scopesInReach.contains(id.scope)) words.insert(id.name);
    for (const SourceNode& child : node.children) CollectWords(child, scopesInReach, words);
}

}  // namespace

TemplateCheck::TemplateCheck(std::string_view path) {
    try {
        SourceNode source = SourceReader().Read(path);
        source.Walk([&](const SourceNode& node) { CheckArt(node.element, faults); });
        // Scope 0 is in reach from the start, so its ids count even without a class of the game.
        CollectWords(source, {0}, words);
        CheckMethods(source, {}, faults);

        const Blueprint blueprint = Blueprint::Compile(source);
        missingClasses = blueprint.missingClasses;
        // Built only for the faults that this reports, and destroyed at once.
        blueprint.Build(nullptr, &faults)->DestroyNow();

    } catch (const std::exception& error) {
        // Faults found before the exception are kept; later passes are lost, so `missingClasses`
        // may stay empty.
        faults.push_back(error.what());
    }
    // Sorting comes first because unique drops only neighbouring repeats: b, a, b becomes a, b.
    std::ranges::sort(faults);
    faults.erase(std::ranges::unique(faults).begin(), faults.end());
}
