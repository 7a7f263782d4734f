#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/base/OrderedMap.h"
#include "tables/Reader.h"

namespace App::Enum {
enum class ACHIEVE_TYPE : int;
}

// The types of the derived lookups. Keys stand in the order of their first row, lists in table order, and reading an
// absent key throws. Whoever reads one includes the header of its row view.
namespace Table::Ganerate {

template <class K, class V>
struct Lookup : OrderedMap<K, V> {
    using OrderedMap<K, V>::operator[];
    const V& operator[](const K& key) const { return this->At(key); }
    int Count() const { return static_cast<int>(this->Size()); }
};

template <class Row>
using Group = Lookup<int, std::vector<Row>>;
template <class Row>
using Index = Lookup<int, Row>;

using ArmsPassiveList = std::vector<TBL::Data::CArmsPassive>;
using ArmsList = std::vector<TBL::Data::CArms>;
using DialogueList = std::vector<TBL::Data::CDialogue>;
using StillImageList = std::vector<TBL::Data::CStillImage>;
using AchievementList = std::vector<TBL::Data::CAchievement>;
using BuffList = std::vector<TBL::Data::CBuff>;
using DispellList = std::vector<TBL::Data::CDispell>;
using DailyQuestList = std::vector<TBL::Data::CDailyQuestBoard>;
using BillingSeries = std::vector<TBL::Data::CBilling>;

// Skills and fighters.
using Active = Group<TBL::Data::CActive>;                       // by CharIdx
using Passive = Group<TBL::Data::CPassive>;                     // by CharIdx
using Standby = Index<TBL::Data::CStandby>;                     // by CharIdx
using Effect = Lookup<std::string, TBL::Data::CEffects>;        // by SkillEventKey
using Sound = Lookup<std::string, TBL::Data::CSound>;           // by SkillEventKey
using Buff = Group<TBL::Data::CBuff>;                           // by Index
using BuffType = Index<TBL::Data::CBuff>;                       // the last row of each Index
using Dispell = Group<TBL::Data::CDispell>;                     // by GroupID
using CharType = Index<int>;                                    // UnitType -> character; 9990 for all battle pets
using HelperType = Index<int>;                                  // UnitType -> helper
using CostumeAblilityMap = Group<TBL::Data::CCostume_Ability>;  // by CostumeID

// Weapons.
using Arms = Group<TBL::Data::CArms>;                // by Grade
using ArmsPassive = Group<TBL::Data::CArmsPassive>;  // by ArmIdx
using InstOpenBox = Index<bool>;                     // the boxes that open at once

// Stages and modes. The number in a name is the map.
using MapReward = Group<TBL::Data::CMapReward>;  // by Stage
using MapReward1 = MapReward;
using MapReward2 = MapReward;
using MapReward3 = MapReward;
using MapReward4 = MapReward;
using MapRewardDesc = Index<TBL::Data::CMapReward2>;  // by every stage that a row covers
using MapRewardDesc1 = MapRewardDesc;
using MapRewardDesc2 = MapRewardDesc;
using MapRewardDesc3 = MapRewardDesc;
using MapRewardDesc4 = MapRewardDesc;
using Dialogue = Group<TBL::Data::CDialogue>;                 // by DialogueID
using RandDialogue = std::vector<int>;                        // the dialogues that a random one is drawn from
using StillImage = Group<TBL::Data::CStillImage>;             // by ImageID
using GuildRaidMap = Index<Index<TBL::Data::CGuild_Raid>>;    // by RaidGrade, then RaidLevel
using CKRewardMap = Group<TBL::Data::CCapsuleKingdomReward>;  // by RewardID
using MineLevelData = Group<TBL::Data::CMineLevelData>;       // by LevelID, from 1

// Goals.
using Achievement = Lookup<App::Enum::ACHIEVE_TYPE, AchievementList>;
using FacebookShareMap = Group<TBL::Data::CFacebookShare>;    // by Type
using DailyQuestBoard = Lookup<std::string, DailyQuestList>;  // by DailyQuestKey

// The store.
struct GameSpeedItem {
    int speed = 0;        // the speed level 2 or 3; 0 when the factor is neither
    float realSpeed = 0;  // the factor of the battle's time
};
using GameSpeed = Lookup<std::string, GameSpeedItem>;      // by GameSpeedKey
using Iaps = Index<TBL::Data::CIAP>;                       // by ProductID
using lapMarket = Index<Iaps>;                             // by Market
using IapMap = Lookup<std::string, lapMarket>;             // by Nation
using PeriodIap = Index<TBL::Data::CBilling>;              // the period packages by ProductID
using Billing = Lookup<std::string, TBL::Data::CBilling>;  // by the store's product id, column Google
using BillingSeriesMap = Group<TBL::Data::CBilling>;       // by SeriesID, from 1
using AdjustIapMap = Lookup<std::string, std::string>;     // ProductCode -> attribution token

// Those with rules of their own, each in the header of its name in this folder.
class AccountIconMap;
class AccountLvMap;
class ArmBox;
class ArmsBoxDesc;
class AttendEventMap;
class Dungeon;

// "1001.hit": the id of a skill (of a unit that died: its own id) and the name of an animation event.
std::string SkillEventKey(int id, std::string_view eventName);
// "3712" for the quests 12, 3 and 7.
std::string DailyQuestKey(std::vector<int> questIds);
// "1.5", "2": at most seven significant digits, no exponent.
std::string GameSpeedKey(double factor);

}  // namespace Table::Ganerate
