#include "net/connection/Ask.h"

#include "net/connection/ApiTrans.h"
#include "net/connection/ServerNotices.h"

namespace App::Net {
namespace {

void Refuse(const std::string& result, const OnRefused& refused) {
    if (refused) return refused(result);
    if (result != Result::WAITING) ServerNotices::Inst().Refused(result);
}

}  // namespace

bool Asking::Send(Ref<ReqBase> request, std::function<void(const std::string&)> take, OnRefused refused,
                  const AskOptions& options) {
    if (options.gate && !options.gate->IsOpen()) return false;
    const std::shared_ptr<bool> busy = options.gate ? options.gate->busy : nullptr;
    if (busy) *busy = true;

    const std::string api = request->api;
    const auto onAnswer = [=, reads = options.reads](const std::string& result, const std::string& reply, const auto&) {
        if (busy) *busy = false;
        const bool granted = result == Result::SUCCESS;
        const bool done = Guard(api, [&] { granted ? take(reply) : Refuse(result, refused); });
        if (!reads && (result == Result::EXPIRED || (granted && !done))) ServerNotices::Inst().ReloadWanted();
    };

    ApiTrans& line = ApiTrans::Inst();
    if (options.batched)
        line.AddWaitQueue(std::move(request), onAnswer);
    else if (options.covered)
        line.PushSync(std::move(request), onAnswer);
    else
        line.Push(std::move(request), onAnswer);
    return true;
}

}  // namespace App::Net
