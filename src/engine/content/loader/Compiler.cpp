/*
 * Turns a source tree into a Blueprint, working by node index once the nodes are listed. Nodes lie
 * depth first in two parallel lists, so a subtree is a run of indexes and a parent comes before
 * its children. Attributes and child elements are parsed straight into prototype components, while
 * a link is kept as a slot and a node index. Ids come last: each climbs from its node to an owner
 * with a field of its name, and a set of taken slots keeps a field from being linked twice.
 */
#include <algorithm>

#include "engine/base/Text.h"
#include "engine/content/loader/Blueprint.h"
#include "engine/content/loader/NodeAttributes.h"
#include "engine/draw/Label.h"

namespace {

using Attribute = Element::Attribute;
using Slot = Blueprint::Slot;

// The components that a small tag stands for. Its own attributes are their fields.
constexpr std::pair<std::string_view, std::string_view> TAGS[] = {
    {"node", ""},         {"sprite", "Sprite"},   {"texture", "Texture"},
    {"label", "Label"},   {"panel", "DrawPanel"}, {"scroll", "DrawPanel ScrollView"},
    {"grid", "Grid"},     {"figure", "Figure"},   {"table", "TableLayout"},
    {"effect", "Effect"},
};

// Looks through a list to its element, so a list of records passes for a record and a list of
// links for a link.
FieldType::Kind KindOfEntries(const FieldInfo& field) {
    return field.type->kind == FieldType::LIST ? field.type->element->kind : field.type->kind;
}

// Entries of a list stand between blanks, or between commas where they hold blanks themselves.
std::vector<std::string> SplitEntries(std::string_view text) {
    // "big star, small star" gives two entries, but "big star" without a comma gives two as well:
    // "big" and "star".
    if (!Text::Contains(text, ",")) return Text::Words(text);
    std::vector<std::string> entries = Text::Split(text, ',');
    for (std::string& entry : entries) entry = Text::Trim(entry);
    return entries;
}

// Runs a parser and gives its complaint the place of the attribute.
template <class Parse>
void ParseAt(const Element& element, const Attribute& attribute, Parse parse) {
    try {
        parse();
    } catch (const GameError& error) {
        element.Fail(attribute, attribute.name + ": " + error.what());
    }
}

// Makes a blueprint of a source in three passes: the nodes, their components with the written values, the ids.
class Compiler {
public:
    // All attributes are read before the first id is bound, so a link written as an attribute has
    // taken its slot already and an id for the same field loses. Certain ids go before uncertain
    // ones for the same reason.
    explicit Compiler(const SourceNode& root) {
        AddNode(root, -1);
        for (int node = 0; node < std::ssize(nodes); ++node) {
            ReadTag(node);
            for (const SourceComponent& component : nodes[node].source->components) ReadComponent(node, component);
        }
        // Ids below a missing class are probably its own: they get only the fields that nobody else asks for.
        for (const bool uncertain : {false, true})
            for (int node = 0; node < std::ssize(nodes); ++node)
                if (IsBelowMissingClass(node) == uncertain) BindIds(node, uncertain);
    }

    Blueprint blueprint;

private:
    // What has fields: a component, or a record inside one.
    struct Owner {
        const TypeInfo* type;
        Slot slot;
        const SourceComponent* source;  // nullptr for the components of a small tag
    };

    // Working data with the same index as its plan in blueprint.nodes.
    struct NodeInWork {
        const SourceNode* source;
        int parent;
        int end = 0;  // the first node after those below this one
        std::vector<Owner> components;
        // Filled by Bind, so these are the records named by ids, not those written as child
        // elements.
        std::vector<Owner> records;
        bool missesClass = false;
    };

    void AddNode(const SourceNode& source, int parent) {
        // An index stays good while the children are appended, which a reference into the list
        // would not. With A (holding B) and C under the root, the order root, A, B, C gives the
        // indexes 0, 1, 2, 3 and the ends 4, 3, 3, 4.
        const int index = static_cast<int>(nodes.size());
        nodes.push_back({.source = &source, .parent = parent});
        blueprint.nodes.push_back({.name = source.Name(), .parent = parent});
        for (const SourceNode& child : source.children)
            if (child.element.tag != "sample") AddNode(child, index);
        nodes[index].end = static_cast<int>(nodes.size());
    }

