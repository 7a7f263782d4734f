/*
 * Declares one row of the damage ranking. Init is its only public entry: it gets the grade, the
 * fight and the place together, so one call describes the whole row, and the private setters each
 * handle a part.
 */
#pragma once

#include "engine/scene/Node.h"
#include "net/records/Guild.h"
#include "net/records/RaidBoss.h"

class Label;
class Progress;
class Sprite;

// A line of the raid's damage list: who, against whom, how much.
class RaidDamageRankItem : public Component {
    COMPONENT(RaidDamageRankItem, Component)

    void Init(int grade, const Ref<App::Net::RaidBoss::Join>& join, int place);  // from 0

private:
    void SetRank(int rank);
    void SetMember(const App::Net::Guild::Join& member);
    void SetBoss(int grade);
    void OnClickButtonInfo();

    Ref<Node> buttonInfo;
    Ref<Progress> sliderMonsterHp;
    Ref<Sprite> iconRank, iconProfile, iconMonster, sprFrame;
    std::vector<Ref<Node>> rankBgs;
    Ref<Label> labelRank, labelLevel, labelUserName, labelMonsterName, labelDamage, labelDamagePercent;
    Ref<App::Net::RaidBoss::Join> nowJoin;
};
