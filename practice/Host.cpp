/*
 * Runs a practice server inside the client's process and carries its traffic either directly or
 * over a local socket. The constructor sets up one of the two ways and gives the server its
 * address; Attach writes that address into the global settings and subscribes Step to the input
 * phase. From then on each frame moves the server's time forward and then delivers what is on its
 * way.
 */
#include "practice/Host.h"

#include "core/settings/CInfo.h"
#include "engine/base/Cost.h"
#include "engine/base/Time.h"
#include "engine/scene/Loop.h"
#include "practice/lines/DirectNetwork.h"
#include "practice/lines/Loopback.h"

namespace Practice {

namespace {

// Without sockets frames may pass faster than the disk works.
Server::Options WithPace(Server::Options options, Host::Way way) {
    // A pace that the caller has chosen stays as it is.
    if (!options.pace && way == Host::Way::DIRECT) options.pace = Archive::Pace::AT_ONCE;
    return options;
}

}  // namespace

Host::Host(const Server::Options& options, Way way) : server(WithPace(options, way)) {
    if (way == Way::DIRECT) {
        direct = std::make_shared<DirectNetwork>(server);
        server.address = std::string("http://") + DirectNetwork::AUTHORITY;
    } else {
        // Port 0 lets the system pick a free port, so the address can be written only once the
        // loopback exists.
        loopback = std::make_unique<Loopback>(server, 0);
        server.address = Text::Format("http://127.0.0.1:{0}", loopback->Port());
    }
}

// Defined here because the header merely declares Loopback, and a unique_ptr needs the complete
// type to delete it.
Host::~Host() = default;

std::string Host::SocketUrl() const {
    return Text::Replace(server.address, "http://", "ws://") + "/api-event-socket";
}

void Host::Attach() {
    Core::Settings& settings = Global::Settings();
    Global::Info().URL = settings.url = SocketUrl();
    settings.reviewUrl = SocketUrl() + "?review";
    Global::Info().S3 = settings.s3 = server.address;
    if (direct) Network::Use(direct);

    // Starting the count here keeps the time before the attaching out of the first step.
    lastTime = Time::Real();
    Loop::At(Loop::Phase::INPUT).Add(&subscriber, [this] { Step(); });
}

void Host::Step() {
    const Cost cost("server");
    const double now = Time::Real();
    server.Advance(now - std::exchange(lastTime, now));
    direct ? direct->Deliver() : loopback->Deliver();
}

}  // namespace Practice
