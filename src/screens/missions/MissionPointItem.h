#pragma once

#include "engine/scene/Node.h"
#include "net/records/SoloMission.h"

class Grid;
class Label;
class Progress;
class Sprite;

// A mission on a card: how hard it is, what it asks for, and for how many; then the hero it wishes for, or who is out.
class MissionPointItem : public Component {
    COMPONENT(MissionPointItem, Component)
    using SoloMission = App::Net::SoloMission;

    // The arrow says that this one would be exchanged.
    void Init(const Ref<SoloMission>& mission, Handler<const SoloMission&> onTouch, bool hasArrow = false);
    // Slides in after the cards before it.
    void PlayShow(int order);

    const SoloMission& Mission() const { return *info; }
    bool IsStarted() const;

private:
    void OnFrame() override;
    void SetData();
    void ShowHeroes();
    void ShowFaces(const std::vector<int>& heroes, size_t framedFrom);
    void OnClickButton();

    Ref<Node> mainContainer, bonusObj, bonusFrameObj, button, background, arrowObj;
    std::vector<Ref<Node>> stateObjs;  // offered, under way, time full
    Ref<Progress> progressBar;
    Ref<Grid> characterIconGrid;
    std::vector<Ref<Sprite>> characterIcons;
    std::vector<Ref<Node>> characterIconFrameObjs;
    Ref<Label> labelGrade, labelTitle, labelNumChars;
    float delayTweens = 0.1f;

    Ref<SoloMission> info;
    Handler<const SoloMission&> touched;
};
