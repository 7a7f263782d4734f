#pragma once

#include <string>
#include <vector>

#include "net/operations/Session.h"
#include "net/operations/SignIn.h"
#include "net/protocol/Frame.h"
#include "practice/Server.h"

// A second player on the same practice server, with a line and a new account of their own. From their first request on,
// server.Edit works on that account, until the client under test asks for something.
class OtherPlayer {
public:
    explicit OtherPlayer(Practice::Server& server) : server(server) {
        server.Opened(line);
        Send(*Make<App::Net::ClientLogin::Req>());
        uid = Ask<App::Net::DeviceLogin>()->uid;
    }

    template <class Operation>
    Ref<typename Operation::Ack> Ask(std::string_view members = "{}") {
        const auto request = Make<typename Operation::Req>();
        Json::DecodeInto(members, *request);
        request->tid = ++lastTid;
        Send(*request);
        const auto ack = Make<typename Operation::Ack>();
        for (const std::string& text : line->heard) {
            App::Net::AckBase envelope;
            Json::DecodeInto(text, envelope);
            if (envelope.tid == lastTid) Json::DecodeInto(text, *ack);
        }
        return ack;
    }

    // The last push of that name; none when there was none since the last call.
    template <class Ack>
    Ref<Ack> Heard(std::string_view api) {
        Ref<Ack> last;
        for (const std::string& text : std::exchange(line->heard, {})) {
            const auto notice = Make<Ack>();
            Json::DecodeInto(text, *notice);
            if (notice->api == api) last = notice;
        }
        return last;
    }

    int64_t uid = 0;

private:
    struct Ear : Practice::Line {
        void Send(std::string bytes) override { heard.push_back(frame.Decode(bytes)); }
        void Close() override {}

        App::Net::Frame frame;
        std::vector<std::string> heard;
    };

    template <class Request>
    void Send(const Request& request) {
        server.Received(*line, line->frame.Encode(Json::Encode(request)));
    }

    Practice::Server& server;
    const std::shared_ptr<Ear> line = std::make_shared<Ear>();
    int64_t lastTid = 0;
};
