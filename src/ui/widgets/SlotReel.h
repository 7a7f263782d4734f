#pragma once

#include "engine/scene/Node.h"

class Grid;
class MoveTween;

// The motion of a slot machine's reel: a strip with the result, and two that chase each other while it turns. What the
// strips show is for the classes that derive from it. The template writes the ways, the times and the first delays.
class SlotReel : public Component {
    COMPONENT(SlotReel, Component)

    // Stands as drawn at once, and no longer says when it stops; what it shows at rest has to be set anew.
    void StopSlot();
    void StopSound();

    int slotPlayCount = 5;  // loops before it stops
    int stopPos = 1;        // where it stops, counted from 1
    Action AniFinish;       // half a second after it began to stop

protected:
    void Rest(int slotNum);
    void Spin();
    void OnDestroy() override { AniFinish = nullptr; }

private:
    void OnCreate() override;
    float GetStopPosition(int slotNum) const;
    void tween2Finish();
    void tween2_1Finish();
    void BeginToStop();
    Routine StopAudioPaly();

    Ref<Grid> object1;
    Ref<Node> object2, object3;
    Ref<MoveTween> tween1, tween2, tween2_1, tween3;
    float delay2 = 0, delay2_1 = 0;  // before their first loop
    float stopSoundDelay = 0.5f;
    Routine stopping;
    int slotCount = 0;  // loops still to go
};
