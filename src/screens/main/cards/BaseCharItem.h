#pragma once

#include "engine/scene/Node.h"

class Effect;
class Label;
class Sprite;
class Tween;

// The card of one party member in the party bar: face, level, grade, the price of the next level and how near the
// purse is to it.
class BaseCharItem : public Component {
    COMPONENT(BaseCharItem, Component)

    virtual void Init(int charIdx);
    virtual void SetDisplay();
    int Idx() const { return idx; }

    // The levelling face goes back by itself after two seconds.
    void SetFace(bool is_enhancing);
    void SetCharIconGrayScale(bool b);
    // The purse holds the next level's price, and there is a next level.
    bool CanLevelUp() const;
    // Shows price, bar and whether the next level can be bought.
    void IsAbleLevelUp();
    void SetAutoLevelUpObj(bool b);
    void SetLevelText();
    void SetGradeText();
    void PlayParticle();
    // The face pops; then, or when the next pop cuts it short, the particles play and `action` runs.
    void ScaleParticle(Action action);
    // The player has bought a day of it.
    static bool IsAutoLevelUpRunning();
    // What shines on a card: the sparks of a new level, and the numbered lights around a face.
    static std::vector<Lease<Effect>> AddLevelUpEffects(const Ref<Node>& face, const Ref<Node>& back,
                                                        const Ref<Node>& front);
    static Ref<Node> AddReadyEffect(const Ref<Node>& pivot, int number);
    // This is the helper's card, and he levels by himself.
    bool AutoLevelUpMode() const;

    Ref<Node> fxBackPivot, fxFrontPivot, levelMaxGroup;
    Ref<Sprite> charIcon, levelUpCostInfoGraph;
    Ref<Label> nameLabel, levelLabel, gradeLabel, levelUpCostInfo;
    Ref<Node> autoLevelUpObj, NormalGrp, ChargedGrp, AutoPenguinGrp;
    Ref<Node> faceGrp, levGrp, gradeGrp, infoGrp, gfxPanelGroup;

protected:
    void OnFrame() override { CheckIconName(); }

private:
    Ref<Tween> GetTweenUpgradable();
    void SetFx();
    void ShowReadyEffects(bool byHand, bool byItself);
    void CheckIconName();

    int idx = 0;
    Lease<Tween> tweenUpgradable;
    std::vector<Lease<Effect>> fxListUpgrade;
    Lease<Node> fxUpgradeBack, fxUpgradeFront, fxUpgradeBackAutoUp, fxUpgradeFrontAutoUp;
    std::string iconName;
    float iconTime = 0;  // until a changed face is put back
};
