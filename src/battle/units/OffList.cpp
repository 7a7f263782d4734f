/*
 * Steps routines on one persistent node of their own and ties each to the life of its subject.
 * WhileAlive() wraps the routine, steps it once a frame and stops it when it is over or the
 * subject is gone.
 */
#include "battle/units/OffList.h"

#include "engine/base/Service.h"
#include "engine/scene/Node.h"

namespace App::Unit {
namespace {

struct Runner {
    Component& Host() {
        if (!host) {
            const Ref<Node> node = Node::Create("UnitRoutines");
            node->persistent = true;
            host = node->Add<Component>();
        }
        return *host;
    }

    Ref<Component> host;
};

// The Ref holds the subject for this step only. Kept across the wait in WhileAlive(), it would
// itself keep the subject alive.
bool StepOnce(const Lease<Object>& subject, const Routine& routine) {
    const Ref<Object> alive = subject;
    return alive && routine.Step();
}

Routine WhileAlive(Lease<Object> subject, Routine routine) {
    while (StepOnce(subject, routine)) co_await Wait::Frame();
    routine.Stop();
}

}  // namespace

Routine RunOffList(Lease<Object> subject, Routine routine) {
    Service<Runner>().Host().Start(WhileAlive(std::move(subject), routine));
    return routine;
}

}  // namespace App::Unit
