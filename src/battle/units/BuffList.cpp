/*
 * Holds the buffs of a unit, applies them to its stats and takes them off again. The ApplyBuff
 * methods run through the entries in order and change a running result, so the order counts: 100
 * times 1.5 plus 20 is 170, the other way round 180. Removal goes through RemoveAt, which tells
 * `onRemoved` and gives the entry back to its pool.
 */
#include "battle/units/BuffList.h"

#include "core/enums/BONUS_CALC.h"
#include "engine/base/Numbers.h"

namespace App {
namespace {

// What is added from this value on is a whole number.
constexpr float WHOLE_FROM = 100;

bool Changes(const Buff& entry, Enum::STATS stats) {
    return entry.Desc.StatType() == static_cast<int>(stats);
}

float Amount(const Buff& entry) {
    // Level 1 has the plain value: with 10 and 2 a level, level 4 gives 16.
    return entry.Desc.ApplyValue() + entry.Desc.ApplyLevel() * static_cast<float>(entry.Level - 1);
}

bool Multiplies(const Buff& entry) {
    return entry.Desc.ApplyCalc() == 1 || entry.Desc.ApplyCalc() == 3;
}

bool Adds(const Buff& entry) {
    return entry.Desc.ApplyCalc() == 2 || entry.Desc.ApplyCalc() == 4;
}

double WholePart(const BigInteger& value) {
    return std::trunc(value.ToDouble());
}

int ImmuneOf(const Buff& entry) {
    return entry.Type() == Enum::BUFF_TYPE::BUFF ? entry.Desc.Immune() : 0;
}

}  // namespace

BuffList::~BuffList() {
    // Clear would otherwise call back while the list is being destroyed.
    onRemoved = nullptr;
    Clear();
}

BigInteger BuffList::ApplyBuff(const BigInteger& value, Enum::STATS stats, bool) const {
    BigInteger result = value;
    for (const Ref<Buff>& entry : entries) {
        if (!Changes(*entry, stats)) continue;
        const float amount = Amount(*entry);
        // A negative factor is a cut: -0.3 multiplies by 0.7, and -1 or less gives 0. A positive
        // one is the factor itself. Whether an added amount is rounded depends on the row's value,
        // not on the amount with its level: 99.5 is added as it is, 100.4 as 100.
        if (Multiplies(*entry))
            result *= amount < 0 ? std::max(amount + 1, 0.0f) : amount;
        else if (Adds(*entry) && entry->Desc.ApplyValue() < WHOLE_FROM)
            result += amount;
        else if (Adds(*entry))
            result += ToInt64(std::nearbyint(amount));

        if (entry->BonusCalcType == Enum::BONUS_CALC::ADDED) result += entry->BonusStat;
        // The bonus is a share of the value passed in, not of the running result.
        if (entry->BonusCalcType == Enum::BONUS_CALC::MULTIPLIED) result += value * entry->BonusStat;
    }
    return result;
}

float BuffList::ApplyBuff_FLOAT(Enum::STATS stats, float value) const {
    float result = value;
    for (const Ref<Buff>& entry : entries) {
        if (!Changes(*entry, stats)) continue;
        if (Multiplies(*entry)) result *= Amount(*entry);
        if (Adds(*entry)) result += Amount(*entry);
        // The bonus loses its fraction before it is used: 1.5 times a value of 10 adds 10.
        if (entry->BonusCalcType == Enum::BONUS_CALC::ADDED) result += static_cast<float>(WholePart(entry->BonusStat));
        if (entry->BonusCalcType == Enum::BONUS_CALC::MULTIPLIED)
            result += static_cast<float>(WholePart(entry->BonusStat)) * value;
    }
    return result;
}

int BuffList::ApplyBuff_INT(Enum::STATS stats, int value) const {
    int result = value;
    for (const Ref<Buff>& entry : entries) {
        if (!Changes(*entry, stats)) continue;
        // The amount is rounded before it is applied, so a factor of 1.2 counts as 1.
        const double amount = RoundToInt(Amount(*entry));
        if (Multiplies(*entry)) result = ToInt(result * amount);
        if (Adds(*entry)) result = ToInt(result + amount);
        if (entry->BonusCalcType == Enum::BONUS_CALC::ADDED) result = ToInt(result + WholePart(entry->BonusStat));
        // Here the product is cut, not the bonus: 1.5 times 10 adds 15.
        if (entry->BonusCalcType == Enum::BONUS_CALC::MULTIPLIED)
            result = ToInt(result + WholePart(entry->BonusStat * value));
    }
    return result;
}

int BuffList::ApplyBuffImmune() const {
    // The first entry with one of these three codes decides; other codes are passed over.
    for (const Ref<Buff>& entry : entries)
        if (const int immune = ImmuneOf(*entry); immune == 1 || immune == 2 || immune == 9) return immune;
    return NO_IMMUNE;
}

std::optional<std::vector<int>> BuffList::ApplyBuffImmunes() const {
    // No buffs at all gives nullopt, while buffs without immunity give an empty vector.
    if (entries.empty()) return std::nullopt;
    std::vector<int> immunes;
    for (const Ref<Buff>& entry : entries)
        if (const int immune = ImmuneOf(*entry)) immunes.push_back(immune);
    return immunes;
}

template <class Test>
int BuffList::Find(Test test) const {
    for (int place = 0; place < Count(); ++place)
        if (test(*entries[place])) return place;
    return -1;
}

Ref<Buff> BuffList::FindBuff(int seqNo) const {
    const int place = Find([&](const Buff& entry) { return entry.Index == seqNo; });
    return place < 0 ? nullptr : entries[place];
}

int BuffList::FindBuffGroup(int idx) const {
    return Find([&](const Buff& entry) { return entry.Desc.BuffGroup() == idx; });
}

bool BuffList::FindByIcon(std::string_view name) const {
    return Find([&](const Buff& entry) { return entry.Icon == name; }) >= 0;
}

bool BuffList::Has(Enum::BUFF_TYPE type) const {
    return Find([&](const Buff& entry) { return entry.Type() == type; }) >= 0;
}

void BuffList::RemoveAt(int idx) {
    // The reference keeps the entry alive after the erase. `onRemoved` sees a list without it but
    // can still read its fields, as it returns to the pool only afterwards.
    const Ref<Buff> entry = entries.at(idx);
    entries.erase(entries.begin() + idx);
    if (onRemoved) Guard("end of a buff", [&] { onRemoved(*entry); });
    if (auto* pool = ServiceIfMade<Core::Pool<Buff>>()) pool->ReleaseObject(entry);
}

void BuffList::Clear() {
    while (!entries.empty()) RemoveAt(0);
}

template <class Test>
void BuffList::RemoveAll(Test test) {
    // Each removal shifts the places behind it, so the search begins again from the front.
    for (int place; (place = Find(test)) >= 0;) RemoveAt(place);
}

void BuffList::RemoveSkillApply(int skill) {
    // 0 would match each entry whose `Skill` is 0, so it removes nothing.
    if (skill != 0) RemoveAll([&](const Buff& entry) { return entry.Skill == skill; });
}

void BuffList::RemoveSkillApplyByDispel(int seqNo) {
    RemoveAll([&](const Buff& entry) { return entry.Index == seqNo; });
}

void BuffList::DeleteBuffs(Enum::BUFF_TYPE type) {
    // The first entry of the type names a skill, and all entries with the same `Skill` go,
    // whatever their type. Timed entries share TIMED and so go together. The skill is copied,
    // because its entry is removed on the way.
    for (int place; (place = Find([&](const Buff& entry) { return entry.Type() == type; })) >= 0;)
        RemoveAll([skill = entries[place]->Skill](const Buff& entry) { return entry.Skill == skill; });
}

}  // namespace App
