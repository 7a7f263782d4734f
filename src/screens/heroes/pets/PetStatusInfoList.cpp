/*
 * Lists the stats that one pet's outfit gives to others than the pet itself. Init walks a fixed
 * order of stats, lets ValueOf sum each one from the account's game stats, and keeps those above
 * zero as lines. With nothing to list, the scroll view gives way to a notice that says why.
 */
#include "screens/heroes/pets/PetStatusInfoList.h"

#include "engine/draw/Label.h"
#include "engine/widgets/ScrollView.h"
#include "engine/widgets/TableLayout.h"
#include "model/user/User.h"
#include "net/records/GameStatsResult.h"
#include "screens/heroes/StatLine.h"
#include "screens/party/HeroFaces.h"
#include "ui/widgets/Rows.h"

DESCRIBE(PetStatusInfoList) {
    FIELD(scrollView, table, partyStatGrid, face, NoneEquip, noneEquipLabel, line);
}

namespace {

using App::Enum::STAT_TARGET;
using App::Enum::STATS;

// What the pet's outfit gives others than itself.
float ValueOf(const App::Game::GameStatsResult::Weapon& outfit, STATS stat) {
    // Two sources add up: the collection, keyed by target, and the equipped pieces. With GROUP
    // attack 2 in the collection, a GROUP piece of 5 and a UNIT piece of 3, the sum is 7.
    float sum = 0;
    for (const auto& [target, stats] : outfit.collection)
        if (target != STAT_TARGET::UNIT) sum += stats.Get(stat);
    for (const auto& piece : outfit.equip)
        if (piece.Target != STAT_TARGET::UNIT && piece.Type == stat) sum += piece.Value;
    return sum;
}

std::vector<STATS> StatsOfPets() {
    // The order here is the order of the lines on the page.
    const auto party = StatLine::ForParty();
    std::vector<STATS> stats(party.begin(), party.end());
    using enum STATS;
    stats.insert(stats.end(), {POISON, CAVE_DASH_GAIN_UP, CAVE_DASH_REDUCTION, CAVE_MOVE_PER_SEC});
    return stats;
}

}  // namespace

void PetStatusInfoList::Init(int charIdx) {
    App::Data::User& user = Global::Data::User();
    const auto result = user.GetGameStats();
    // Null when the stats hold no entry for this pet; each value then counts as 0 and the notice
    // appears.
    const auto* outfit = result->weaponMap().Find(charIdx);
    std::vector<std::pair<STATS, float>> given;
    for (const STATS stat : StatsOfPets())
        if (const float value = outfit ? ValueOf(*outfit, stat) : 0; value > 0) given.emplace_back(stat, value);

    const auto lines = Rows<StatLine>(partyStatGrid, line, given.size());
    for (size_t i = 0; i < lines.size(); ++i) lines[i]->SetForParty(given[i].first, given[i].second);
    HeroFaces::ShowLarge(*face, HeroFaces::IconOf(charIdx));
    // The table is laid out after its rows are filled, and the scroll position is reset after
    // that, so that it fits the new height.
    table->Reposition();
    scrollView->GetNode()->SetActive(!given.empty());
    scrollView->ResetPosition();
    NoneEquip->SetActive(given.empty());
    // An owned pet lacks an outfit that gives something; otherwise the pet itself is what is
    // missing.
    noneEquipLabel->SetKey(user.BattlePetInven().Contains(charIdx) ? "UI_None_Equip" : "UI_None_Battlepet");
}
