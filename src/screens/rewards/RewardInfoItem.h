#pragma once

#include "engine/scene/Node.h"
#include "net/records/RewardList.h"

class Label;
class ScrollView;
class Sprite;

// One thing that was won: its picture, its name and how many. A weapon lies on its grade's crest, beside its owner.
class RewardInfoItem : public Component {
    COMPONENT(RewardInfoItem, Component)

    // Shows each reward on a copy of the template `pattern` in the table of a scroll view. A few stand in its middle,
    // more scroll from the top.
    static void ShowAll(const App::Net::RewardList& rewards, const Ref<Node>& table, ScrollView& view,
                        const char* pattern = "UI/Reward/RewardInfoLine");

    // "Diamond x 100"
    static std::string NameAndCount(const App::Net::RewardItem& reward);

    void SetData(const App::Net::RewardItem& reward);
    // Only the picture.
    void SetIcon(const App::Net::RewardItem& reward);

private:
    void DropIn(float delay, bool isGreat);
    void ShowPortrait(const std::string& name);

    Ref<Sprite> icon, weapon, charIcon, boxIcon;
    Ref<Label> label;
    Ref<Node> shine;
};
