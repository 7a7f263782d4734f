#pragma once

#include <functional>
#include <memory>
#include <string>

#include "core/json/NJson.h"
#include "net/protocol/OnNetRecv.h"
#include "net/protocol/Result.h"

namespace App::Net {

// Lets one request through at a time: a member of whatever has the button. It opens again with the answer, whichever
// that is, also when the screen was closed and opened meanwhile.
class Gate {
public:
    bool IsOpen() const { return !*busy; }

private:
    friend class Asking;
    std::shared_ptr<bool> busy = std::make_shared<bool>(false);
};

// Hears the result of a request that was not granted. It may be Result::EXPIRED: then nobody knows whether the server
// did it, and the account is loaded anew by itself.
using OnRefused = std::function<void(const std::string& result)>;

// For a request whose refusal the player need not hear of.
inline const OnRefused SILENTLY = [](const std::string&) {};

// Tells the player why, for a handler that has more to do. Nothing for a lost answer that leads to a reload.
void ShowRefusal(const std::string& result);

// For what the client has done already, without waiting for the answer: a refusal loads the account anew.
void TakeBack(const std::string& result);

struct AskOptions {
    bool covered = false;        // the connecting panel covers the screen until the answer
    bool busySign = false;       // covers it, too, but this request is never turned away
    bool batched = false;        // in no hurry: leaves with others within a second
    bool mayGetLost = false;     // a lost answer needs no reload: nobody misses it, or the client asks again
    bool takesRefusals = false;  // `take` gets the server's refusals too, as their replies tell something: ack.result
    const Gate* gate = nullptr;
};

// The part of Ask that does not depend on the operation.
class Asking {
public:
    // `take` gets the reply of a granted request. False when the gate is closed: then nothing is sent or called.
    static bool Send(Ref<ReqBase> request, std::function<void(const std::string& reply)> take, OnRefused refused,
                     const AskOptions& options);
};

// The one way to ask the server for something (docs/connection.md):
//
//     Ask<OpenBox>(Make<OpenBox::Req>(boxId, 1), [self = Lease(this)](const OpenBox::Ack& ack) {
//         User().TakeOpened(ack);          // the account first, whether or not the screen still lives
//         if (self) self->ShowOpened();
//     });
//
// `take` applies the granted reply; Ref(&ack) keeps it, and a reply that will be changed comes without the const.
// `refused` hears of anything else; without one the player sees why. Exactly one of them does its work, once: when
// `take` throws, the outcome is as unknown as without an answer, and `refused` hears Result::UNREADABLE.
template <class Operation>
bool Ask(Ref<typename Operation::Req> request, std::type_identity_t<std::function<void(typename Operation::Ack&)>> take,
         OnRefused refused = nullptr, const AskOptions& options = {}) {
    const auto decode = [take = std::move(take)](const std::string& reply) {
        const auto ack = NJson::Decode<typename Operation::Ack>(reply);
        if (!ack) throw GameError(Result::UNREADABLE);
        if (take) take(*ack);
    };
    return Asking::Send(std::move(request), decode, std::move(refused), options);
}

template <class Operation>
bool Ask(Ref<typename Operation::Req> request, std::type_identity_t<std::function<void(typename Operation::Ack&)>> take,
         const AskOptions& options) {
    return Ask<Operation>(std::move(request), std::move(take), nullptr, options);
}

// For a handler that wants the reply as it came. It hears of every end: of a refusal with its reply, of a lost answer
// without one.
bool AskRaw(Ref<ReqBase> request, OnNetRecv answered, AskOptions options = {});

}  // namespace App::Net

using App::Net::Ask;
