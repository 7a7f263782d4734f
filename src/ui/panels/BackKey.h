#pragma once

namespace App::UI {

// Hands the back key to the panel manager; while the key is held, again every 0.3 s. A scene's host steps it each
// frame.
class BackKey {
public:
    void Step();
    // Somebody else has taken the stroke.
    void Rest() { delayTime = 0; }

private:
    float delayTime = 0;  // since it last acted
};

}  // namespace App::UI
