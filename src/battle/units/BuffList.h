#pragma once

#include <functional>
#include <optional>
#include <string_view>
#include <vector>

#include "battle/units/Buff.h"
#include "core/enums/STATS.h"

namespace App {

// A unit's buffs in the order they came, and the arithmetic that folds them into a stat. Whatever leaves the list goes
// back to the pool.
class BuffList {
public:
    static constexpr int NO_IMMUNE = -100;

    BuffList() = default;
    BuffList(const BuffList&) = delete;
    BuffList& operator=(const BuffList&) = delete;
    ~BuffList();

    int Count() const { return static_cast<int>(entries.size()); }
    bool IsEmpty() const { return entries.empty(); }
    const Ref<Buff>& operator[](int index) const { return entries.at(index); }
    auto begin() const { return entries.begin(); }
    auto end() const { return entries.end(); }

    // Products and sums follow each other in the order of the list.
    BigInteger ApplyBuff(const BigInteger& value, Enum::STATS stats, bool bOut = false) const;
    float ApplyBuff_FLOAT(Enum::STATS stats, float value) const;
    int ApplyBuff_INT(Enum::STATS stats, int value) const;

    // The first of the immune values 1, 2 and 9, else NO_IMMUNE.
    int ApplyBuffImmune() const;
    // All immune values; none for an empty list.
    std::optional<std::vector<int>> ApplyBuffImmunes() const;

    Ref<Buff> FindBuff(int seqNo) const;
    // The place in the list, or -1.
    int FindBuffGroup(int idx) const;
    bool FindByIcon(std::string_view name) const;
    bool Has(Enum::BUFF_TYPE type) const;

    void Add(Ref<Buff> entry) { entries.push_back(std::move(entry)); }
    void RemoveAt(int idx);
    void Clear();
    // Buffs that the modes gave are bound to skill 0, which is no skill: they stay.
    void RemoveSkillApply(int skill);
    void RemoveSkillApplyByDispel(int seqNo);
    // Each entry of the type takes all with it that are bound like it: a timed one all timed ones.
    void DeleteBuffs(Enum::BUFF_TYPE type);

    // Hears of each entry once it is out of the list and before it is cleaned, to undo what it did.
    std::function<void(const Buff&)> onRemoved;

private:
    template <class Test>
    int Find(Test test) const;
    template <class Test>
    void RemoveAll(Test test);

    std::vector<Ref<Buff>> entries;
};

}  // namespace App
