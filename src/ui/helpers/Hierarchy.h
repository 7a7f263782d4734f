#pragma once

#include "engine/base/OrderedMap.h"
#include "engine/widgets/ClickList.h"
#include "ui/helpers/VantorNode.h"

namespace App::UI {
using NodeMap = OrderedMap<std::string, VantorNode>;
}

// Putting screens together, and finding one's way in them.
namespace Util {

// Hangs the child at the origin of the parent and shows it anew, in that layer or else in that of the parent.
Ref<Node> SetChild(const Ref<Node>& parent, const Ref<Node>& child, std::optional<Layer> layer = {});
// All below the root whose name holds "LB", "GO" or "SP". A second one of a name is left out with all below it.
App::UI::NodeMap GetAllChild(const Ref<Node>& root);
void ChangeLayersRecursively(const Ref<Node>& root, std::string_view layerName);
// The click handlers of a node, which becomes a button if it is none: `Util::Clicks(buttonYes).Add(On(this, ...))`.
ClickList& Clicks(const Ref<Node>& node);

}  // namespace Util
