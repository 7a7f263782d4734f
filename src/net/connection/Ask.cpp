/*
 * Sends a request through ApiTrans and sorts its answer into taken, refused or unknown. Send()
 * picks the way out (batched, covered or plain) and wraps the caller's functions in one handler,
 * which first releases the gate and the busy sign. An answer that could not be taken, or an
 * expired request that may not get lost, reports the client as out of step with the server.
 * AskRaw() runs on the same path but gives its caller every result in one function.
 */
#include "net/connection/Ask.h"

#include "core/links/Panels.h"
#include "core/links/Player.h"
#include "engine/base/Log.h"
#include "net/connection/ApiTrans.h"
#include "net/connection/ServerNotices.h"

namespace App::Net {
namespace {

constexpr auto BUSY_SIGN = Enum::UI_PANEL::SMALL_CONNECTING_PANEL;

}  // namespace

void ShowRefusal(const std::string& result) {
    if (result != Result::WAITING) ServerNotices::Inst().Refused(result);
}

void TakeBack(const std::string& result) {
    // For an expired request Send() has called OutOfStep() already, unless the request may get
    // lost.
    if (result != Result::EXPIRED) ServerNotices::Inst().OutOfStep();
}

bool Asking::Send(Ref<ReqBase> request, std::function<void(const std::string&)> take, OnRefused refused,
                  const AskOptions& options) {
    // A closed gate sends nothing and calls neither function; false is the only sign of it.
    if (options.gate && !options.gate->IsOpen()) return false;
    const std::shared_ptr<bool> busy = options.gate ? options.gate->busy : nullptr;
    if (busy) *busy = true;

    const std::string api = request->api;
    const bool hadPlayer = Core::Player::Inst().IsLoaded();
    const auto onAnswer = [=, mayGetLost = options.mayGetLost, takesRefusals = options.takesRefusals,
                           sign = options.busySign](const std::string& result, const std::string& reply, const auto&) {
        // Comes before the early returns below, so whatever the answer, the gate does not stay
        // busy.
        if (busy) *busy = false;
        if (sign) Core::Panels::Inst().End(BUSY_SIGN);
        // The line was lost for good since then. The account that comes next has whatever this has brought.
        if (hadPlayer && !Core::Player::Inst().IsLoaded()) return;
        const bool answered = result == Result::SUCCESS || (takesRefusals && !reply.empty());
        if (!answered) Log::Warning(api + ": " + result);
        if (answered && Guard(api, [&] { take(reply); })) return;

        // The reload is on its way before anybody hears, and tells the player by itself.
        const bool isUnknown = !mayGetLost && (answered || result == Result::EXPIRED);
        if (isUnknown) Guard(api, [] { ServerNotices::Inst().OutOfStep(); });
        Guard(api, [&] {
            if (refused)
                refused(answered ? Result::UNREADABLE : result);
            else if (!isUnknown)
                ShowRefusal(answered ? Result::UNREADABLE : result);
        });
    };

    // Shown before sending, because PushSync() may refuse within the call and the handler would
    // then end a sign not yet up.
    if (options.busySign) Guard(api, [] { Core::Panels::Inst().Show(BUSY_SIGN); });
    ApiTrans& line = ApiTrans::Inst();
    if (options.batched)
        line.AddWaitQueue(std::move(request), onAnswer);
    else if (options.covered)
        line.PushSync(std::move(request), onAnswer);
    else
        line.Push(std::move(request), onAnswer);
    return true;
}

bool AskRaw(Ref<ReqBase> request, OnNetRecv answered, AskOptions options) {
    options.takesRefusals = true;
    // Should answered throw on a reply, Send() calls it once more through the refusal, with
    // UNREADABLE and no reply.
    const auto take = [=](const std::string& reply) {
        answered(NJson::Decode<AckBase>(reply)->result, reply, request);
    };
    return Asking::Send(
        request, take, [=](const std::string& result) { answered(result, {}, request); }, options);
}

}  // namespace App::Net
