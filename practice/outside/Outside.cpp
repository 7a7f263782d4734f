#include "practice/outside/Outside.h"

#include <random>

#include "engine/base/Log.h"
#include "engine/base/Time.h"
#include "engine/scene/Loop.h"
#include "engine/system/DiskFiles.h"
#include "practice/Server.h"
#include "practice/account/Sales.h"
#include "practice/outside/Dialog.h"
#include "practice/outside/StandIns.h"

namespace Practice {
namespace {

constexpr char FILE_NAME[] = "outside.json";
constexpr size_t CALLS_KEPT = 2000;
constexpr double SECONDS_OF_A_NOTICE = 5;
constexpr double SECONDS_TO_TELL_AGAIN = 1;

// A player with a new folder is somebody else to a server that several play on, whatever the seed is.
int64_t NewPlayerId() {
    constexpr int64_t FIRST = 20'000'000'002, LAST = 99'999'999'999;
    std::random_device device;
    return std::uniform_int_distribution(FIRST, LAST)(device);
}

}  // namespace

Outside::Outside(const std::string& path) {
    if (path.empty()) return;
    folder = std::make_shared<DiskFiles>(path);
    if (const auto text = folder->Read(folder->PathOf(FILE_NAME))) {
        written = *text;
        Guard("Outside", [&] { Json::DecodeInto(*text, saved); });
    } else {
        saved.player.playerId = NewPlayerId();
    }
}

Outside::~Outside() = default;

void Outside::Save() {
    std::string text = Json::Encode(saved);
    if (!folder || text == written) return;
    folder->Write(folder->PathOf(FILE_NAME), text);
    written = std::move(text);
}

void Outside::Attach(Server* gameServer) {
    server = gameServer;
    // Nobody could be called while the game was closed; who has come by now needs no call.
    std::erase_if(saved.notices, [](const Saved::Notice& notice) { return notice.due <= Time::DeviceNow(); });
    due.clear();
    engaged.Clear();
    covers = 0;
    inFront = true;
    UsePublisher(*this);
    UseSecondStore(*this);
    UseAdNetwork(*this);
    UseGameServices(*this);
    Loop::At(Loop::Phase::INPUT).Add(&subscriber, [this] { Step(); });
    Loop::FocusChanged().Add(&subscriber, [this](bool gained) { inFront = gained; });
}

void Outside::Plan(const std::string& topic, const std::string& outcome, int times) {
    plans[topic].push_back({Topic::Named(topic).OutcomeNamed(outcome), times});
}

std::optional<Outcome> Outside::TakePlanned(const std::string& topic) {
    std::deque<Planned>& planned = plans[topic];
    if (planned.empty()) return std::nullopt;
    const Outcome outcome = planned.front().outcome;
    if (planned.front().times != ALWAYS && --planned.front().times <= 0) planned.pop_front();
    return outcome;
}

void Outside::Engage(const std::string& type, const std::string& state, const vrel::JSONObject& param) {
    engaged(
        vrel::JSONObject::Object({{"engagementEventType", type}, {"engagementEventState", state}, {"param", param}}));
}

void Outside::Note(const std::string& topic, vrel::JSONObject arguments) {
    if (calls.size() == CALLS_KEPT) calls.pop_front();
    calls.emplace_back(topic, std::move(arguments));
}

std::vector<vrel::JSONObject> Outside::CallsOf(const std::string& topic) const {
    std::vector<vrel::JSONObject> found;
    for (const auto& [name, arguments] : calls)
        if (name == topic) found.push_back(arguments);
    return found;
}

void Outside::Decide(const std::string& name, const std::string& text, std::function<void(const Outcome&)> then) {
    const Topic topic = Topic::Named(name);
    const std::optional<Outcome> planned = TakePlanned(name);
    const bool isScreen = topic.kind == Topic::SCREEN;
    const bool ask = !planned && (asks == Asks::ALWAYS || (asks == Asks::SCREENS && isScreen));
    const Outcome outcome = planned.value_or(topic.outcomes.front());
    if (!ask && !isScreen) return Later(0, [=] { then(outcome); });

    const auto choose = [this, then](const Outcome& chosen) {
        Later(0, [=, this] {
            Uncover();
            then(chosen);
        });
    };
    Later(0, [=, this] {
        Cover();
        if (!ask) return choose(outcome);
        std::vector<Dialog::Choice> choices;
        for (const Outcome& each : topic.outcomes) choices.push_back({each.name, each.label, [=] { choose(each); }});
        Dialog::Ask(topic.title, text, choices);
    });
}

void Outside::Later(double seconds, std::function<void()> work) {
    due.push_back({Time::Real() + seconds, Time::FrameCount(), std::move(work)});
}

void Outside::Cover() {
    if (covers++ == 0) Loop::SetFocus(false);
}

void Outside::Uncover() {
    if (--covers == 0) Loop::SetFocus(true);
}

void Outside::Step() {
    // The window may have come to the front again, but the game is still behind the dialog.
    if (covers > 0 && inFront) Loop::SetFocus(false);

    for (Due& each : std::exchange(due, {})) {
        if (each.time <= Time::Real() && each.frame < Time::FrameCount())
            Guard("Outside", each.work);
        else
            due.push_back(std::move(each));
    }
    ShowDueNotices();
    TellServerOfPayments();
}

void Outside::ShowDueNotices() {
    const auto isDue = [](const Saved::Notice& notice) { return notice.due <= Time::DeviceNow(); };
    const auto found = std::ranges::find_if(saved.notices, isDue);
    if (found == saved.notices.end()) return;

    const Saved::Notice notice = *found;
    saved.notices.erase(found);
    Save();
    shownNotices.push_back(notice.title);
    Log::Info("Notice: " + notice.title + ": " + notice.msg);
    if (asks == Asks::NEVER) return;
    Later(SECONDS_OF_A_NOTICE, [slip = Lease<Node>(Dialog::Notify(notice.title, notice.msg))] { Dialog::Close(slip); });
}

// Before anybody plays, the server only keeps it in mind, so it is told again until it has been done. The next game may
// tell it once more, which changes nothing.
void Outside::TellServerOfPayments() {
    if (!server || server->State() != Server::Presence::RUNNING) return;
    for (Saved::Payment& payment : saved.secondLedger) {
        if (payment.finished || payment.tellAt > Time::DeviceNow()) continue;
        payment.tellAt = Time::DeviceNow() + SECONDS_TO_TELL_AGAIN;
        server->Edit([this, id = payment.id](Player& player) {
            Sales::ConfirmPayment(player, id);
            std::ranges::find(saved.secondLedger, id, &Saved::Payment::id)->finished = true;
        });
    }
}

}  // namespace Practice
