#pragma once

#include <string>
#include <vector>

#include "engine/scene/Component.h"

class Camera;
class Label;
class Sprite;

// A speech bubble in the interface that follows a point of the battle, above the party's bars. One that would cover an
// earlier one is raised.
class DialogueText : public Component {
    COMPONENT(DialogueText, Component)

    // Of `pos` only y counts. `idx` above 0: that character's or helper's face; 0: a monster's; below: none.
    void ShowMessage(std::string text, const Ref<Node>& target, Vec3 pos, int idx);

    // In the battle's world.
    Vec3 Position() const { return position; }
    float Width() const { return width; }
    bool IsAdjustHeight() const { return isAdjustHeight; }

    void OnLateFrame() override;
    void OnDisable() override;

    std::vector<Ref<Node>> widgets;
    Ref<Sprite> charIcon, monsterIcon, bubbleSpirte;
    Ref<Label> labelContents;
    Ref<Node> tail;  // points at the speaker, also when the screen's edge has pushed the bubble aside

private:
    void Open();
    void Follow();

    Lease<Node> Target;
    Vec3 Pos1;
    Lease<Camera> worldCam, guiCam;
    bool bEnable = false;  // placed and following; otherwise it waits for a camera
    Vec3 position;
    Vec3 shown;        // the same, but clear of the bars, the buttons and the other bubbles
    float lowest = 0;  // that it is shown
    float width = 0;
    bool isAdjustHeight = false;
};