    // Components and values

    std::optional<Owner> AddComponent(int node, const std::string& name, const Element& element,
                                      const SourceComponent* source) {
        const TypeInfo* type = TypeInfo::Find(name);
        if (!type) {
            blueprint.missingClasses.insert(name);
            nodes[node].missesClass = true;
            return std::nullopt;
        }
        if (!type->make) element.Fail("a template can't make a " + name);
        // The index is that of the prototype pushed next, so nothing may be added to the list in
        // between.
        const Owner owner{type, {.component = static_cast<int>(blueprint.components.size())}, source};
        blueprint.components.push_back({node, type->make(), {}, element.Place()});
        nodes[node].components.push_back(owner);
        return owner;
    }

    void ReadTag(int node) {
        const Element& element = nodes[node].source->element;
        const auto tag = std::ranges::find_if(TAGS, [&](const auto& entry) { return entry.first == element.tag; });
        if (tag == std::end(TAGS)) element.Fail("unknown element <" + element.tag + ">");
        for (const std::string& name : Text::Words(tag->second)) AddComponent(node, name, element, nullptr);

        // Goes before the written attributes, so that a clip on the element itself overrides it.
        if (element.tag == "scroll") ReadTagAttribute(node, element, {"clip", "yes", ""});
        for (const Attribute& attribute : element.attributes) ReadTagAttribute(node, element, attribute);
        // A label would set this itself when it wakes, and be laid out a second time.
        if (element.tag == "label")
            blueprint.nodes[node].pivot = PrototypeOf(nodes[node].components[0].slot).As<Label>()->align.at;
    }

    void ReadTagAttribute(int node, const Element& element, const Attribute& attribute) {
        // The sample text of a label is accepted here and left unread; it is PutInSamples that
        // turns it into the text.
        bool known = element.tag == "label" && attribute.name == "sample";
        ParseAt(element, attribute,
                [&] { known |= ReadNodeAttribute(blueprint.nodes[node], attribute.name, attribute.value); });
        // Node attributes go first, so a small tag can't reach a component field that has the name
        // of one.
        if (known) return;
        if (attribute.name == "of") return ReadOf(node, element, attribute);
        // The first component with such a field takes the value; for a scroll that is DrawPanel
        // before ScrollView.
        for (const Owner& owner : nodes[node].components)
            if (WriteField(owner, node, element, attribute)) return;
        // With a class missing, nobody can tell whether the attribute was one of its fields.
        if (!nodes[node].missesClass) FailUnknown(element, attribute);
    }

    void ReadOf(int node, const Element& element, const Attribute& attribute) {
        // Finds the first sibling of that name. The node itself and later siblings are refused,
        // and the root has no siblings, so there it fails for any name.
        const int sibling = FindChild(nodes[node].parent, attribute.value);
        if (sibling < 0 || sibling >= node) element.Fail(attribute, "no \"" + attribute.value + "\" before this node");
        blueprint.nodes[node].of = sibling;
    }

    void ReadComponent(int node, const SourceComponent& source) {
        // When the class is missing, its attributes and child elements go unread.
        if (const std::optional<Owner> owner = AddComponent(node, source.element.tag, source.element, &source))
            ReadFields(*owner, node, source.element);
    }

    // Goes down into records: each child element opens the field of its tag, and where that is a
    // list, a new entry. Two such children become entries 0 and 1 of a list that was empty.
    void ReadFields(const Owner& owner, int node, const Element& element) {
        for (const Attribute& attribute : element.attributes)
            if (!WriteField(owner, node, element, attribute)) FailUnknown(element, attribute);
        for (const Element& child : element.children) {
            const FieldInfo* field = owner.type->FindField(child.tag);
            if (!field || KindOfEntries(*field) != FieldType::RECORD_OF_FIELDS)
                child.Fail("<" + element.tag + "> holds no <" + child.tag + ">");
            ReadFields(OpenRecord(owner, *field), node, child);
        }
    }

