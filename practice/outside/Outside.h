#pragma once

#include <deque>
#include <functional>
#include <map>
#include <memory>

#include "engine/base/Event.h"
#include "platform/bridge/JSONObject.h"
#include "practice/outside/Outcomes.h"
#include "practice/outside/Saved.h"

class Files;

namespace Practice {

class Server;

// The stand-ins for the publisher's services, both stores, the advertisement network, the game services and the
// device's notices (docs/platform.md), and what they share. It outlives restarts of the engine.
class Outside {
public:
    // For which calls a dialog lets the player choose the outcome.
    enum class Asks { NEVER, SCREENS, ALWAYS };
    static constexpr int ALWAYS = -1;

    // Without a folder it remembers in memory only.
    explicit Outside(const std::string& folder = {});
    ~Outside();

    // Puts the stand-ins in place in the running engine; what was on its way in an earlier one is lost. The second
    // store tells that server of its payments.
    void Attach(Server* server);

    // The next calls of that topic end so, after those planned before. Throws when it has no such outcome.
    void Plan(const std::string& topic, const std::string& outcome, int times = 1);
    void ClearPlans() { plans.clear(); }
    // An event of the publisher's own, for the engagement listener.
    void Engage(const std::string& type, const std::string& state, const vrel::JSONObject& param = {});

    // The arguments of all calls of a topic since the start, and how often the player was charged.
    std::vector<vrel::JSONObject> CallsOf(const std::string& topic) const;
    int Charges() const { return static_cast<int>(saved.ledger.size() + saved.secondLedger.size()); }

    Asks asks = Asks::NEVER;
    double delay = 0.05;  // seconds until an answer
    std::string zone = "SANDBOX";
    Saved saved;
    std::vector<std::string> shownNotices;  // their titles

    // For the stand-ins.
    void Note(const std::string& topic, vrel::JSONObject arguments);
    // `then` gets the planned, the chosen or the usual outcome, in a later frame.
    void Decide(const std::string& topic, const std::string& text, std::function<void(const Outcome&)> then);
    // In the next frame at the earliest.
    void Later(double seconds, std::function<void()> work);
    // The game is paused while anything covers it.
    void Cover();
    void Uncover();
    void Save();

    Event<const vrel::JSONObject&> engaged;
    Server* server = nullptr;

private:
    struct Planned {
        Outcome outcome;
        int times;
    };
    struct Due {
        double time;
        int64_t frame;
        std::function<void()> work;
    };

    std::optional<Outcome> TakePlanned(const std::string& topic);
    void Step();
    void ShowDueNotices();
    void TellServerOfPayments();

    std::shared_ptr<Files> folder;
    std::string written;  // to its file
    std::map<std::string, std::deque<Planned>> plans;
    std::deque<std::pair<std::string, vrel::JSONObject>> calls;
    std::vector<Due> due;
    int covers = 0;
    bool inFront = true;
    Object subscriber;
};

}  // namespace Practice
