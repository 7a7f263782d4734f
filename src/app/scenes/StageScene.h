#pragma once

#include <string_view>

#include "app/frame/GameBase.h"
#include "modes/stage/StageMode.h"

// What the hosts of the story scene and the planet scene share: they make the mode, start its first stage, step it,
// and turn touches on the field into rage, taps on the bonus box and drags of the camera.
class StageScene : public GameBase {
    COMPONENT(StageScene, GameBase)

    void OnCompleteStageStartAnimation();

    Ref<Node> StilllImage;

protected:
    // A host calls this from its OnGameStart.
    void Host(Ref<App::Game::StageMode> made, std::string_view name);

    void OnGameTick(float tick) override;
    void OnMouseDown() override;
    void OnMouseUp() override { DragCameraMouseUp(); }
    void GameBaseUpdate() override;
    void OnLeave() override;

private:
    void PlayMusic();
    bool TouchesCharacter(Vec3 point) const;
    void UpdataAutoPrevetion();

    Ref<App::Game::StageMode> mode;
    std::string_view sceneName;
    float CheckAutoPrevetionTime = 0;
};
