/*
 * Turns XML text into a tree of Elements with strings of their own, so the pugixml document can go
 * when Parse returns. Convert visits nodes in document order, which lets one LineCounter find the
 * lines in a single pass over the text. Errors are thrown as GameError with file and line.
 */
#include "engine/content/Element.h"

#include <algorithm>
#include <pugixml.hpp>

#include "engine/base/Error.h"
#include "engine/base/Text.h"

namespace {

// Turns offsets, asked for in rising order, into line numbers.
struct LineCounter {
    // Counts on from the last call, so an offset lower than an earlier one would get the later
    // line.
    int LineAt(ptrdiff_t offset) {
        for (; at < offset && at < std::ssize(text); ++at) line += text[at] == '\n';
        return line;
    }

    std::string_view text;
    ptrdiff_t at = 0;
    int line = 1;
};

Element Convert(pugi::xml_node xml, const std::string& file, LineCounter& lines) {
    Element element{xml.name(), {}, {}, file, lines.LineAt(xml.offset_debug())};
    // parse_default drops comments and declarations but keeps text and CDATA, and these end here.
    if (xml.type() != pugi::node_element) element.Fail("stray text \"" + Text::Trim(xml.value()) + "\"");
    for (const pugi::xml_attribute attribute : xml.attributes()) {
        // Must come before Set, which would silently replace the first value.
        if (element.Find(attribute.name())) element.Fail(Text::Format("\"{0}\" stands twice", attribute.name()));
        element.Set(attribute.name(), attribute.value());
    }
    for (const pugi::xml_node child : xml.children()) element.children.push_back(Convert(child, file, lines));
    return element;
}

}  // namespace

Element Element::Parse(std::string_view text, const std::string& file) {
    pugi::xml_document document;
    LineCounter lines{text};
    const auto result = document.load_buffer(text.data(), text.size(), pugi::parse_default, pugi::encoding_utf8);
    if (!result) throw GameError(Text::Format("{0}:{1}: {2}", file, lines.LineAt(result.offset), result.description()));
    Element root = Convert(document.document_element(), file, lines);
    // Converted just so that the message carries the second root's own line.
    if (const pugi::xml_node second = document.document_element().next_sibling())
        Convert(second, file, lines).Fail("a file has one root");
    return root;
}

// The pointer leads into `attributes`, so Set or Erase on this element can make it invalid.
const std::string* Element::Find(std::string_view attribute) const {
    const auto found = std::ranges::find(attributes, attribute, &Attribute::name);
    return found == attributes.end() ? nullptr : &found->value;
}

std::string Element::Get(std::string_view attribute, std::string_view fallback) const {
    const std::string* value = Find(attribute);
    return value ? *value : std::string(fallback);
}

void Element::Set(std::string_view attribute, std::string value, std::string setAt) {
    // Built first, so it has its own copy of the name before the old entry goes. An attribute that
    // is set again moves to the end of the list.
    Attribute written{std::string(attribute), std::move(value), std::move(setAt)};
    Erase(attribute);
    attributes.push_back(std::move(written));
}

void Element::Erase(std::string_view attribute) {
    std::erase_if(attributes, [&](const Attribute& other) { return other.name == attribute; });
}

std::string Element::Place() const {
    return Text::Format("{0}:{1}", file, line);
}

void Element::Fail(std::string_view what) const {
    throw GameError(Place() + ": " + std::string(what));
}

void Element::Fail(const Attribute& attribute, std::string_view what) const {
    // An attribute written by an include is reported at the include, where its value can be
    // corrected.
    throw GameError((attribute.setAt.empty() ? Place() : attribute.setAt) + ": " + std::string(what));
}
