#pragma once

#include <cstdint>
#include <memory>
#include <vector>

#include "tables/lookups/Lookups.h"

namespace Table {

// The lookups derived from the keyed maps, built once in the order of the fields. What each one maps stands in
// "tables/lookups/Lookups.h". Building throws when a table breaks the rule of a lookup.
class GenerateData {
    template <class T>
    const T& Keep(T lookup);

    std::vector<std::shared_ptr<const void>> lookups;

public:
    explicit GenerateData(const TBL::Reader& data);

    // Seconds that the shop's sleep item lasts; 0 when the shop has none.
    const int64_t GoodSleepLifeTime;

    const Ganerate::Active& Active;
    const Ganerate::Passive& Passive;
    const Ganerate::Effect& Effect;
    const Ganerate::Sound& Sound;
    const Ganerate::ArmsPassive& ArmsPassive;
    const Ganerate::InstOpenBox& InstOpenBox;
    const Ganerate::ArmBox& ArmBox;
    const Ganerate::Arms& Arms;
    const Ganerate::MapReward1& MapReward1;
    const Ganerate::MapReward2& MapReward2;
    const Ganerate::MapReward3& MapReward3;
    const Ganerate::MapReward4& MapReward4;
    const Ganerate::Dialogue& Dialogue;
    const Ganerate::RandDialogue& RandDialogue;
    const Ganerate::StillImage& StillImage;
    const Ganerate::Achievement& Achievement;
    const Ganerate::Buff& Buff;
    const Ganerate::BuffType& BuffType;
    const Ganerate::Dispell& Dispell;
    const Ganerate::GameSpeed& GameSpeed;
    const Ganerate::Dungeon& Dungeon;
    const Ganerate::CharType& CharType;
    const Ganerate::HelperType& HelperType;
    const Ganerate::IapMap& Iaps;
    const Ganerate::PeriodIap& PeriodIap;
    const Ganerate::Billing& Billing;
    const Ganerate::BillingSeriesMap& BillingSeries;
    const Ganerate::AccountLvMap& AccountLv;
    const Ganerate::ArmsBoxDesc& ArmsBoxDesc;
    const Ganerate::MapRewardDesc1& MapRewardDesc1;
    const Ganerate::MapRewardDesc2& MapRewardDesc2;
    const Ganerate::MapRewardDesc3& MapRewardDesc3;
    const Ganerate::MapRewardDesc4& MapRewardDesc4;
    const Ganerate::AdjustIapMap& AdjustIap;
    const Ganerate::AccountIconMap& AccountIcon;
    const Ganerate::FacebookShareMap& FacebookShare;
    const Ganerate::CostumeAblilityMap& CostumeAblility;
    const Ganerate::Standby& Standby;
    const Ganerate::GuildRaidMap& GuildRaid;
    const Ganerate::CKRewardMap& CKReward;
    const Ganerate::AttendEventMap& AttendEvent;
    const Ganerate::MineLevelData& MineLevel;
    const Ganerate::DailyQuestBoard& DailyQuestBoard;
};

}  // namespace Table
