#pragma once

#include <string>

#include "engine/system/Replaceable.h"

namespace Platform {

// The native side of the publisher's services. The one to start with never answers.
class NativeSdk : public Replaceable<NativeSdk> {
public:
    static std::shared_ptr<NativeSdk> MakeDefault() { return std::make_shared<NativeSdk>(); }

    // Takes the JSON of a call and returns JSON at once. Later answers are messages "callEngine" to its "targetObject".
    virtual std::string callNative(const std::string& /*call*/) { return {}; }
};

// How native code reaches the game, from any thread: at the start of the next frame, the components of the root node
// of that name hear the method. Without such a node the message is lost.
void SendMessage(std::string objectName, std::string method, std::string text);

}  // namespace Platform
