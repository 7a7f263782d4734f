/*
 * Reads a template into a tree of SourceNodes with all includes put in. RootOf gets the parsed
 * root from a file or from a naming rule; Expand turns elements into nodes and hands includes to
 * Include, which calls Expand for the included root. Each include then becomes a scope of its own,
 * which settles who can see its ids, before its attributes are laid over the result. Parsed files
 * and rules are kept in the reader and used again.
 */
#include "engine/content/loader/SourceReader.h"

#include <algorithm>
#include <filesystem>

#include "engine/base/Numbers.h"
#include "engine/base/Text.h"

namespace {

// Nothing records which templates are open, so a circle shows only by its depth. The outermost
// include has depth 0, so 21 levels pass and the next one fails.
constexpr int DEEPEST_INCLUDE = 20;

// "shop/Item" gives "Item". Without a slash, npos + 1 wraps to 0 and the whole path is returned.
std::string LastPart(std::string_view path) {
    return std::string(path.substr(path.rfind('/') + 1));
}

void PutInStar(Element& element, std::string_view star) {
    for (Element::Attribute& attribute : element.attributes)
        attribute.value = Text::Replace(attribute.value, "*", star);
    for (Element& child : element.children) PutInStar(child, star);
}

// What the star of a rule stands for, as the file that the rule needs spells it; none when that file is missing.
std::optional<std::string> StarIfArtExists(const Element& rule, std::string_view star) {
    static constexpr std::pair<std::string_view, ResourceKind> NEEDS[] = {
        {"figure", ResourceKind::FIGURE}, {"picture", ResourceKind::PICTURE}, {"effect", ResourceKind::EFFECT}};
    // The first of these attributes that the rule has decides alone; a rule with none of them
    // needs no file and keeps the star as it was asked for.
    for (const auto& [attribute, kind] : NEEDS) {
        const std::string* needed = rule.Find(attribute);
        if (!needed) continue;
        const ResourceFile* file = Resources::Find(kind, Text::Replace(*needed, "*", star));
        if (!file) return std::nullopt;
        return std::string(MatchPath(*needed, file->name).value_or(star));
    }
    return std::string(star);
}

// "star[] go" gives the list id "star" and the plain id "go", both in scope 0 until an include
// encloses them.
std::vector<SourceId> ParseIds(std::string_view text, bool areRecords) {
    std::vector<SourceId> ids;
    for (const std::string& word : Text::Words(text)) {
        const bool isList = word.ends_with("[]");
        ids.push_back({word.substr(0, word.size() - (isList ? 2 : 0)), isList, areRecords});
    }
    return ids;
}

// Ids written on an include, or through it, take the place of those the node had; the old ones stay inside `scope`.
void SetAttribute(SourceNode& node, const Element::Attribute& attribute, int scope) {
    const bool isRecord = attribute.name == "record";
    if (!isRecord && attribute.name != "id") return node.element.Set(attribute.name, attribute.value, attribute.setAt);

    // Only ids of the same kind give way: a new record name leaves the plain ids as they are.
    for (SourceId& id : node.ids)
        if (id.scope == 0 && id.isRecord == isRecord) id.scope = scope;
    const std::vector<SourceId> ids = ParseIds(attribute.value, isRecord);
    const auto isOuterId = [](const SourceId& id) { return id.scope == 0 && !id.isRecord; };
    // An id names the node even if it has a record name, whichever is written first. An empty text
    // adds no ids and leaves the default name.
    if (!ids.empty() && (!isRecord || std::ranges::none_of(node.ids, isOuterId))) node.defaultName = ids[0].name;
    node.ids.insert(node.ids.end(), ids.begin(), ids.end());
}

// Two opposite edges stretch an included template, whatever size it was drawn with.
void StretchBetweenEdges(SourceNode& root, const Element& include) {
    const std::string* drawn = root.element.Find("size");
    if (!drawn || include.Find("size")) return;
    std::vector<std::string> size = Text::Words(*drawn);
    if (size.size() != 2) return;
    // With both left and right on the include, "300 80" becomes "0 80". A size on the include
    // itself rules this out above.
    if (include.Find("left") && include.Find("right")) size[0] = "0";
    if (include.Find("top") && include.Find("bottom")) size[1] = "0";
    root.element.Set("size", size[0] + " " + size[1]);
}

using NodesById = std::map<std::string, std::vector<SourceNode*>>;

// Makes what was read a scope of its own, and tells which nodes the include can address.
NodesById Enclose(SourceNode& root, int scope, bool open) {
    // Collected before the ids are closed below, as the include may address ids that the outer
    // file no longer sees. The pointers lead into `root`, so no node may be added or removed while
    // they are in use.
    NodesById addressable;
    root.rootOf.push_back(scope);
    root.Walk([&](SourceNode& node) {
        // Inner includes are enclosed first, so the scopes of a component run from the inside out.
        for (SourceComponent& component : node.components) component.scopes.push_back(scope);
        for (SourceId& id : node.ids) {
            // Record names can be addressed through any number of includes, plain ids only while
            // they are in scope 0. An open include leaves its ids there, so they count as ids of
            // the outer file.
            if (id.scope == 0 || id.isRecord) addressable[id.name].push_back(&node);
            if (id.scope == 0 && !open) id.scope = scope;
        }
    });
    return addressable;
}

// label.text, star.2.art, TabContainer.type
void Override(SourceNode& root, const NodesById& addressable, const Element& include,
              const Element::Attribute& written) {
    const std::vector<std::string> parts = Text::Split(written.name, '.');
    // The value carries the place of the include, where it was written, not that of the template.
    const Element::Attribute attribute{parts.back(), written.value, include.Place()};
    // "label.text" has two parts and no number; in "star.2.art" the 2 picks one of several. Three
    // parts without a number in the middle are refused.
    const std::optional<int> number = parts.size() == 3 ? TryParseInt(parts[1]) : std::nullopt;
    if (parts.size() != 2 && !number) include.Fail("can't read \"" + written.name + "\"");

    int count = 0;
    const auto isMeant = [&] { return ++count == number.value_or(count); };
    if (const auto nodes = addressable.find(parts[0]); nodes != addressable.end()) {
        for (SourceNode* node : nodes->second)
            if (isMeant()) SetAttribute(*node, attribute, root.rootOf.back());
    } else {
        // Reached only if no node has that id, and limited to the components of the template's
        // root.
        for (SourceComponent& component : root.components)
            if (component.element.tag == parts[0] && isMeant())
                component.element.Set(attribute.name, attribute.value, attribute.setAt);
    }
    // An empty optional compares as less than any count, so only a written number can be too
    // large. Numbers start at 1.
    if (count == 0 || number > count || number.value_or(1) < 1)
        include.Fail(Text::Format("\"{0}\" has no \"{1}\"", include.Get("template"),
                                  written.name.substr(0, written.name.rfind('.'))));
}

}  // namespace

