#pragma once

#include "core/enums/REWARD_TYPE.h"
#include "core/numbers/BigInteger.h"
#include "engine/scene/Component.h"

class Label;
class Sprite;
class ZYUIPartclePlay;

// A slot of a list of rewards: a picture and a number. It may wait hidden until it is put in with a flash and a sound.
class CommonItem : public Component {
    COMPONENT(CommonItem, Component)

    enum class PointAssetType { None, GuildMissionPoint, PVPPoint };

    // `value` is a box id, or a weapon's grade; nothing for other kinds. `order` is its place in the list: the ground
    // of every second number is turned over. With `is_fx` it stays hidden until PlayPutInAnimation.
    void Init(App::Enum::REWARD_TYPE type, int value, const BigInteger& count, int order, bool is_fx);
    void InitGuildMissionPoint(const BigInteger& value, int order, bool is_fx);
    void Refresh(const BigInteger& value);

    void PlayPutInAnimation();
    void PlayFx();

    App::Enum::REWARD_TYPE RewardType() const { return rewardType; }
    PointAssetType PointType() const { return pointType; }

private:
    void SetUp(int order, bool is_fx);

    Ref<Sprite> iconItem, iconBox, iconCommon, bgLabel;
    Ref<Label> label;
    App::Enum::REWARD_TYPE rewardType = App::Enum::REWARD_TYPE::INVALID;
    PointAssetType pointType = PointAssetType::None;
    Ref<ZYUIPartclePlay> fx;  // made when it is first wanted
};
