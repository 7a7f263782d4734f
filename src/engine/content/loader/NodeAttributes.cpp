/*
 * Maps the names of node attributes to small readers that parse a text into a NodePlan.
 * ReadNodeAttribute looks the name up and runs the reader, whose exceptions pass through to the
 * caller.
 */
#include "engine/content/loader/NodeAttributes.h"

#include "engine/base/Text.h"

namespace {

using NodePlan = Blueprint::NodePlan;

template <auto MEMBER>
void ReadPlain(NodePlan& plan, std::string_view text) {
    ParseValue(text, plan.*MEMBER);
}

template <auto MEMBER>
void ReadPlace(NodePlan& plan, std::string_view text) {
    ParseValue(text, plan.placement.*MEMBER);
}

void ReadTurn(NodePlan& plan, std::string_view text) {
    ParseValue(text, plan.turn);
    // A single number turns around z only, so x and y are cleared. This relies on ParseValue
    // having put the lone number into z.
    if (Text::Words(text).size() == 1) plan.turn = {0, 0, plan.turn.z};
}

void ReadTouch(NodePlan& plan, std::string_view text) {
    // A size implies touchable: "yes" and "no" leave touchSize alone, and any other text is parsed
    // into it.
    plan.touchable = text != "no";
    if (text != "yes" && text != "no") ParseValue(text, plan.touchSize);
}

void ReadLayer(NodePlan& plan, std::string_view text) {
    plan.layer = Layer::Named(text);
}

// The Compiler asks here first, so a name added to this table hides component fields of that name
// on small tags. "pivot" fills the one in the placement, not NodePlan::pivot.
constexpr std::pair<std::string_view, void (*)(NodePlan&, std::string_view)> READERS[] = {
    {"name", ReadPlain<&NodePlan::name>},
    {"active", ReadPlain<&NodePlan::active>},
    {"alpha", ReadPlain<&NodePlan::alpha>},
    {"depth", ReadPlain<&NodePlan::depth>},
    {"scale", ReadPlain<&NodePlan::scale>},
    {"z", ReadPlain<&NodePlan::z>},
    {"size", ReadPlace<&Placement::size>},
    {"left", ReadPlace<&Placement::left>},
    {"right", ReadPlace<&Placement::right>},
    {"top", ReadPlace<&Placement::top>},
    {"bottom", ReadPlace<&Placement::bottom>},
    {"x", ReadPlace<&Placement::x>},
    {"y", ReadPlace<&Placement::y>},
    {"safe", ReadPlace<&Placement::safe>},
    {"pivot", ReadPlace<&Placement::pivot>},
    {"turn", ReadTurn},
    {"touch", ReadTouch},
    {"layer", ReadLayer},
};

}  // namespace

bool ReadNodeAttribute(NodePlan& plan, std::string_view name, std::string_view text) {
    for (const auto& [attribute, read] : READERS) {
        if (attribute != name) continue;
        read(plan, text);
        return true;
    }
    return false;
}
