#pragma once

#include "core/scene/Scene.h"
#include "engine/scene/Component.h"

// Stands in every scene. It registers the scene, runs the background tick (downloads, notifications, real-time buffs,
// gathered level-ups) and keeps the books on focus lost and regained.
class SceneLoader : public Component, public App::Manager::Scene::Clock {
    COMPONENT(SceneLoader, Component)

    float deltaTime() const override;

    void OnCreate() override;
    void OnStart() override;
    void OnFrame() override;
    void OnDisable() override { _run = false; }
    void OnFocus(bool gained) override;
    int CallbackOrder() const override { return -100; }

private:
    void AdjustCameraScale();
    Routine Run();
    bool Register();
    void Tick();
    void PassTime();
    void OnFocusLost();
    void OnFocusBack();

    bool _run = false;
    double prevRealTime = 0, thisRealTime = 0;
    float flushTime = 0;  // until the local notifications are renewed
    double lastTick = 0;
};
