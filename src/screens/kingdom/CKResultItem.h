#pragma once

#include "engine/scene/Component.h"
#include "net/records/RewardList.h"

class Label;
class WeaponItem;

// A weapon that a capsule held, and how often.
class CKResultItem : public Component {
    COMPONENT(CKResultItem, Component)

    void Init(const App::Net::RewardItem& rewardItem);

private:
    Ref<Label> labelAmount;
    Lease<WeaponItem> weaponItem;
};
