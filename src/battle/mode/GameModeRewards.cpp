/*
 * Works out rewards and passes changes of a character on to its unit in battle. Map rewards come
 * from table rows chosen by the number of returns, quest rewards from the user's helper, and a
 * stage's gold from the better of a base amount and a share of the quest income. The level, grade
 * and skill events all go through RefreshStats.
 */
#include "battle/kinds/BattlePet.h"
#include "battle/kinds/Helper.h"
#include "battle/kinds/PC.h"
#include "battle/mode/GameMode.h"
#include "engine/base/Numbers.h"
#include "model/units/Helper.h"
#include "model/user/OffRewards.h"
#include "model/user/User.h"
#include "tables/GenerateData.h"
#include "tables/Manager.h"
#include "tables/Tables.h"
#include "tables/rows/CMapReward.h"

namespace App::Game {

using Enum::STATS;

namespace {

// The last row for that very number of returns, else the first one for any.
TBL::Data::CMapReward RowFor(const std::vector<TBL::Data::CMapReward>* rows, int returns) {
    TBL::Data::CMapReward chosen;
    if (!rows) return chosen;
    // With 2 returns and rows for -1, 2 and -1, the first row is taken, the second replaces it,
    // and the third is passed over because something is chosen already.
    for (const TBL::Data::CMapReward& row : *rows)
        if (row.Reborn() == returns || (row.Reborn() == -1 && !chosen)) chosen = row;
    return chosen;
}

}  // namespace

TBL::Data::CMapReward GameMode::GetReward(int no) const {
    return RowFor(Table::GenData().MapReward1.Find(no), Global::Data::User().ScenarioReborn()->count);
}

TBL::Data::CMapReward GameMode::GetPlanetReward(int no) const {
    const Data::User& user = Global::Data::User();
    const int map = user.CurrentMapID();
    // Only maps 2 to 4 have such rewards; elsewhere the result is an empty row.
    if (map < 2 || map > 4) return {};
    const auto& lookups = Table::GenData();
    const auto& rewards = map == 2 ? lookups.MapReward2 : map == 3 ? lookups.MapReward3 : lookups.MapReward4;
    return RowFor(rewards.Find(no), user.Reborn()->count);
}

BigInteger GameMode::RebornReward(bool isDoubleReward) {
    return RebornReward(Global::Data::User().NowMax(), isDoubleReward);
}

BigInteger GameMode::QuestReward() {
    const Ref<Data::Helper> worker = Global::Data::User().Helper();
    // Without a helper in the user's data there is no quest income.
    if (!worker) return 0;
    // Screens also ask a mode whose scene has gone; no helper may walk into theirs.
    if (!helper && camera) InitHelper();
    return Table::Manager::Inst().GetQuestReward(worker->Level()) *
           BigInteger(1 + worker->GameStats().Get(STATS::QUEST_REWARD));
}

float GameMode::QuestCoolTime() const {
    Data::User& user = Global::Data::User();
    if (!user.Helper()) return 0;
    const double seconds = Table::Manager::Inst().GetQuestCoolTime(user.Helper()->Level()) -
                           ToInt(user.ShopBuff().Get(Enum::SHOP_BUFF::DANCE_TIME_DOWN));
    // Never below one second, which also keeps the division in StageGainGolds sound. A base of 30
    // with a buff of 5 and a stat of 10 gives 15; with a stat of 40 it gives 1.
    return std::max(1.0f, static_cast<float>(seconds) - user.Helper()->GameStats().Get(STATS::QUEST_TIME));
}

BigInteger GameMode::StageGainGolds() {
    const BigInteger base(Table::Const("STAGE_REWARD_BASE") +
                          Table::Const("STAGE_REWARD_PAR1") * static_cast<float>(stageNo));
    BigInteger quest;
    // QuestCoolTime returns 0 without a helper, so this check must come before the division.
    if (Global::Data::User().Helper())
        quest = QuestReward() / BigInteger(QuestCoolTime()) * BigInteger(Table::Const("STAGE_REWARD_PAR2"));
    return base > quest ? base : quest;
}

BigInteger GameMode::GetOffDoubleCost() const {
    return Global::Data::OffRewards().doubleCost;
}

void GameMode::RefreshStats(int charIdx, bool isLevelUp) {
    // The helper is not among the characters that GetPC searches, so its index is compared first.
    // An index that fits nobody on the field changes nothing.
    const bool isHelper = helper && helper->Data()->Idx() == charIdx;
    const Ref<Unit::GameUnit> unit = isHelper ? Ref<Unit::GameUnit>(helper) : ctrlList.GetPC(charIdx);
    if (!unit) return;
    // The helper gets OnLevelUp for grade and skill events too, characters only for a real level
    // up. The stats are reset afterwards in either case.
    if (isHelper || isLevelUp) unit->OnLevelUp();
    unit->ResetStats();
}

void GameMode::PCLevelUpEvent(int charIdx, int, int) {
    RefreshStats(charIdx, true);
}

void GameMode::PCGradeUpEvent(int charIdx, int) {
    RefreshStats(charIdx, false);
}

void GameMode::PCSkillUpEvent(int charIdx, int) {
    RefreshStats(charIdx, false);
}

void GameMode::PCWeaponSwapEvent(int charIdx, int param) {
    // A battle pet with this index comes first and refreshes its skin without using param; only a
    // character equips it as a weapon.
    if (const auto battlePet = ctrlList.GetBattlePet(charIdx).As<Unit::BattlePet>())
        battlePet->Skin();
    else if (const auto character = ctrlList.GetPC(charIdx).As<Unit::PC>())
        character->EquipWeapon(param);
}

}  // namespace App::Game
