#pragma once

#include <functional>
#include <string>
#include <vector>

namespace Practice {

// One way for the server to misbehave about one message.
struct Trick {
    enum Kind {
        NONE,
        IGNORE,  // the request is lost
        DROP,    // it is handled, and the reply is lost
        DELAY,   // the reply comes `seconds` later
        DOUBLE,  // the reply comes twice
        REFUSE,  // it is not handled, and the reply has `result`, which may be a critical one
        CLOSE,   // the connection closes right after the reply
        CUT,     // it is handled, and the connection closes in place of the reply
        NOTICE,  // REFUSE, then CLOSE
    };

    Kind kind = NONE;
    double seconds = 0;
    std::string result;

    static Trick Delay(double seconds) { return {DELAY, seconds}; }
    static Trick Refuse(std::string result) { return {REFUSE, 0, std::move(result)}; }
    bool Refuses() const { return kind == REFUSE || kind == NOTICE; }
};

// The tricks that the server was told to play.
class Mischief {
public:
    static constexpr int ALWAYS = -1;

    // For the next messages of that operation, resends included. "*" is any request but login and heartbeat.
    void Plan(std::string api, Trick trick, int times = 1) {
        plans.push_back({std::move(api), std::move(trick), times});
    }
    void Plan(std::string api, Trick::Kind kind, int times = 1) { Plan(std::move(api), Trick{kind}, times); }
    void Clear() { *this = {}; }

    // The first plan that fits, else what `chooser` says. A plan for a request inside a batch hits the whole batch,
    // unless it is a refusal.
    Trick Draw(const std::string& api, bool numbered, const std::vector<std::string>& batched);
    Trick DrawInsideBatch(const std::string& api);

    std::function<Trick(const std::string& api)> chooser;

private:
    struct Planned {
        std::string api;
        Trick trick;
        int times;
    };

    Trick Take(const std::function<bool(const Planned&)>& fits);

    std::vector<Planned> plans;
};

}  // namespace Practice
