#pragma once

#include <optional>
#include <string_view>
#include <vector>

#include "engine/scene/Component.h"

// The loop's list of methods that components asked to have called later.
class DelayedCalls {
public:
    // Throws when the class lists no such method.
    void Add(Component& owner, std::string_view method, float seconds, std::optional<float> every);

    // Without a name: all of that owner.
    void Cancel(const Component& owner, std::optional<std::string_view> method);
    bool IsPending(const Component& owner, std::string_view method) const;

    void CallDue();

private:
    struct Call {
        Lease<Component> owner;
        const MethodInfo* method;
        double due;
        std::optional<float> every;
    };

    std::vector<Call> calls;
};
