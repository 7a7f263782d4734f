#pragma once

#include <vector>

#include "net/protocol/AckBase.h"

namespace App::Net {

// A request and the id of one send of it: senders refill their requests and may queue the same object twice.
struct NumberedReq {
    Ref<ReqBase> req;
    int64_t tid = 0;

    // The request, showing this id.
    const Ref<ReqBase>& Stamped() const {
        req->tid = tid;
        return req;
    }
};

}  // namespace App::Net

template <>
struct Json::Form<App::Net::NumberedReq> {
    using Req = Ref<App::Net::ReqBase>;

    static void Write(Writer& writer, const App::Net::NumberedReq& item) { Form<Req>::Write(writer, item.Stamped()); }
    static void Read(Value json, App::Net::NumberedReq& item) {
        Form<Req>::Read(json, item.req);
        item.tid = item.req->tid;
    }
};

namespace App::Net {

// Several requests in one message.
struct QueueProcess {
    struct Req : ReqBase {
        static constexpr const char* Api = "_queue_process";
        Req() : ReqBase(Api) {}

        std::vector<NumberedReq> pList;
        HAS_FIELDS;
    };
    struct Ack : AckBase {
        StringMap<std::string> pAck;  // id of a request -> its reply as JSON text
        HAS_FIELDS;
    };
};

}  // namespace App::Net
