#pragma once

#include "engine/base/Log.h"
#include "engine/scene/Node.h"

// How widgets find the parts and methods that their templates name.
namespace Binding {

// "Front": the first of that name below the node. "@Path/To/Node": that path from the nearest node above that has it.
Ref<Node> FindPart(Node& node, std::string_view name);

// The nearest component from the node up that lists the method; buttons and listeners themselves do not count.
Ref<Component> FindReceiver(Node& node, std::string_view method);

// A handler that calls the method; empty without a name. While nobody above has the method, as for a row that is not
// yet in its list, the search is put off until the call.
template <class... A>
Handler<A...> Method(Component& widget, const std::string& method) {
    if (method.empty()) return {};
    if (const auto receiver = FindReceiver(widget.OwnNode(), method)) return receiver->HandlerByName<A...>(method);
    return {&widget, [&widget, method](A... arguments) {
                if (const auto receiver = FindReceiver(widget.OwnNode(), method))
                    receiver->HandlerByName<A...>(method)(arguments...);
                else
                    Log::Warning("Nothing above " + widget.OwnNode().Path() + " has a method " + method);
            }};
}

}  // namespace Binding