    // False when the owner has no such field.
    bool WriteField(const Owner& owner, int node, const Element& element, const Attribute& attribute) {
        const FieldInfo* field = owner.type->FindField(attribute.name);
        if (!field) return false;
        const bool isList = field->type->kind == FieldType::LIST;
        // The whole loop runs inside ParseAt, so a bad value, a target that isn't found and a
        // record written as an attribute all fail with the place of the attribute.
        ParseAt(element, attribute, [&] {
            for (const std::string& text : isList ? SplitEntries(attribute.value) : std::vector{attribute.value}) {
                const Slot slot = OpenSlot(owner, *field);
                if (slot.Type().kind == FieldType::VALUE)
                    slot.Type().parse(slot.In(*PrototypeOf(slot)), text);
                else if (slot.Type().kind == FieldType::LINK)
                    AddLink(slot, FindTarget(owner, node, text), element);
                else
                    throw GameError("a record is written as an element");
            }
        });
        return true;
    }

    [[noreturn]] static void FailUnknown(const Element& element, const Attribute& attribute) {
        element.Fail(attribute, "<" + element.tag + "> knows no \"" + attribute.name + "\"");
    }

    const Ref<Component>& PrototypeOf(const Slot& slot) { return blueprint.components[slot.component].prototype; }

    // The owner's field, or a new entry at its end where it is a list.
    Slot OpenSlot(const Owner& owner, const FieldInfo& field) {
        Slot slot = owner.slot;
        // No steps yet means that the owner is the component itself. Its field is noted as
        // written, once, however many entries it gets. Fields inside records are not noted, nor
        // are single links, which are kept in blueprint.links.
        if (slot.steps.empty()) {
            owner.type->FindField(field.name, &slot.listedBy);
            std::vector<Blueprint::OwnField>& written = blueprint.components[slot.component].written;
            const Blueprint::OwnField own{slot.listedBy, &field};
            if (field.type->kind != FieldType::LINK && std::ranges::count(written, own) == 0) written.push_back(own);
        }
        const bool isList = field.type->kind == FieldType::LIST;
        // The length before the new entry exists is the index of that entry: a list of two gets
        // entry 2. It has to be read before the step is added.
        const size_t entry = isList ? field.type->size(field.In(slot.In(*PrototypeOf(slot)))) : 0;
        slot.steps.push_back({&field, entry});
        slot.In(*PrototypeOf(slot));  // makes the entry or the record
        return slot;
    }

    // The record keeps the source of its component, which the scope checks in FindTarget and
    // OwnersOf need. Braces are evaluated from left to right, so the type is read before the slot
    // is moved away.
    Owner OpenRecord(const Owner& owner, const FieldInfo& field) {
        Slot slot = OpenSlot(owner, field);
        return {&slot.Type().record(), std::move(slot), owner.source};
    }

    // Links

    int FindChild(int parent, std::string_view name) const {
        if (parent < 0) return -1;
        // Jumping from end to end skips everything below each child.
        for (int child = parent + 1; child < nodes[parent].end; child = nodes[child].end)
            if (blueprint.nodes[child].name == name) return child;
        return -1;
    }

    // Goes by names only, not by ids. A missing part gives -1, which FindChild hands on through
    // the rest of the path; an empty path is the start itself.
    int FindPath(int from, std::string_view path) const {
        if (path.empty()) return from;
        for (const std::string& name : Text::Split(path, '/')) from = FindChild(from, name);
        return from;
    }

    // "@Path" counts from the root of the owner's file; a bare name means the nearest node that is called so.
    int FindTarget(const Owner& owner, int node, std::string_view text) const {
        // Climbs from the node to the root, so each round of a search by bare name covers a wider
        // subtree.
        for (int from = node; from >= 0; from = nodes[from].parent) {
            if (text.starts_with('@')) {
                const auto isOwnScope = [&](int scope) { return owner.source && owner.source->IsIn(scope); };
                // Only the roots of files that the owner came with are tried, the nearest first,
                // and node 0 at the end. Owners from small tags have no source, so for them only
                // node 0 counts.
                if (from > 0 && std::ranges::none_of(nodes[from].source->rootOf, isOwnScope)) continue;
                if (const int found = FindPath(from, text.substr(1)); found >= 0) return found;
            } else {
                for (int below = from + 1; below < nodes[from].end; ++below)
                    if (nodes[below].source->IsCalled(text)) return below;
                if (nodes[from].source->IsCalled(text)) return from;
            }
        }
        throw GameError("no node \"" + std::string(text) + "\"");
    }

