/*
 * Keeps a stack of end functions and runs it newest first, so a service ends before those its
 * constructor used.
 */
#include "engine/base/Service.h"

#include "engine/base/Error.h"

namespace {
std::vector<void (*)()>& Ends() {
    static auto* ends = new std::vector<void (*)()>;  // outlives the destructors of statics
    return *ends;
}
}  // namespace

void Services::Register(void (*end)()) {
    Ends().push_back(end);
}

void Services::EndAll() {
    while (!Ends().empty()) {
        // Popped before the call, so an end function that registers or ends services finds the
        // stack in order.
        const auto end = Ends().back();
        Ends().pop_back();
        end();
    }
}

void Services::ThrowReentered(const char* function) {
    throw GameError(std::string("a service is used by its own constructor: ") + function);
}
