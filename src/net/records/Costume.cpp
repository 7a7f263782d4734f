/*
 * Answers which costumes are owned and for how long, by comparing each expiry second with the
 * current one, and stores or renews them.
 */
#include "net/records/Costume.h"

#include "core/time/CUtils.h"
#include "tables/Tables.h"
#include "tables/rows/CCostume.h"
#include "tables/texts/TimeLeft.h"

namespace App::Net {

FIELDS_OF(Costume, idx, ttl, buyDate);

bool CostumeMap::IsValiate(int idx) const {
    const Ref<Costume> costume = GetOr(idx);
    return costume && Global::Utils().Secs() < costume->ttl;
}

std::string CostumeMap::GetRemainDay(int idx) const {
    constexpr int largestUnit = 2;
    const Ref<Costume> costume = GetOr(idx);
    const int64_t now = Global::Utils().Secs();
    if (!costume || costume->ttl < now) return {};
    return Util::ConvertSecToTimeTypeString(costume->ttl - now, largestUnit);
}

void CostumeMap::Set(const Ref<Costume>& costume) {
    // The owned object is changed in place, so whoever holds a Ref to it sees the new dates;
    // otherwise the caller's own object goes into the map.
    if (const Ref<Costume> owned = GetOr(costume->idx)) {
        owned->ttl = costume->ttl;
        owned->buyDate = costume->buyDate;
    } else {
        Add(costume->idx, costume);
    }
}

std::vector<int> CostumeMap::CreateCostumeList(int charIdx) const {
    std::vector<int> ids;
    for (const auto& [key, costume] : *this) {
        const auto row = Table::Reader().Costume.Find(costume->idx);
        // Ids without a table row are left out, while expired costumes are still listed.
        if (row && row.Character() == charIdx) ids.push_back(costume->idx);
    }
    return ids;
}

}  // namespace App::Net
