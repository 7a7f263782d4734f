/*
 * Raises units in two stages: LevelUpCheck gathers levels and their total cost in one shared
 * pending item, and LevelUp then applies, pays and reports them in one go.
 */
#include "ui/views/Unit.h"

#include "core/links/Application.h"
#include "model/user/User.h"
#include "net/operations/AssetApplyGold.h"
#include "tables/Manager.h"
#include "tables/Tables.h"

namespace App::UI {

namespace {

using Enum::ASSET;

struct Pending {
    std::optional<Unit::Item> item;
};

float LevelCap() {
    return Table::ConstInt("CHAR_MAX_LEVEL") + Global::Data::User().GetPlayerReadStats()[Enum::STATS::MAX_CHAR_LV];
}

}  // namespace

// `level` is the level to be reached, so a cap of 100 admits 100 and refuses 101. Each call adds
// one level's cost, so levels must be probed in sequence without repeats. A refusal keeps what was
// gathered before.
bool Unit::LevelUpCheck(int charIdx, int level) {
    std::optional<Item>& item = Service<Pending>().item;
    if (item && item->idx != charIdx) return false;
    if (level - 1 >= LevelCap()) return false;

    BigInteger needed = GetLevelUpCost(level - 1);
    if (item) needed += item->cost;
    if (!Global::Data::User().Assets()[ASSET::GOLD]->CheckCost(needed)) return false;
    item = Item{charIdx, level, needed};
    return true;
}

void Unit::LevelUp() {
    // Taken out first: listeners may probe again, and a failure must not leave it behind.
    const std::optional<Item> item = std::exchange(Service<Pending>().item, std::nullopt);
    if (!item) return;

    SetLevel(*item);
    const BigInteger delta = -item->cost;
    Global::Data::User().Assets()[ASSET::GOLD]->Calculator(delta);
    Net::AssetApplyGold::Inst().Add(Net::AssetApplyGold::Req::Action::LEVEL_UP, item->idx, delta.ToNet(), item->level);
    Core::Application::Inst().OnPcLevelUp();
}

void Unit::DropPendingLevelUp() {
    Service<Pending>().item.reset();
}

// A battle pet has no iBase to read; any other unit must be owned.
BigInteger Unit::GetLevelUpCost() const {
    return isbattlepet ? 0 : GetLevelUpCost(iBase->Level());
}

bool Unit::GradeUp(int, int grade) const {
    const BigInteger cost = Table::Manager::Inst().GetGradeCost(grade);
    return cost != -1 && Global::Data::User().Assets()[ASSET::KARMA]->CheckCost(cost);
}

}  // namespace App::UI
