#pragma once

#include <string>

#include "engine/scene/Component.h"

class BackgroundInfo;
class Camera;

// Builds and moves the scenery behind a battle. What it builds belongs to the scene, and goes with the component too.
class Background : public Component {
    COMPONENT(Background, Component)

    // The place of a StageBG row; `mainCam` may be none. Throws when the place or its effect is missing.
    void Load(int id, const Ref<Camera>& mainCam);

    // The camera has moved so far: the back layer follows two thirds of it.
    void BgMove(float move);

    // Of the cave.
    void BgLoop(float moveSpd, float deltaTime);
    void ChangeEffTint(float percent);

    void SetActive(bool on);
    void UpdateShowMapFx(bool show);

    // The zoom-outs at the start of a duel, and of a boss fight.
    void InitCameraZoom() { ZoomOut(1.5f); }
    void InitCameraZoomInCapsuleKingdom() { ZoomOut(1.35f); }
    void UpdateOrthographicCameraSize(float size);
    void SetCameraZoom(float parcent);
    // The camera looks along one side, then the other, then zooms out.
    void InitCameraBattleOpeningAnimation();
    // Plays the row's MapDirect figure through its list of animations.
    void InitStageDirect();

    const Ref<Node>& Current() const { return curGO; }

    void OnDestroy() override;

private:
    const Ref<Node>& Stage();
    const Ref<Node>& BgEffect();
    const Ref<Camera>& MainCamera();
    void Show(const std::string& prefab, const std::string& effect, bool isCave);
    void SetStartPoint();
    void ZoomOut(float factor);

    Ref<Node> _stage, _bgEffect;
    Ref<Camera> mainCamera;
    Ref<Node> curGO, back, front, direct;
    Ref<BackgroundInfo> backgroundInfo;
    float backMoveSpd = 1.5f;
    int mapID = 0;
};
