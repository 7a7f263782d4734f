#pragma once

#include <string>
#include <vector>

#include "platform/bridge/ResultCodes.h"

namespace Practice {

// One way in which a call to an outside service can end.
struct Outcome {
    bool Is(std::string_view wanted) const { return name == wanted; }
    bool Failed() const { return static_cast<int>(errorCode) < 0; }

    std::string name;   // in scripts
    std::string label;  // on its button: a text key or a text
    vrel::ResultErrorCode errorCode{};
    vrel::ResultCode code{};
    std::string message = "SUCCESS";  // for the player: a text key or a text
};

// A call with its outcomes. The first is what happens when nobody chooses.
struct Topic {
    enum Kind {
        QUIET,  // the real service shows nothing
        SCREEN  // it covers and pauses the game
    };

    // Any other call of the publisher's services can succeed, lose the network or stay silent.
    static Topic Named(const std::string& name);
    // Each call of the publisher's services can also get lost: "silent" before it was done, "unheard" after that.
    // Throws for what it cannot do.
    Outcome OutcomeNamed(const std::string& wanted) const;
    static const std::vector<Topic>& All();

    std::string name;   // "IAPV4.purchase"
    std::string title;  // a text key or a text
    Kind kind;
    std::vector<Outcome> outcomes;
};

}  // namespace Practice
