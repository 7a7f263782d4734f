#pragma once

#include <functional>
#include <string>
#include <vector>

#include "net/protocol/AckBase.h"
#include "practice/server/Call.h"

namespace Practice {

// What a handler fills in: its operation's Ack. Where that has none, a Ref that the handler may point at any reply.
template <class Operation>
struct AckChoice {
    using Type = Ref<App::Net::AckBase>;
};
template <class Operation>
requires requires {
    typename Operation::Ack;
}
struct AckChoice<Operation> {
    using Type = typename Operation::Ack;
};
template <class Operation>
using AckOf = typename AckChoice<Operation>::Type;

// The handlers of all operations, which put themselves here before main() runs.
namespace Handlers {

using Function = std::function<Ref<App::Net::AckBase>(Call&, const std::string& request)>;

bool Add(const std::string& api, Function function);
const Function* Find(const std::string& api);

// The operations of src/net that have no handler, by name.
std::vector<std::string> Missing();

template <class Operation, class Asker>
bool Add(void (*handler)(Asker&, const typename Operation::Req&, AckOf<Operation>&)) {
    return Add(Operation::Req::Api, [handler](Call& call, const std::string& request) -> Ref<App::Net::AckBase> {
        Asker& asker = [&]() -> Asker& {
            if constexpr (std::same_as<Asker, Call>)
                return call;
            else
                return call.SignedIn();
        }();
        const auto req = Make<typename Operation::Req>();
        Json::DecodeInto(request, *req);

        if constexpr (requires { typename Operation::Ack; }) {
            const auto ack = Make<AckOf<Operation>>();
            handler(asker, *req, *ack);
            return ack;
        } else {
            auto ack = Make<App::Net::AckBase>();
            handler(asker, *req, ack);
            return ack;
        }
    });
}

}  // namespace Handlers
}  // namespace Practice