// Looks in the same order as RootOf, files before rules, so a path that has a root there has a
// name here.
std::optional<std::string> SourceReader::FindPath(std::string_view path) {
    if (const ResourceFile* file = Resources::Find(ResourceKind::TEMPLATE, path)) return file->name;
    if (const std::optional<RuleMatch> match = FindRule(path))
        return Text::Replace(match->rule->Get("path"), "*", match->star);
    return std::nullopt;
}

SourceNode SourceReader::Read(std::string_view path) {
    const std::shared_ptr<const Element> root = RootOf(path);
    if (!root) throw GameError("There is no template \"" + std::string(path) + "\"");
    SourceNode source = Expand(*root, 0);
    // The outermost node is named after the file as it is really spelled, whatever name its root
    // was given.
    source.element.Set("name", LastPart(*FindPath(path)));
    return source;
}

// Lists only templates read from files of their own; those made by a rule don't appear.
std::vector<const ResourceFile*> SourceReader::Files() const {
    std::vector<const ResourceFile*> list;
    for (const auto& [file, element] : files) list.push_back(file);
    return list;
}

std::optional<SourceReader::RuleMatch> SourceReader::FindRule(std::string_view path) {
    // Read once, at the first need. Without the file the list is empty and no rule matches.
    if (!rules) {
        const ResourceFile file{"rules", Resources::Root() + "/names/templates.xml"};
        rules = Element::Parse(std::filesystem::exists(file.file) ? file.Read() : "<rules/>", "names/templates.xml");
    }
    for (const Element& rule : rules->children) {
        const std::optional<std::string_view> star = MatchPath(rule.Get("path"), path);
        if (!star) continue;
        // Rules are tried in the order of the file, and one whose art is missing leaves the path
        // to the next. The match points into `rules`, which must stay as it is meanwhile.
        if (const std::optional<std::string> spelled = StarIfArtExists(rule, *star)) return RuleMatch{&rule, *spelled};
    }
    return std::nullopt;
}

