#pragma once

#include "engine/base/Event.h"

namespace App::UI {

// A mode that reports its stage to the server before a return: the story and the planets.
class StageReporter {
public:
    virtual ~StageReporter() = default;
    // Sends the prepared begin report, and tells whether the server took it.
    virtual void SendBeginReport(Handler<bool> done) = 0;
};

}  // namespace App::UI
