#pragma once

#include <functional>
#include <string>

#include "engine/scene/Node.h"

namespace App::Unit {

// Something that lies on the way of a cave run. It comes nearer with the ground, and does what it does once, as soon as
// the front character reaches it.
class CaveItem : public Object {
public:
    // True when the party has reached it in this call.
    virtual bool CheckDistanceAndTrigger(float pcX) = 0;
    // True when it has left the screen, and is destroyed.
    bool CheckDestroyAndMove(float screenX, float step);
    // Gives what it shows back; harmless when done twice.
    virtual void Destroy();

protected:
    void Place(std::string_view path);
    bool IsWithin(float reach, float pcX) const;

    bool bRun = false;  // it is shown
    bool isTriggered = false;
    Lease<Node> idleObj;
};

// A box, a gift or a coin. Its skin says what.
class PickUpItem : public CaveItem {
public:
    using Callback = std::function<void(float)>;

    void Show(const std::string& effectSkin, Callback callback, float value);
    bool CheckDistanceAndTrigger(float pcX) override;
    void Destroy() override;

private:
    void ShowCollected();

    Callback triggeredCallback;
    float triggeredValue = 0;
    std::string curSkinName;
    Lease<Node> getObj;
};

// The sign before a fork.
class ForkItem : public CaveItem {
public:
    void Show(Action callback);
    bool CheckDistanceAndTrigger(float pcX) override;
    void TriggerCallback();

private:
    Action triggeredCallback;
};

}  // namespace App::Unit
