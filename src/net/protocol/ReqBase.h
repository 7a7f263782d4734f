#pragma once

#include <cstdint>
#include <string>

#include "core/json/Record.h"
#include "engine/base/Args.h"

namespace App::Net {

// The base of every request. An operation is a struct with a `Req` and an `Ack`; every Req can be made without
// arguments, so that a server can read it:
//
//     struct OpenBox {
//         struct Req : ReqBase {
//             static constexpr const char* Api = "_open_box";
//             Req() : ReqBase(Api) {}
//             int boxID = 0;
//             HAS_FIELDS;  // listed in the .cpp: FIELDS_OF(OpenBox::Req, boxID);
//         };
//         struct Ack : AckBase {};
//     };
class ReqBase : public Core::Record {
public:
    // A request that the server answers by name instead of by id, so that nothing waits for it.
    static constexpr bool IGNORE_QUEUE = true;

    ReqBase() = default;
    explicit ReqBase(std::string api, bool ignoreQueue = false) : api(std::move(api)), ignoreQueue(ignoreQueue) {}

    int64_t tid = 0;  // the id under which it was last queued, sent or answered
    std::string api;
    HAS_FIELDS;
    HAS_HEIRS(ReqBase);

    bool IgnoreQueue() const { return ignoreQueue; }

    // Whatever the sender wants to see again in its reply handler; it does not travel.
    const Arg& Tags() const { return tags; }
    void SetTags(Arg value) { tags = std::move(value); }

private:
    bool ignoreQueue = false;
    Arg tags;
};

}  // namespace App::Net
