/*
 * Ranks characters by amount and puts one row into each slot. SetData clears the old rows, sums up
 * all amounts and only then makes the new rows, since each row is given the total beside its own
 * amount.
 */
#include "screens/ranks/DamageRankContainer.h"

#include "engine/content/Template.h"
#include "screens/ranks/ResultRankItem.h"
#include "ui/widgets/Rows.h"

DESCRIBE(DamageRankContainer) {
    FIELD(itemSlots);
}

namespace {

using enum App::Enum::GAME_MODE;

// The row of a mode's list; none for the modes that rank nobody.
Template RowOf(App::Enum::GAME_MODE mode) {
    switch (mode) {
        case RAID:
        case CAPSULEKINGDOM: return Template::Find("UI/Raid/RaidResultDamageItem");
        case MINE_DEFENCE:
        case CAVE: return Template::Find("UI/MineDefense/ResultRankItem");
        default: return {};
    }
}

}  // namespace

void DamageRankContainer::SetData(App::Enum::GAME_MODE mode, const OrderedMap<int, BigInteger>& amounts) {
    Release();
    const Template row = RowOf(mode);
    // A mode without a row leaves the container empty and the total at 0.
    if (!row) return;

    std::vector<std::pair<int, BigInteger>> ranked;
    for (const auto& [charIdx, amount] : amounts) {
        ranked.emplace_back(charIdx, amount);
        total += amount;
    }
    // Being stable, the sort keeps equal amounts in the order they were handed over.
    std::ranges::stable_sort(ranked, std::greater(), &std::pair<int, BigInteger>::second);
    for (const auto& [charIdx, amount] : ranked) {
        const size_t place = rankItems.size();
        // Characters beyond the last slot get no row, yet their amounts are in the total.
        if (place == itemSlots.size()) break;
        rankItems.push_back(Rows<ResultRankItem>(itemSlots[place], row, 1).front());
        Guard("a place in the result",
              [&] { rankItems[place]->Init(charIdx, static_cast<int>(place) + 1, amount, total); });
    }
}

void DamageRankContainer::Release() {
    for (const Ref<Node>& slot : itemSlots) ShowRows(slot, {});
    rankItems.clear();
    total = 0;
}

void DamageRankContainer::PlayAnimation(int place) {
    // The animation may call for more places than were filled; those calls do nothing.
    if (place < std::ssize(rankItems)) rankItems[place]->PlayAnimation();
}
