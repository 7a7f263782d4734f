/*
 * Plays a second client without a screen. Requests are numbered, encoded and handed to the server
 * directly; the line's Ear decodes and keeps what comes back, and Answer finds the reply among it
 * by its number.
 */
#include "practice/lines/Fellow.h"

#include <boost/json/parse.hpp>
#include <boost/json/serialize.hpp>

#include "net/operations/Session.h"
#include "net/operations/SignIn.h"
#include "net/protocol/Frame.h"
#include "practice/Server.h"
#include "practice/account/Player.h"

namespace Practice {

struct Fellow::Ear : Line {
    void Send(std::string bytes) override { heard.push_back(frame.Decode(bytes)); }
    void Close() override {}

    App::Net::Frame frame;
    std::vector<std::string> heard;
};

Fellow::Fellow(Server& server, const std::string& nick) : server(server), line(std::make_shared<Ear>()) {
    server.Opened(line);
    server.Received(*line, line->frame.Encode(Json::Encode(App::Net::ClientLogin::Req())));
    uid = Ask<App::Net::DeviceLogin>()->uid;
    // Edit works on the account that asked last, so it has to follow the sign-in directly.
    server.Edit([&](Player& player) {
        player.account->nick = nick;
        player.account->partyLv = 9;
    });
}

Fellow::~Fellow() {
    server.Closed(*line);
}

std::string Fellow::Ask(const std::string& api, std::string_view members) {
    // Replies are held back until the server has saved, so it is advanced until that is done.
    Send(api, members);
    while (server.IsSaving()) server.Advance(0);
    return Answer().value_or("{}");
}

void Fellow::Send(const std::string& api, std::string_view members) {
    boost::json::object request = boost::json::parse(members).as_object();
    request["api"] = api;
    request["tid"] = ++lastTid;
    server.Received(*line, line->frame.Encode(boost::json::serialize(request)));
}

// The reply stays in the list, but TakeHeard empties it: whoever calls Heard first loses the
// answer.
std::optional<std::string> Fellow::Answer() const {
    for (const std::string& text : line->heard) {
        App::Net::AckBase envelope;
        Json::DecodeInto(text, envelope);
        if (envelope.tid == lastTid) return text;
    }
    return std::nullopt;
}

std::vector<std::string> Fellow::TakeHeard() {
    return std::exchange(line->heard, {});
}

}  // namespace Practice
