/*
 * Reads look.xml into maps of colours, text styles and slices at the first lookup and answers from
 * them afterwards. Entries are taken in file order, so a colour must stand above the entries that
 * use its name. The maps do not change after the constructor, so pointers from FindStyle and
 * FindSlice hold until the service ends.
 */
#include "engine/content/Look.h"

#include <map>

#include "engine/base/Numbers.h"
#include "engine/base/Service.h"
#include "engine/base/Text.h"
#include "engine/content/Element.h"
#include "engine/content/Resources.h"

namespace {

// std::less<> lets a string_view be looked up without making a string of it first.
template <class T>
using ByName = std::map<std::string, T, std::less<>>;

template <class T>
const T* FindIn(const ByName<T>& map, std::string_view name) {
    const auto found = map.find(name);
    return found == map.end() ? nullptr : &found->second;
}

float Number(const Element& element, const std::string& text) {
    const std::optional<double> number = TryParseDouble(text);
    if (!number) element.Fail("\"" + text + "\" is no number");
    return static_cast<float>(*number);
}

class LookTable {
public:
    LookTable() {
        const ResourceFile file{"look", Resources::Root() + "/look.xml"};
        const Element look = Element::Parse(file.Read(), "look.xml");
        for (const Element& entry : look.children) {
            // The value may itself name a colour from further up. The right side is evaluated
            // first, so an entry that names itself finds nothing and fails. A repeated name
            // replaces the earlier colour.
            if (entry.tag == "colour")
                colours[entry.Get("name")] = Colour(entry, entry.Get("value"));
            else if (entry.tag == "text")
                AddStyle(entry);
            else if (entry.tag == "slice")
                AddSlice(entry);
            else
                entry.Fail("unknown element <" + entry.tag + ">");
        }
    }

    std::optional<Color> FindColour(std::string_view text) const {
        // A text with "#" is read as hex alone and is not looked up as a name.
        if (text.starts_with('#')) return Color::FromHex(text);
        const Color* named = FindIn(colours, text);
        return named ? std::optional(*named) : std::nullopt;
    }

    ByName<Color> colours;
    ByName<TextStyle> styles;
    ByName<Slice> slices;

private:
    Color Colour(const Element& entry, const std::string& text) const {
        const std::optional<Color> colour = FindColour(text);
        if (!colour) entry.Fail("unknown colour \"" + text + "\"");
        return *colour;
    }

    void AddStyle(const Element& entry) {
        // Without an `edge` the colour named "ink" is used, so a style that leaves it out needs
        // "ink" defined above it.
        styles[entry.Get("name")] = {
            .name = entry.Get("name"),
            .font = entry.Get("font"),
            .px = ToInt(Number(entry, entry.Get("px"))),
            .colour = Colour(entry, entry.Get("colour")),
            .edge = Colour(entry, entry.Get("edge", "ink")),
            .outline = Number(entry, entry.Get("outline", "0")),
            .drop = Number(entry, entry.Get("drop", "0")),
        };
    }

    void AddSlice(const Element& entry) {
        const std::vector<std::string> edges = Text::Words(entry.Get("edges"));
        // Their order is that of Slice's fields: "8 6 8 10" is left 8, top 6, right 8, bottom 10.
        if (edges.size() != 4) entry.Fail("edges are four numbers");
        slices[entry.Get("art")] = {Number(entry, edges[0]), Number(entry, edges[1]), Number(entry, edges[2]),
                                    Number(entry, edges[3]), entry.Get("fit") == "height"};
    }
};

}  // namespace

namespace Look {

std::optional<Color> FindColour(std::string_view text) {
    return Service<LookTable>().FindColour(text);
}

const TextStyle* FindStyle(std::string_view name) {
    return FindIn(Service<LookTable>().styles, name);
}

const Slice* FindSlice(std::string_view art) {
    const ByName<Slice>& slices = Service<LookTable>().slices;
    // An entry of its own wins, so a "_down" or "_off" picture can still be cut differently.
    if (const Slice* own = FindIn(slices, art)) return own;
    // Cuts the last "_" and what follows: "ui/btn_gold_down" falls back to "ui/btn_gold". The
    // suffix is checked first, or "ui/btn_gold" itself would be looked up as "ui/btn".
    if (art.ends_with("_down") || art.ends_with("_off")) return FindIn(slices, art.substr(0, art.rfind('_')));
    return nullptr;
}

}  // namespace Look
