/*
 * Derives the lookups from the keyed design tables, all within one constructor. GroupBy collects
 * the rows that share a key, IndexBy keeps one row for a key, and the small builders serve tables
 * whose keys are computed, filtered or spread over a range. Keep stores each result and returns a
 * reference, to which a public field is bound. Those references are good only as long as the
 * GenerateData object lives.
 */
#include "tables/GenerateData.h"

#include "core/enums/BATTLE_PET.h"
#include "core/log/AppLogger.h"
#include "core/settings/Const.h"
#include "tables/lookups/AccountIconMap.h"
#include "tables/lookups/AccountLvMap.h"
#include "tables/lookups/ArmBox.h"
#include "tables/lookups/ArmsBoxDesc.h"
#include "tables/lookups/AttendEventMap.h"
#include "tables/lookups/Dungeon.h"
#include "tables/lookups/Store.h"
#include "tables/rows/CAchievement.h"
#include "tables/rows/CActive.h"
#include "tables/rows/CArms.h"
#include "tables/rows/CArmsPassive.h"
#include "tables/rows/CBilling.h"
#include "tables/rows/CBuff.h"
#include "tables/rows/CCapsuleKingdomReward.h"
#include "tables/rows/CCharacter.h"
#include "tables/rows/CCostume_Ability.h"
#include "tables/rows/CDailyQuestBoard.h"
#include "tables/rows/CDialogue.h"
#include "tables/rows/CDispell.h"
#include "tables/rows/CEffects.h"
#include "tables/rows/CFacebookShare.h"
#include "tables/rows/CGuild_Raid.h"
#include "tables/rows/CHelper.h"
#include "tables/rows/CIAP.h"
#include "tables/rows/CMapReward.h"
#include "tables/rows/CMapReward2.h"
#include "tables/rows/CMineLevelData.h"
#include "tables/rows/CPassive.h"
#include "tables/rows/CRandDialogue.h"
#include "tables/rows/CSound.h"
#include "tables/rows/CStandby.h"
#include "tables/rows/CStillImage.h"

