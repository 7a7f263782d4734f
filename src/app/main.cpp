#include <iostream>

#include "app/AccountCheck.h"
#include "app/Client.h"
#include "app/JourneyWords.h"
#include "app/Monkey.h"
#include "app/Unwatched.h"
#include "core/settings/Settings.h"
#include "engine/base/Time.h"
#include "engine/scene/Loop.h"
#include "model/user/User.h"
#include "net/protocol/Result.h"
#include "practice/Host.h"
#include "practice/JourneyLines.h"
#include "practice/account/Player.h"
#include "practice/outside/Outside.h"
#include "practice/outside/OutsideLines.h"
#include "practice/server/ReportedGold.h"
#include "ui/panels/PanelLines.h"

namespace {
// Friday, 1 January 2027, noon in the server's zone: no journey meets a midnight by chance.
constexpr double DATE_OF_JOURNEYS = 1'798'772'400;

// The client with the practice server beside it, unless the settings name a server.
class PracticeClient : public Client {
public:
    using Client::Client;
    // The members of this class are destroyed before the base class, so stopping only in the base
    // would come too late for host and outside.
    ~PracticeClient() override { Stop(); }  // the game still calls the stand-ins while it ends

    // Attaches host and outside on each call but makes them only when they are not there yet, so a
    // client that starts again meets the same server with the state it had.
    void Start() override {
        Client::Start();
        keepsRealPace = NamesServer();
        if (!keepsRealPace && !host) StartServer();
        if (host) host->Attach();
        if (!outside) StartOutside();
        outside->Attach(host ? &host->server : nullptr);
    }

    Practice::Outside& Outside() { return outside.value(); }

    Practice::Server& Server() {
        if (!host) throw JourneyFailure("the settings name a real server");
        return host->server;
    }

private:
    // A url in the settings file of the options counts as naming a server, even if it leads to
    // this machine. Without one, the url in force counts unless it is a plain web socket on the
    // loopback address.
    bool NamesServer() const {
        struct {
            std::optional<std::string> url;
            FIELDS(url);
        } named;
        if (!options.settings.empty()) Json::DecodeInto(ReadWholeFile(options.settings), named);
        return named.url || !Global::Settings().url.starts_with("ws://127.0.0.1:");
    }

    // Where the practice server keeps its files. Empty: in memory, since each run is to begin alike.
    std::string PracticeFolder() {
        // So only a run against the practice server, with a clock of its own and no data folder
        // given, leaves nothing on disk.
        return keepsRealPace || Time::FollowsDevice() || !options.data.empty() ? DataFolder() + "/practice" : "";
    }

    void StartOutside() {
        // PracticeFolder depends on keepsRealPace, which Start has set before it calls this.
        outside.emplace(PracticeFolder().empty() ? "" : PracticeFolder() + "/outside");
        if (Time::FollowsDevice()) {
            outside->asks = Practice::Outside::Asks::SCREENS;
            outside->delay = 0.01;  // the start asks six of them one after another
            // With no server named, host is empty here only because StartServer found the folder
            // in use. The maintenance check is then planned to say so.
            if (!keepsRealPace && !host) outside->Plan("AuthV4.checkMaintenance", "in-use", Practice::Outside::ALWAYS);
        }
        for (const std::string& line : options.outside) Practice::TellOutside(*outside, JourneyLine(line));
    }

    void StartServer() {
        const bool live = Time::FollowsDevice();
        // Without a seed in the options a live run takes one from the device's clock, and any
        // other run takes 1, so that it can be repeated. DATE_OF_JOURNEYS is used only for a
        // script without a data folder; otherwise the start time is 0.
        const Practice::Server::Options server{
            .folder = PracticeFolder(),
            .seed = options.seed.value_or(live ? static_cast<uint64_t>(Time::DeviceNow()) : 1),
            .startTime = options.script.empty() || !options.data.empty() ? 0 : DATE_OF_JOURNEYS,
            .hasSeasons = live};
        try {
            host.emplace(server, live ? Practice::Host::Way::SOCKETS : Practice::Host::Way::DIRECT);
        } catch (const FolderInUse& error) {
            // A live client goes on with an empty host and tells the player; for other runs there
            // is no point in continuing without a server.
            if (!live) throw;
            std::cerr << error.what() << std::endl;  // the title says it, too
        }
    }