std::shared_ptr<const Element> SourceReader::RootOf(std::string_view path) {
    if (const ResourceFile* file = Resources::Find(ResourceKind::TEMPLATE, path)) {
        std::shared_ptr<const Element>& root = files[file];
        // If parsing throws, the entry stays empty and the next call tries again.
        if (!root) root = std::make_shared<Element>(Element::Parse(file->Read(), "templates/" + file->name + ".xml"));
        return root;
    }
    const std::optional<RuleMatch> match = FindRule(path);
    if (!match) return nullptr;
    if (match->rule->children.size() != 1) match->rule->Fail("a rule holds one root");
    // A copy for each call, because the star is written into it and the rule must stay usable for
    // other paths.
    const auto root = std::make_shared<Element>(match->rule->children[0]);
    PutInStar(*root, match->star);
    return root;
}

SourceNode SourceReader::Expand(const Element& element, int depth) {
    SourceNode node;
    if (element.tag == "include") {
        node = Include(element, depth);
    } else {
        node.element = {element.tag, {}, {}, element.file, element.line};
        node.defaultName = element.tag;
        for (const Element::Attribute& attribute : element.attributes) SetAttribute(node, attribute, 0);
    }
    // This runs after Include has enclosed its result, so components and nodes written inside an
    // include element belong to the outer file, not to the new scope.
    for (const Element& child : element.children) {
        // A capital letter marks a component. It keeps its child elements as they are, for the
        // Compiler to read as records.
        if (std::isupper(static_cast<unsigned char>(child.tag[0])))
            node.components.push_back({child, {}});
        else
            node.children.push_back(Expand(child, depth));
    }
    return node;
}

SourceNode SourceReader::Include(const Element& include, int depth) {
    const std::string path = include.Get("template");
    if (depth > DEEPEST_INCLUDE) include.Fail("\"" + path + "\" includes itself");
    const std::shared_ptr<const Element> included = RootOf(path);
    if (!included) include.Fail("no template \"" + path + "\"");

    SourceNode root = Expand(*included, depth + 1);
    const int scope = ++lastScope;
    const NodesById addressable = Enclose(root, scope, include.Get("open") == "yes");
    // Set before the attributes, so that an id on the include can replace it.
    root.defaultName = LastPart(path);
    StretchBetweenEdges(root, include);
    for (const Element::Attribute& attribute : include.attributes) {
        if (Text::Contains(attribute.name, "."))
            Override(root, addressable, include, attribute);
        else if (attribute.name != "template" && attribute.name != "open")
            SetAttribute(root, {attribute.name, attribute.value, include.Place()}, scope);
    }
    // Writes the name down, so that an id given from further out no longer changes it.
    root.element.Set("name", root.Name());
    return root;
}
