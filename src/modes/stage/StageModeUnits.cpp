/*
 * Fills the field at the start of a stage with monsters, party, pets, helper and stand-by
 * characters. Units already in ctrlList are reset and kept, and only missing ones are created, so
 * the party carries on from stage to stage. A rage still running is handed on to the party through
 * remainRageTime. The stand-by characters come from the inventory outside the party and share the
 * unit lookup with it, told apart by IsStandBy.
 */
#include "battle/kinds/BattlePet.h"
#include "battle/kinds/Helper.h"
#include "battle/kinds/PC.h"
#include "battle/kinds/UnitPools.h"
#include "core/enums/STANDBY_TYPE.h"
#include "engine/base/Dice.h"
#include "engine/base/Numbers.h"
#include "model/units/BattlePet.h"
#include "model/units/PC.h"
#include "model/user/User.h"
#include "modes/maps/PlanetUtil.h"
#include "modes/stage/StageMode.h"
#include "tables/Sounds.h"
#include "tables/Tables.h"
#include "tables/rows/CLevelDesign.h"
#include "tables/rows/CStandby.h"

namespace App::Game {

using Enum::STANDBY_TYPE;
using Enum::UNIT_ANI;

namespace {

// With this much or less left, InitPC does not start the rage again on the new stage.
constexpr float RAGE_WORTH_RESTARTING = 2;  // seconds
constexpr int CERTAIN = 10000;
constexpr int BOSS_SOUND = 10008;

// A stage skill needs no roll, but a Tavikoo one works only while the party is below its best
// stage.
bool TakesEffect(const TBL::Data::CStandby& row, int level) {
    const Data::User& user = Global::Data::User();
    if (static_cast<STANDBY_TYPE>(row.Type()) == STANDBY_TYPE::STAGE_SKILL)
        return !Global::Pool::IsTavikoo(row.CharIdx()) || user.Stage() < user.BestMaxLv();

    // Parameters 0.25 and 0.125 at level 3 give 0.5, hence 5000 of 10000, and a draw of 5000 or
    // less succeeds.
    const int chance = ToInt((row.Parameter(0) + row.Parameter(1) * static_cast<float>(level - 1)) * CERTAIN);
    return chance >= Dice::Game().Below(1, CERTAIN);
}

}  // namespace

// An empty row when the stage has none.
TBL::Data::CLevelDesign StageMode::LineUp() const {
    const TBL::Reader& tables = Table::Reader();
    const std::string design = rules.followsMapRow ? PlanetUtil::GetMapData(MapId()).LoadLevelDesign() : "1";
    if (design == "1") return tables.LevelDesign_1.Find(pDesc.LevelID());
    if (design == "2") return tables.LevelDesign_2.Find(pDesc.LevelID());
    if (design == "3") return tables.LevelDesign_3.Find(pDesc.LevelID());
    // A design other than these three gives an empty row, and InitNPC then places no line-up.
    return {};
}

void StageMode::InitNPC() {
    Data::User& user = Global::Data::User();
    passiveLevelDown = ToInt(user.ShopBuff().Get(Enum::SHOP_BUFF::MON_LVL_DOWN)) +
                       ToInt(user.GetPlayerReadStats().Get(Enum::STATS::LEVEL_DOWN));
    // Stage 30 with a plus of 5 and 40 levels taken off would give -5, so the level is held at 1.
    monLv = std::max(1, stageNo + pDesc.LevelPlus() - passiveLevelDown);

    if (const TBL::Data::CLevelDesign lineUp = LineUp()) PlaceLineUp(lineUp);
    // Has to follow the placing, since it looks at the units on the field. OnBattleEnd uses the
    // result to choose its sound.
    hasBoss = std::ranges::any_of(UnitsOf(Enum::UNIT_GROUP::ENEMY), [](const Ref<Unit::GameUnit>& unit) {
        return unit->Data()->Desc->Type2 == Enum::UNIT_TYPE_SIZE::BOSS;
    });
    if (hasBoss) Table::PlaySound(BOSS_SOUND);
}

void StageMode::InitPC() {
    Data::User& user = Global::Data::User();
    BigInteger total;
    // Read before the loop adds anybody, or the first newcomer of a fresh party would make the
    // others look like late joiners.
    const bool isOnTheWay = !UnitsOf(Enum::UNIT_GROUP::PLAYER).empty();
    for (const Ref<Data::PC>& data : user.PC().Values()) {
        data->IsStandBy = false;
        Ref<Unit::PC> unit = ctrlList.GetPC(data->Idx()).As<Unit::PC>();
        if (unit) {
            unit->FreeRageMode();  // its flames went with the last stage
            unit->Reset(this);
        } else {
            unit = AddCharacter(data);
            if (isOnTheWay) unit->OnLevelUp();  // whoever joins comes in light
            // Only newcomers can push the start forward; the one farthest ahead decides where the
            // camera goes.
            startPosition = std::max(startPosition, unit->Position().x);
        }
        if (remainRageTime > RAGE_WORTH_RESTARTING) unit->BeginRageMode(remainRageTime);
        total += MaxOffHP(*unit->Data());
    }
    // StageReach bases its estimate on this total, so it covers the whole party, newcomers
    // included.
    user.SetTotalHP(total);
    MoveCamera(startPosition, true);
}

void StageMode::InitBattlePet() {
    for (const auto& [id, data] : Global::Data::User().BattlePets()) {
        data->IsStandBy = false;
        // A pet that is already out is reused; taking another from the pool would put it on the
        // field twice.
        if (const auto standing = ctrlList.GetBattlePet(id).As<Unit::BattlePet>()) {
            standing->Reset();
            continue;
        }
        const Ref<Unit::BattlePet> unit = Global::Pool::BattlePet().GetObject();
        unit->Init(data, this);
        unit->SetAni(UNIT_ANI::IDLE, 0);
        ctrlList.AddUnit(unit);
    }
}

void StageMode::InitHelper() {
    if (hasLeft) return;
    GameMode::InitHelper();
    // The bonus is checked only outside a rage.
    if (helper && remainRageTime == 0) helper->CheckGainBonus();
}

// Characters outside the party find stones, or run in for one skill.
void StageMode::InitStandBy() {
    if (IsBonusStage()) return;
    Data::User& user = Global::Data::User();
    std::vector<Ref<Net::Character>> selected;
    // Remembered so that the helper is told only of stones found in this call, not of those gained
    // before.
    const int before = gainStone;
    for (const auto& [key, record] : user.CharacterInven()) {
        // Members of the party fight themselves and do not also count as stand-by.
        if (user.PC().Contains(record->idx)) continue;
        for (const auto& [number, skill] : record->standby) {
            const auto row = Table::Reader().Standby.Find(skill->idx);
            if (skill->level < 1 || !row || !TakesEffect(row, skill->level)) continue;
            switch (static_cast<STANDBY_TYPE>(row.Type())) {
                case STANDBY_TYPE::GET_STONE: ++gainStone; break;
                case STANDBY_TYPE::RANDOM_SKILL:
                case STANDBY_TYPE::STAGE_SKILL: selected.push_back(record); break;
            }
        }
    }
    // Called only after the search, so no unit is touched while the inventory is being walked
    // through.
    for (const Ref<Net::Character>& record : selected) CallStandBy(record);
    if (helper) helper->GainStone = gainStone > before;
}

void StageMode::CallStandBy(const Ref<Net::Character>& record) {
    // The unit data is made once and kept as the record's tag, so later calls work on the same
    // object.
    if (!record->Tag()) record->SetTag(Make<Data::PC>(record));
    const auto data = record->Tag().As<Data::PC>();
    data->IsStandBy = true;

    // A unit still there from an earlier call is reset and sent in again instead of being added a
    // second time.
    if (const auto standing = ctrlList.GetPC(record->idx).As<Unit::PC>()) {
        standing->Reset(this);
        return standing->SpawnStandby();
    }
    AddCharacter(data)->SpawnStandby();
}

// A hero who runs to the goal strikes nobody on the way.
bool StageMode::BreaksDash(const Unit::GameUnit& runner, const TBL::Data::CSkillMove&) const {
    return runner.IsClearStage();
}

void StageMode::PCLevelUpEvent(int charIdx, int level, int type) {
    if (type == Data::User::KindCharacter)
        GameMode::PCLevelUpEvent(charIdx, level, type);
    else if (helper)
        helper->OnLevelUp();
}

}  // namespace App::Game