    // Declared before outside and therefore destroyed after it: outside has been given a pointer
    // to the server in here.
    std::optional<Practice::Host> host;
    std::optional<Practice::Outside> outside;
};

// Of both kinds of diamonds the client shows the sum.
bool IsCountedByClient(App::Enum::ASSET asset) {
    using enum App::Enum::ASSET;
    // The client's amount of these may differ from the server's for a while, as gold does until it
    // is reported, so a comparison would prove nothing.
    return asset == GOLD || asset == FREE_DIAMOND || asset == GUILD_CANDY1 || asset == GUILD_CANDY2 ||
           asset == GUILD_CANDY3;
}

// The player sees as many currencies and boxes as the server has, but for what the client counts.
Finding HoldsWhatServerSays(Practice::Server& server) {
    Finding finding{true, "both have the same"};
    server.Edit([&](Practice::Player& player) {
        for (const auto& [asset, held] : Global::Data::User().Assets()) {
            if (IsCountedByClient(asset) || held->Value() == player.Balance(asset)) continue;
            // The loops go on after a difference, and a later one replaces this, so the finding
            // names the last that was met.
            finding = {false, Text::Format("{0} is {1}, and at the server {2}", asset, held->Value().ToNet(),
                                           player.Balance(asset).ToNet())};
        }
        const App::Net::BoxMap &shown = Global::Data::User().BoxInven(), &stored = player.account->boxInven;
        // Both sides are walked because a box may be known to one alone: an id that only the
        // server holds turns up in the second pass.
        for (const App::Net::BoxMap* side : {&shown, &stored})
            for (const auto& [id, count] : *side)
                if (shown.GetOr(id) != stored.GetOr(id))
                    finding = {false, Text::Format("there are {0} boxes {1}, and at the server {2}", shown.GetOr(id),
                                                   id, stored.GetOr(id))};
    });
    return finding;
}

// An answer that is sent again, and a refused request, bring no diamonds.
Finding PaysOnlyOnce(const Practice::Journal& journal) {
    std::optional<BigInteger> before;
    for (const Practice::Journal::Entry& request : journal.entries) {
        if (!request.diamonds) continue;
        // Compares with the last request that has a count of diamonds. From 100 to 120 is fine
        // with SUCCESS, and 120 becomes the new measure; the same step with any other result fails
        // the check.
        if (before && *request.diamonds > *before && request.result != App::Net::Result::SUCCESS)
            return {false, Text::Format("{0} brought {1} diamonds, though it was answered with \"{2}\"", request.api,
                                        (*request.diamonds - *before).ToNet(), request.result)};
        before = request.diamonds;
    }
    return {true, "all were earned"};
}

// The player sees all that the server has of the account, and nothing came from nowhere.
Finding HoldsAccount(Practice::Server& server) {
    // The account is turned into text inside Edit, where the player is at hand, and compared
    // afterwards. The journal is looked at only if the screen agrees, so a wrong display is
    // reported first.
    std::string stored;
    server.Edit([&](Practice::Player& player) { stored = Json::Encode(player.account); });
    const Finding shown = ShowsAccount(stored);
    return shown.holds ? PaysOnlyOnce(server.journal) : shown;
}

int PlayJourney(PracticeClient& client, const Options& options) {
    Journey journey(client, options.shots);
    App::UI::TeachPanelLines(journey);
    // Handed over as a function because the client has not been started yet: there is no host at
    // this point, and Server() would throw. The same holds for Outside() below.
    Practice::TeachServerLines(journey, [&]() -> Practice::Server& { return client.Server(); });
    Practice::TeachOutsideLines(journey, [&]() -> Practice::Outside& { return client.Outside(); });
    TeachGameWords(journey, client);
    TeachMonkey(journey);
    journey.AddCheck("wallet", [&](const JourneyLine&) { return HoldsWhatServerSays(client.Server()); });
    journey.AddCheck("account", [&](const JourneyLine&) { return HoldsAccount(client.Server()); });
    // What the wallet holds beyond the gold that the journal shows as reported: 500 in the wallet
    // and 420 reported give 80.
    journey.AddValue("goldUnreported", [&] {
        const BigInteger wallet = Global::Data::User().Assets()[App::Enum::ASSET::GOLD]->Value();
        return (wallet - Practice::ReportedGold(client.Server().journal)).ToDouble();
    });
    const std::string failure = journey.Play(ReadWholeFile(options.script), options.script);
    if (failure.empty())
        std::cout << options.script << ": every line held\n";
    else
        std::cerr << failure << "\nThe screen at that moment: " << options.shots << "/failure.png\n";
    return failure.empty() ? 0 : 1;
}

int Run(const Options& options) {
    PracticeClient client(options);
    if (!options.script.empty()) return PlayJourney(client, options);

    client.Start();
    // Only the second way calls Begin and steps the client here; PlayUnwatched gets the started
    // client and drives it. Both end in Close.
    if (client.IsHeadless()) {
        PlayUnwatched(client, options);
    } else {
        client.Begin();
        while (!Loop::IsQuitting()) client.Step();
    }
    client.Close();
    return 0;
}
}  // namespace

int main(int count, char** arguments) try {
    const Options options = Options::Parse({arguments + 1, arguments + count});
    if (!options.help) return Run(options);
    std::cout << Options::USAGE;
} catch (const std::exception& error) {
    std::cerr << error.what() << '\n';
    return 2;
}
