#pragma once

#include <string>

#include "engine/scene/Node.h"
#include "engine/scene/Routine.h"

namespace App::Game {
class GameMode;
}

namespace App::Unit {

// The box of guild candy on the field, which opens when a character walks up to it. It is no unit and gives nothing:
// the candy comes with the server's reply.
class Mimic : public Object {
public:
    static Mimic& Inst();
    Mimic();

    // `idx` is the candy's asset; an unknown one looks like the last.
    void Show(int idx, Lease<Game::GameMode> mode);
    // Hides it at once, or half a second later.
    void Close(bool instantly);

private:
    enum class State { NONE, WAITING, TAKEN };

    Routine GetNext();
    void Step();
    void Watch();
    void PutUp(Lease<Node>& box, std::string_view path);
    void Hide();

    State state = State::NONE;
    Lease<Game::GameMode> manager;
    bool bRun = false;
    bool bInstance = false;  // it was closed at once
    Lease<Node> idleObj, getObj;
    std::string curSkinName;
    Routine routine;
};

}  // namespace App::Unit