    // False when the slot is taken.
    bool AddLink(const Slot& slot, int node, const Element& element) {
        // The steps hold the index of a list entry, so entries of one list don't get in each
        // other's way.
        if (!taken.emplace(slot.component, slot.steps).second) return false;
        blueprint.links.push_back({slot, node, element.Place()});
        return true;
    }

    // Ids

    bool IsBelowMissingClass(int node) const {
        // Looks at ancestors only: a class missing on the node itself leaves that node's ids
        // certain.
        const int parent = nodes[node].parent;
        return parent >= 0 && (nodes[parent].missesClass || IsBelowMissingClass(parent));
    }

    // The nearest record that can take the id, or all such components of the nearest node.
    std::vector<Owner> OwnersOf(const SourceId& id, int node) const {
        // Components of small tags have no source, so they never take an id.
        const auto takes = [&](const Owner& owner) {
            const FieldInfo* field = owner.type->FindField(id.name);
            return field && KindOfEntries(*field) == (id.isRecord ? FieldType::RECORD_OF_FIELDS : FieldType::LINK) &&
                   owner.source && owner.source->IsIn(id.scope);
        };
        std::vector<Owner> owners;
        for (; node >= 0 && owners.empty(); node = nodes[node].parent) {
            std::ranges::copy_if(nodes[node].records, std::back_inserter(owners), takes);
            if (owners.empty()) std::ranges::copy_if(nodes[node].components, std::back_inserter(owners), takes);
        }
        // These are copies, and must be: Bind appends to the records of a node, perhaps the very
        // list they came from, while BindIds still loops over them.
        return owners;
    }

    // Records go first, so that the other ids of the same node can land in them. Those of the
    // ancestors exist by then, because parents are handled before their children.
    void BindIds(int node, bool uncertain) {
        for (const bool records : {true, false})
            for (const SourceId& id : nodes[node].source->ids)
                if (id.isRecord == records)
                    for (const Owner& owner : OwnersOf(id, node)) Bind(id, node, owner, uncertain);
    }

    void Bind(const SourceId& id, int node, const Owner& owner, bool uncertain) {
        const Element& element = nodes[node].source->element;
        const FieldInfo& field = *owner.type->FindField(id.name);
        bool isFirst = true;
        if (id.isRecord) {
            const Owner record = OpenRecord(owner, field);
            // A single record opened again has the same steps and counts as a double, while a list
            // gives each opening an entry of its own.
            isFirst = taken.emplace(record.slot.component, record.slot.steps).second;
            nodes[node].records.push_back(record);
            // The record's own "go" link leads to the node that names the record. That is why an
            // id "go" on a node with records is passed over below.
            const FieldInfo* go = record.type->FindField("go");
            if (go && go->type->kind == FieldType::LINK) AddLink(OpenSlot(record, *go), node, element);
        } else if (id.name != "go" || nodes[node].records.empty()) {
            isFirst = AddLink(OpenSlot(owner, field), node, element);
        }
        // An uncertain id that finds its slot taken gives way without a word.
        if (!isFirst && !uncertain)
            blueprint.doubleIds.push_back(Text::Format("{0}: id \"{1}\" stands twice", element.Place(), id.name));
    }

    std::vector<NodeInWork> nodes;
    // Component and steps of each slot that has a link, or a record made by an id.
    std::set<std::pair<int, std::vector<Slot::Step>>> taken;
};

}  // namespace

// The working lists point into `root` and go away with the Compiler; only the blueprint is moved
// out.
Blueprint Blueprint::Compile(const SourceNode& root) {
    Blueprint blueprint = std::move(Compiler(root).blueprint);
    blueprint.nodes.shrink_to_fit();  // hundreds of them stay in memory
    blueprint.components.shrink_to_fit();
    blueprint.links.shrink_to_fit();
    return blueprint;
}
