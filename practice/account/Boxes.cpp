// How a box opens: its sure rows always come; of the others one is drawn, as many times as the first of them says.
#include "practice/account/Festivals.h"
#include "tables/Tables.h"
#include "tables/lookups/ArmBox.h"
#include "tables/rows/CArms.h"
#include "tables/rows/CArmsBoxStress.h"

namespace Practice {
namespace {

using BoxRow = TBL::Data::CArmsBox;

struct LuckNotes {
    static constexpr const char* PAGE = "luck";
    StringMap<int> unlucky;        // box -> openings since its promised grade last came
    StringMap<RewardList> packed;  // box -> what was put into the next one
    FIELDS(unlucky, packed);
};

// All weapons of the row's grade, and of its hero if it names one, are equally likely.
int DrawWeapon(const BoxRow& row, Dice& dice) {
    std::vector<int> weapons;
    for (const auto [id, arms] : Table::Reader().Arms)
        if (arms.RealGrade() == row.Rarity() && (row.ClassType(0) == 0 || arms.Type() == row.ClassType(0)))
            weapons.push_back(id);
    return weapons.at(dice.Below(0, static_cast<int>(weapons.size())));
}

const BoxRow& DrawRow(const std::vector<BoxRow>& rows, Dice& dice) {
    int total = 0;
    for (const BoxRow& row : rows) total += row.Ratio();
    int roll = dice.Below(0, total);
    for (const BoxRow& row : rows)
        if ((roll -= row.Ratio()) < 0) return row;
    return rows.back();
}

// Weapons always leave as ARMS, the kind that the screens can show.
void Take(const BoxRow& row, Dice& dice, RewardList& out) {
    const int count = dice.Below(row.RewardCountMin(), row.RewardCountMax() + 1);
    const auto add = [&](REWARD_TYPE type, int amount, int value) {
        if (amount > 0) out.push_back(Make<RewardItem>(static_cast<int>(type), amount, value));
    };
    switch (const auto type = static_cast<REWARD_TYPE>(row.EventType())) {
        case REWARD_TYPE::ARMS:
            for (int i = 0; i < count; ++i) add(type, 1, DrawWeapon(row, dice));
            return;
        case REWARD_TYPE::WEAPON: return add(REWARD_TYPE::ARMS, count, row.ClassType(0));
        case REWARD_TYPE::ARMS_BOX: return add(type, count, row.Rarity());
        default: return add(type, count, row.ClassType(0));
    }
}

// Some boxes promise a grade (the column OpenSequence) within so many openings.
TBL::Data::CArmsBoxStress PromiseOf(int boxId) {
    for (const auto [index, row] : Table::Reader().ArmsBoxStress)
        if (row.BoxID() == boxId) return row;
    return {};
}

void OpenOne(int boxId, const std::vector<BoxRow>& rows, Dice& dice, LuckNotes& luck, RewardList& out) {
    std::vector<BoxRow> chances;
    for (const BoxRow& row : rows)
        row.Ratio() >= Table::Ganerate::CERTAIN ? Take(row, dice, out) : chances.push_back(row);
    if (chances.empty()) return;

    const auto promise = PromiseOf(boxId);
    const auto promised = promise ? std::ranges::find(chances, promise.OpenSequence(), &BoxRow::Rarity) : chances.end();
    const bool due = promised != chances.end() && luck.unlucky.GetOr(boxId) >= promise.StressMax() - 1;

    bool kept = false;
    for (int draw = 0; draw < std::max(1, chances.front().RewardCountTotal()); ++draw) {
        const BoxRow& row = draw == 0 && due ? *promised : DrawRow(chances, dice);
        kept |=
            promise && row.EventType() == static_cast<int>(REWARD_TYPE::ARMS) && row.Rarity() == promise.OpenSequence();
        Take(row, dice, out);
    }
    if (promise) luck.unlucky.Set(boxId, kept ? 0 : luck.unlucky.GetOr(boxId) + 1);
}

}  // namespace

RewardList Player::OpenBox(int boxId, int count) {
    const std::vector<BoxRow>* rows = Table::GenData().ArmBox.GetBox(boxId);
    Require(rows, NOT_OWNED);

    RewardList drawn;
    LuckNotes& luck = notes.Page<LuckNotes>();
    for (int i = 0; i < count; ++i) OpenOne(boxId, *rows, dice, luck, drawn);
    std::ranges::copy(luck.packed.GetOr(boxId), std::back_inserter(drawn));
    luck.packed.Remove(boxId);
    Festivals::AddTags(*this, boxId, count, drawn);
    return Grant(drawn);
}

void Player::Pack(int boxId, const Ref<RewardItem>& thing) {
    StringMap<RewardList>& packed = notes.Page<LuckNotes>().packed;
    RewardList things = packed.GetOr(boxId);
    things.push_back(thing);
    packed.Set(boxId, things);
}

}  // namespace Practice
