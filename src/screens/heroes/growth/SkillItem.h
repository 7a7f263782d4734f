#pragma once

#include "engine/scene/Node.h"
#include "ui/views/Skill.h"

class Label;
class Sprite;
class Tween;
class ZYUIPartclePlay;

// A skill: what it does, how far it has grown, and what its next level takes. One that a mythic weapon has put in the
// place of another grows with the weapon, and leads there.
class SkillItem : public Component {
    COMPONENT(SkillItem, Component)

    void Init(const App::UI::Skill& shown);
    void SetData();
    void SetLevelBtn();

private:
    // The parts that say what the next level takes; there is a second set for skills that also cost seals.
    struct Price {
        Ref<Node> group, button, lack, gradeLock;
        Ref<Label> cost, lackText, lockText;
    };

    void OnCreate() override;
    bool IsReplaced() const { return skill->skillType == App::Enum::SKILL_KIND::ACTIVE && skill->mythicIdx > 0; }
    Price PriceParts() const;
    std::string LevelText() const;
    void ShowKind();
    void ShowWeapon();
    void ClickLevelUpBtn(const Ref<Node>& button);
    void ClickWeaponDetail();
    void PlayLevelUp();

    Ref<Tween> tweenStandard, tweenPassive, tweenActive;
    Ref<Node> goActiveGrp, goPassiveGrp, goStandbyGrp, goEffect, grpLevel, grpLevelOver, grpMaster, grpActiveState,
        grpNeedState, grpNeedLevel, grpActiveStateOver, grpNeedStateOver, grpNeedLevelOver, grpPhysical, grpMagical,
        goWeaponDetail;
    Ref<Label> labelSkillName, labelSkillActiveDesc, labelSkillPassiveDesc, labelCost, labelCostOver, labelActive,
        labelPassive, labelStand, labelLackLv, labelLackLvOver, labelNeedState, labelNeedStateOver, labelTransSeal;
    Ref<Sprite> spActive, spPassive, spStand, spMythicWp, sprTransSeal, sprTransSealLackLv, sprTransSealLackCost;
    Ref<ZYUIPartclePlay> partclePlaySkillUp;
    std::optional<App::UI::Skill> skill;
};
