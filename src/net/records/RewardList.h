#pragma once

#include <optional>
#include <string>
#include <vector>

#include "core/json/Record.h"
#include "tables/rows/CArmsBox.h"

namespace App::Net {

// One thing that the server grants.
struct RewardItem : Core::Record {
    int type = 0;  // a REWARD_TYPE
    int count = 0;
    int value = 0;                       // the id of the box, weapon, character ...
    std::optional<std::string> _result;  // JSON of the player's record after the reward
    HAS_FIELDS;

    RewardItem() = default;
    RewardItem(int type, int count, int value) : type(type), count(count), value(value) {}

    void CleanUp() { type = count = value = 0; }

    // Names the box row this entry stands for, which gives it its place among opened boxes.
    void SetTag(const TBL::Data::CArmsBox& row);
    // -1, 0 or 1 by the rows' OpenSequence. Entries without a row come first and are equal among themselves.
    int CompareTo(const RewardItem& other) const;

private:
    std::optional<int> openSequence;
};

// What a reply grants. A list that the reply leaves out is empty.
struct RewardList : std::vector<Ref<RewardItem>> {
    using vector::vector;

    // Into the order of `RewardItem::CompareTo`; equal entries keep theirs.
    void Sort();
};

// What the `_result` of a box entry holds.
struct RewardBox : Core::Record {
    int idx = 0;
    int count = 0;  // boxes won
    int total = 0;  // boxes held now, 0 when not given
    HAS_FIELDS;
};

}  // namespace App::Net
