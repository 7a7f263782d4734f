#include "engine/scene/Layer.h"

#include "engine/base/Error.h"

namespace {
constexpr size_t MOST_LAYERS = 32;

// The list only ever grows, so a number means the same for as long as the process lives.
std::deque<std::string>& Names() {
    static std::deque<std::string> names{"World", "UI"};
    return names;
}
}  // namespace

Layer Layer::Named(std::string_view name) {
    const size_t place = std::ranges::find(Names(), name) - Names().begin();
    if (place == MOST_LAYERS) throw GameError("too many layers: " + std::string(name));
    if (place == Names().size()) Names().emplace_back(name);
    Layer layer;
    layer.number = static_cast<uint8_t>(place);
    return layer;
}
