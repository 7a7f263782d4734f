/*
 * Matches the wanted templates by name with the rows a list already has, reusing each row at most
 * once.
 */
#include "ui/widgets/Rows.h"

#include "engine/widgets/Arranger.h"

std::vector<Ref<Node>> ShowRows(const Ref<Node>& list, const std::vector<Template>& patterns) {
    std::vector<Ref<Node>> spare = list->Children(), rows;
    for (const Template& pattern : patterns) {
        const auto old = std::ranges::find_if(spare, [&](auto& row) { return row->Name() == pattern.Name(); });
        const int place = static_cast<int>(rows.size());
        rows.push_back(old == spare.end() ? pattern.Instantiate(list) : *old);
        if (old != spare.end()) spare.erase(old);
        // Places up to here are settled, so the sibling index equals the number of rows before it.
        // Moving is skipped for a row that already stands right.
        if (list->ChildAt(place) != rows.back()) rows.back()->SetSiblingIndex(place);
        rows.back()->SetActive(true);
    }
    for (const Ref<Node>& row : spare) row->SetActive(false);
    if (const Ref<Arranger> arranger = list->Get<Arranger>()) arranger->Reposition();
    return rows;
}

std::vector<Ref<Node>> ShowRows(const Ref<Node>& list, const Template& pattern, size_t count) {
    return ShowRows(list, std::vector(count, pattern));
}
