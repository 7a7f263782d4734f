#pragma once

#include "engine/scene/Node.h"

class Label;
class Sprite;

// A member of the guild and what they have done for its mission.
class MissionPanelParticipatedMemberListItem : public Component {
    COMPONENT(MissionPanelParticipatedMemberListItem, Component)

    void Init(const std::string& uuid, int points, bool isLastItem);

private:
    Ref<Sprite> iconUser;
    Ref<Node> lineSprite;
    Ref<Label> labelName, labelPoints;
};