namespace Table {
namespace {

using namespace Ganerate;
using namespace TBL::Data;

// The default filter takes a TBL::Row, so a row type grouped or indexed without a filter of its
// own must convert to that.
constexpr auto ALL = [](TBL::Row) { return true; };

// The key may come from a member pointer or a function, as std::invoke takes both, and its return
// type becomes the key type. Rows keep the order of the table within a group: keys 7, 8, 7 give 7
// the first and third row and 8 the second. A key without rows gets no group.
template <class Row, class KeyOf, class Filter = decltype(ALL)>
auto GroupBy(const TBL::IntMap<Row>& table, KeyOf keyOf, Filter keep = ALL) {
    Lookup<std::invoke_result_t<KeyOf, Row>, std::vector<Row>> groups;
    for (auto [id, row] : table)
        if (keep(row)) groups[std::invoke(keyOf, row)].push_back(row);
    return groups;
}

// Of rows with one key the last wins.
template <class Row, class KeyOf, class Filter = decltype(ALL)>
auto IndexBy(const TBL::IntMap<Row>& table, KeyOf keyOf, Filter keep = ALL) {
    Lookup<std::invoke_result_t<KeyOf, Row>, Row> index;
    for (auto [id, row] : table)
        if (keep(row)) index.Set(std::invoke(keyOf, row), row);
    return index;
}

// The key joins skill and name, so one skill can have several events. Rows with skill 0 are left
// out, and a later row with the same pair replaces the earlier one.
template <class Row>
auto BySkillEvent(const TBL::IntMap<Row>& table) {
    return IndexBy(
        table, [](Row row) { return SkillEventKey(row.Skill(), row.Name()); },
        [](Row row) { return row.Skill() != 0; });
}

// The filter runs before the grouping, so stages of the same number on other maps do not mix in.
MapReward RewardsOfMap(const TBL::MapReward& table, int map) {
    return GroupBy(table, &CMapReward::Stage, [map](CMapReward row) { return row.MapID() == map; });
}

// Spreads each row over the stages it covers: 10 to 30 with a step of 10 gives stages 10, 20 and
// 30. The first row to claim a stage keeps it, so a second row for 20 to 40 with the same step
// adds only 40.
MapRewardDesc RewardRangesOfMap(const TBL::MapReward2& table, int map) {
    MapRewardDesc stages;
    for (auto [id, row] : table) {
        if (row.MapID() != map) continue;
        const int step = row.EverynStage();
        // A step of 0 or less would never carry the loop below past StageMax, so the row is
        // reported and skipped.
        if (step < 1) {
            AppLogger::Warn("MapReward2 row {0}: EverynStage is {1}, so it covers no stage", id, step);
            continue;
        }
        // The counter has 64 bits, so that a step beyond a StageMax near the limit of int does not
        // overflow.
        for (int64_t stage = row.StageMin(); stage <= row.StageMax(); stage += step)
            if (!stages.Contains(stage)) stages.Add(stage, row);
    }
    return stages;
}

// An id that stands in several rows is kept as many times.
RandDialogue DialogueIds(const TBL::RandDialogue& table) {
    RandDialogue ids;
    for (auto [id, row] : table) ids.push_back(row.DialogueID());
    return ids;
}

CharType CharactersByType(const TBL::Character& table) {
    using App::Enum::BATTLE_PET;
    CharType ids;
    // The ids from CHAR_INDEX_01 to CHAR_INDEX_03 are all stored as the first of them: a row with
    // id CHAR_INDEX_02 enters CHAR_INDEX_01 for its unit type. Other ids stand for themselves.
    for (auto [id, row] : table)
        ids.Set(row.UnitType(),
                id >= BATTLE_PET::CHAR_INDEX_01 && id <= BATTLE_PET::CHAR_INDEX_03 ? +BATTLE_PET::CHAR_INDEX_01 : id);
    return ids;
}

HelperType HelpersByType(const TBL::Helper& table) {
    HelperType ids;
    // When helpers share a unit type, the one visited last is kept.
    for (auto [id, row] : table) ids.Set(row.UnitType(), id);
    return ids;
}

// The key has two steps, grade and then level, so the same level may occur in several grades.
GuildRaidMap RaidBosses(const TBL::Guild_Raid& table) {
    GuildRaidMap grades;
    for (auto [id, row] : table) grades[row.RaidGrade()].Add(row.RaidLevel(), row);
    return grades;
}

// The cast is not checked: a type number without a named value still forms a group of its own.
App::Enum::ACHIEVE_TYPE KindOf(CAchievement row) {
    return static_cast<App::Enum::ACHIEVE_TYPE>(row.Type());
}

// Keeps rows with a level below 1 out of MineLevel.
bool HasLevel(CMineLevelData row) {
    return row.LevelID() >= 1;
}

// Boards whose quest lists give the same key share a group. A search must build its key with
// DailyQuestKey too.
std::string BoardKey(CDailyQuestBoard row) {
    return DailyQuestKey(row.QuestList());
}

}  // namespace

template <class T>
const T& GenerateData::Keep(T lookup) {
    // A shared_ptr to const void still destroys the object as its real type, so one vector can own
    // lookups of many types. The lookup itself stays in place on the heap when the vector grows,
    // which keeps the returned reference valid.
    const auto kept = std::make_shared<const T>(std::move(lookup));
    lookups.push_back(kept);
    return *kept;
}

// Fields are initialised in the order of the header, whatever the order here. `lookups` must stay
// declared above the references, since Keep already pushes into it for the first of them. Several
// fields bear the name of their type and hide it in this class, hence the Ganerate:: before
// constructors such as ArmBox and Dungeon. BuffType is indexed by the same key as Buff, but holds
// one row where Buff holds them all.
GenerateData::GenerateData(const TBL::Reader& data)
    : GoodSleepLifeTime(FindGoodSleepLifeTime(data.Shop)),
      Active(Keep(GroupBy(data.Active, &CActive::CharIdx))),
      Passive(Keep(GroupBy(data.Passive, &CPassive::CharIdx))),
      Effect(Keep(BySkillEvent(data.Effects))),
      Sound(Keep(BySkillEvent(data.Sound))),
      ArmsPassive(Keep(GroupBy(data.ArmsPassive, &CArmsPassive::ArmIdx))),
      InstOpenBox(Keep(ArmBox::OpenedAtOnce(data.ArmsBox))),
      ArmBox(Keep(Ganerate::ArmBox(data.ArmsBox))),
      Arms(Keep(GroupBy(data.Arms, &CArms::Grade))),
      MapReward1(Keep(RewardsOfMap(data.MapReward, 1))),
      MapReward2(Keep(RewardsOfMap(data.MapReward, 2))),
      MapReward3(Keep(RewardsOfMap(data.MapReward, 3))),
      MapReward4(Keep(RewardsOfMap(data.MapReward, 4))),
      Dialogue(Keep(GroupBy(data.Dialogue, &CDialogue::DialogueID))),
      RandDialogue(Keep(DialogueIds(data.RandDialogue))),
      StillImage(Keep(GroupBy(data.StillImage, &CStillImage::ImageID))),
      Achievement(Keep(GroupBy(data.Achievement, KindOf))),
      Buff(Keep(GroupBy(data.Buff, &CBuff::Index))),
      BuffType(Keep(IndexBy(data.Buff, &CBuff::Index))),
      Dispell(Keep(GroupBy(data.Dispell, &CDispell::GroupID))),
      GameSpeed(Keep(BuildGameSpeed(data.Shop, data.CONST))),
      Dungeon(Keep(Ganerate::Dungeon(data.DungeonData, data.DungeonLevelData))),
      CharType(Keep(CharactersByType(data.Character))),
      HelperType(Keep(HelpersByType(data.Helper))),
      Iaps(Keep(BuildIapMap(data.IAP))),
      PeriodIap(Keep(BuildPeriodIap(data.Billing))),
      Billing(Keep(BuildBilling(data.Billing))),
      BillingSeries(Keep(BuildBillingSeries(data.Billing))),
      AccountLv(Keep(AccountLvMap(data.AccountLv))),
      ArmsBoxDesc(Keep(Ganerate::ArmsBoxDesc(data.ArmsBoxDesc))),
      MapRewardDesc1(Keep(RewardRangesOfMap(data.MapReward2, 1))),
      MapRewardDesc2(Keep(RewardRangesOfMap(data.MapReward2, 2))),
      MapRewardDesc3(Keep(RewardRangesOfMap(data.MapReward2, 3))),
      MapRewardDesc4(Keep(RewardRangesOfMap(data.MapReward2, 4))),
      AdjustIap(Keep(BuildAdjustIap(data.Billing, App::Const::Market()))),
      AccountIcon(Keep(AccountIconMap(data.AccountLv))),
      FacebookShare(Keep(GroupBy(data.FacebookShare, &CFacebookShare::Type))),
      CostumeAblility(Keep(GroupBy(data.Costume_Ability, &CCostume_Ability::CostumeID))),
      Standby(Keep(IndexBy(data.Standby, &CStandby::CharIdx))),
      GuildRaid(Keep(RaidBosses(data.Guild_Raid))),
      CKReward(Keep(GroupBy(data.CapsuleKingdomReward, &CCapsuleKingdomReward::RewardID))),
      AttendEvent(Keep(AttendEventMap(data.CapsuleAttend))),
      MineLevel(Keep(GroupBy(data.MineLevelData, &CMineLevelData::LevelID, HasLevel))),
      DailyQuestBoard(Keep(GroupBy(data.DailyQuestBoard, BoardKey))) {}

}  // namespace Table
