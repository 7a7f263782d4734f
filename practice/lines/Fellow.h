#pragma once

#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "core/json/Json.h"
#include "engine/base/Ref.h"
#include "net/protocol/AckBase.h"

namespace Practice {

class Server;

// Somebody else who plays on the same server: they have a line and a new account of their own, whose party is far
// enough for all that players share, but no screen. From each of their requests on, server.Edit works on that account,
// until another client asks for something.
class Fellow {
public:
    explicit Fellow(Server& server, const std::string& nick = "Juniper");
    ~Fellow();

    // The members as a JSON object; so is the reply, without any "{}".
    std::string Ask(const std::string& api, std::string_view members = "{}");
    // The same in two steps, for several who ask at once. There is no answer until the server has stored everything.
    void Send(const std::string& api, std::string_view members = "{}");
    std::optional<std::string> Answer() const;
    template <class Operation>
    Ref<typename Operation::Ack> Ask(std::string_view members = "{}") {
        const auto ack = Make<typename Operation::Ack>();
        Json::DecodeInto(Ask(Operation::Req::Api, members), *ack);
        return ack;
    }
    template <class Operation>
    Ref<typename Operation::Ack> Ask(const Ref<typename Operation::Req>& request) {
        return Ask<Operation>(Json::Encode(*request));
    }

    // The last push of that name; none when there was none since the last call.
    template <class Ack = App::Net::AckBase>
    Ref<Ack> Heard(std::string_view api) {
        Ref<Ack> last;
        for (const std::string& text : TakeHeard()) {
            const auto notice = Make<Ack>();
            Json::DecodeInto(text, *notice);
            if (notice->api == api) last = notice;
        }
        return last;
    }

    int64_t uid = 0;

private:
    struct Ear;

    std::vector<std::string> TakeHeard();

    Server& server;
    const std::shared_ptr<Ear> line;
    int64_t lastTid = 0;
};

}  // namespace Practice
