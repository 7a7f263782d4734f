#pragma once

#include <string>
#include <vector>

#include "engine/base/Log.h"
#include "engine/scene/Node.h"
#include "engine/widgets/Input.h"

// The developer's console on the game manager's node: it collects the log and shows it in a window. C empties it, the
// back key closes it.
class VornConsole : public Component {
    COMPONENT(VornConsole, Component)

    struct Log {
        std::string message, stackTrace;
        LogType type;
    };

    void SetButton() { show = !show; }
    // Open, or closed by that key in this frame.
    bool TakesBackKey() const { return show || isClosing; }

    void OnEnable() override;
    void OnDisable() override;
    void OnFrame() override;

    Key toggleKey = Key::TAB;

private:
    void HandleLog(const std::string& message, const std::string& stackTrace, LogType type);
    void Clear();
    void ToggleCollapse();
    void MakeWindow();
    void Redraw();

    std::vector<Log> logs;
    bool show = false;
    bool isClosing = false;
    bool collapse = false;  // a line that repeats the one before it is left out
    bool stale = true;      // the window does not show `logs`
    Ref<Node> window;
};
