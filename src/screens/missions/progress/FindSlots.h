#pragma once

#include "net/records/RewardList.h"
#include "ui/widgets/CommonItem.h"
#include "ui/widgets/Rows.h"

// A slot for each thing that a party has found, and so many more. They may wait hidden, to be put in one by one.
inline std::vector<Ref<CommonItem>> FindSlots(const Ref<Node>& grid, const App::Net::RewardList& finds,
                                              bool waits = false, size_t more = 0) {
    const auto slots = Rows<CommonItem>(grid, Template::Find("UI/Common/CommonItem1"), finds.size() + more);
    for (size_t i = 0; i < finds.size(); ++i)
        slots[i]->Init(static_cast<App::Enum::REWARD_TYPE>(finds[i]->type), finds[i]->value, finds[i]->count,
                       static_cast<int>(i), waits);
    return slots;
}
