#pragma once

#include "engine/scene/Loop.h"
#include "net/operations/AccountState.h"
#include "net/operations/Session.h"
#include "net/operations/SignIn.h"
#include "net/protocol/Frame.h"
#include "practice/Server.h"
#include "practice/account/Player.h"

// Somebody else on the test's server, on a line of their own: they have no screen, ask what the test wants, and note
// what is pushed to them.
class SecondPlayer {
public:
    SecondPlayer(Practice::Server& server, const std::string& nick) : server(server) {
        server.Opened(line);
        EXPECT_EQ(Ask<App::Net::ClientLogin>()->result, App::Net::Result::SUCCESS);
        EXPECT_EQ(Ask<App::Net::DeviceLogin>()->result, App::Net::Result::SUCCESS);
        server.Edit([&](Practice::Player& player) {
            player.account->nick = nick;
            player.account->partyLv = 4;
        });
        Ask<App::Net::AccountGet>();
    }

    template <class Operation>
    Ref<typename Operation::Ack> Ask(const Ref<typename Operation::Req>& req = Make<typename Operation::Req>()) {
        req->tid = req->IgnoreQueue() ? 0 : ++lastTid;
        line->asked = req->api;
        line->replies.clear();
        server.Received(*line, Json::Encode(*req));
        for (int frame = 0; line->replies.empty() && frame < 1000; ++frame) Loop::Step();
        const auto ack = Make<typename Operation::Ack>();
        if (!line->replies.empty()) Json::DecodeInto(line->replies[0], *ack);
        return ack;
    }

    // How often the server has told of something by itself since the last question about it.
    int Heard(const std::string& api) { return std::exchange(line->pushes[api], 0); }

private:
    struct OwnLine : Practice::Line {
        void Send(std::string bytes) override {
            const std::string json = frame.Decode(bytes);
            App::Net::AckBase envelope;
            Json::DecodeInto(json, envelope);
            if (envelope.api == asked)
                replies.push_back(json);
            else
                ++pushes[envelope.api];
        }
        void Close() override {}

        App::Net::Frame frame;
        std::string asked;
        std::vector<std::string> replies;
        std::map<std::string, int> pushes;
    };

    Practice::Server& server;
    std::shared_ptr<OwnLine> line = std::make_shared<OwnLine>();
    int64_t lastTid = 0;
};
