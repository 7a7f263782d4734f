/*
 * Carries a message from any thread into the game by queuing a search for the named root node,
 * which runs later from the inbox.
 */
#include "platform/outside/NativeSdk.h"

#include <algorithm>

#include "engine/base/Inbox.h"
#include "engine/base/Log.h"
#include "engine/scene/Node.h"

namespace Platform {

void SendMessage(std::string objectName, std::string method, std::string text) {
    Inbox::Post([=] {
        const auto roots = Node::Roots();
        const auto target =
            std::ranges::find_if(roots, [&](const auto& root) { return root && root->Name() == objectName; });
        // A missing node and a node whose components refuse the method end alike, with a log line.
        if (target == roots.end() || !Ref(*target)->Send(method, {text}))
            Log::Info("Nobody takes the message " + objectName + "." + method);
    });
}

}  // namespace Platform
