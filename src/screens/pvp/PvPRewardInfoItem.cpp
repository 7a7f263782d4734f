/*
 * Fills one row of the reward list, either for a whole range of ranks or for a single given rank.
 * Both Init versions set the rank text and then share SetRewardItem. There rewards, icons and
 * costs are read by the same slot number: coins, diamonds, then boxes.
 */
#include "screens/pvp/PvPRewardInfoItem.h"

#include "engine/base/Text.h"
#include "engine/draw/Label.h"
#include "engine/draw/Sprite.h"
#include "tables/Tables.h"
#include "tables/lookups/ArmsBoxDesc.h"

DESCRIBE(PvPRewardInfoItem) {
    FIELD(lbRanking, rewards, icons, costs);
}

namespace {

constexpr int ONE_PLACE = 40, MANY_PLACES = 32;  // sizes of the letters
// As the upper end of a range this means that it is open, and the text stops after the tilde: "101
// ~ ".
constexpr int NO_LAST = 99999;
constexpr int COINS = 0, DIAMONDS = 1, FIRST_BOX = 2;

}  // namespace

void PvPRewardInfoItem::Init(const TBL::Data::CPvPReward& row) {
    if (row.RankMin() == row.RankMax())
        SetRank(Text::Of(row.RankMin()), ONE_PLACE);
    else
        SetRank(Text::Format("{0} ~ {1}", row.RankMin(), row.RankMax() == NO_LAST ? "" : Text::Of(row.RankMax())),
                MANY_PLACES);
    SetRewardItem(row);
}

void PvPRewardInfoItem::Init(const TBL::Data::CPvPReward& row, int ranking) {
    SetRank(Text::Of(ranking), ONE_PLACE);
    SetRewardItem(row);
}

void PvPRewardInfoItem::SetRank(const std::string& text, int size) {
    lbRanking->SetFontSize(size);
    lbRanking->SetText(text);
}

void PvPRewardInfoItem::SetRewardItem(const TBL::Data::CPvPReward& row) {
    costs.at(COINS)->SetText(Text::Format("X {0:n0}", row.RewardPvPCoin()));
    costs.at(DIAMONDS)->SetText(Text::Format("X {0:n0}", row.RewardGem()));
    for (int slot = FIRST_BOX; slot < std::ssize(rewards); ++slot) {
        // Slot 2 shows box 0 and slot 3 box 1. A slot beyond the row's boxes gets ID 0.
        const int box = slot - FIRST_BOX, id = box < row.RewardBoxLength() ? row.RewardBox(box) : 0;
        // ID 0 gives an empty description without a lookup, and an empty description hides the
        // slot.
        const auto desc = id == 0 ? TBL::Data::CArmsBoxDesc() : Table::GenData().ArmsBoxDesc[id];
        rewards[slot]->SetActive(static_cast<bool>(desc));
        if (!desc) continue;
        icons.at(slot)->SetSpriteName(desc.SmallIconSprite());
        costs.at(slot)->SetText(Text::Format("X {0}", row.RewardBoxCount(box)));
    }
}
