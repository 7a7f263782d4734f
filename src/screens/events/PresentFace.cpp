/*
 * Turns a reward into an icon name, a name and an amount, then draws them. One `Of` starts from a
 * plain type, id and count, the other from a row of a box, where chance and range matter too; the
 * second borrows from the first for weapons and coins. `Show` needs only the finished strings and
 * `isFace`, which picks the atlas.
 */
#include "screens/events/PresentFace.h"

#include "engine/draw/Label.h"
#include "screens/party/HeroFaces.h"
#include "tables/Tables.h"
#include "tables/lookups/ArmBox.h"
#include "tables/lookups/ArmsBoxDesc.h"
#include "tables/rows/CArms.h"
#include "tables/rows/CCostume.h"
#include "tables/rows/CEventCoinDesc.h"
#include "ui/helpers/Icons.h"
#include "ui/helpers/RewardNames.h"

using App::Enum::REWARD_TYPE;

namespace {

bool IsWeapon(REWARD_TYPE type) {
    return type == REWARD_TYPE::ARMS || type == REWARD_TYPE::WEAPON;
}

// Event coins are called as their table says; empty for all else.
std::string CoinName(REWARD_TYPE type) {
    // The number of the reward type is itself the key in this table.
    const auto row = Table::Reader().EventCoinDesc.Find(static_cast<int>(type));
    return row ? row.Name() : "";
}

// What may be missing tells how likely it is.
std::string AmountIn(const TBL::Data::CArmsBox& row) {
    // Below CERTAIN the chance is shown in place of the count. Otherwise a range of 5 to 5 gives
    // "x5" and one of 5 to 10 gives "x5~x10".
    if (row.Ratio() < Table::Ganerate::CERTAIN) return Util::GetProbByArmsBoxData(row) + "%";
    const int least = row.RewardCountMin(), most = row.RewardCountMax();
    return least == most ? Text::Format("x{0:n0}", most) : Text::Format("x{0:n0}~x{1:n0}", least, most);
}

}  // namespace

// What `id` points to depends on the type: a row of Arms, ArmsBoxDesc or Costume. For all other
// types it is not used.
PresentFace PresentFace::Of(REWARD_TYPE type, int id, int count) {
    PresentFace face{.amount = Text::Format("x{0:n0}", count)};
    if (IsWeapon(type)) {
        const auto weapon = Table::Reader().Arms[id];
        face.icon = Util::GetRewardTypeShopIconName(type, weapon.RealGrade());
        face.name = weapon.Name();
    } else if (type == REWARD_TYPE::ARMS_BOX) {
        const auto box = Table::GenData().ArmsBoxDesc[id];
        face.icon = box ? box.IconSprite() : "";
        face.name = box ? Util::OneLine(box.Name()) : "";
    } else if (type == REWARD_TYPE::COSTUME) {
        const auto costume = Table::Reader().Costume[id];
        // This replaces the whole face, so the amount set above is dropped and a costume shows
        // none.
        face = {.icon = costume.CharacterIcon(), .name = Util::OneLine(costume.Name()), .isFace = true};
    } else {
        const std::string coin = CoinName(type);
        face.icon = Util::GetRewardTypeShopIconName(type);
        face.name = coin.empty() ? Util::GetRewardNameUIText(type) : coin;
    }
    return face;
}

PresentFace PresentFace::Of(const TBL::Data::CArmsBox& row) {
    const auto type = static_cast<REWARD_TYPE>(row.EventType());
    PresentFace face{.amount = AmountIn(row)};
    // Here ARMS stands for a grade, not for one weapon: Rarity gives both icon and name. WEAPON
    // below names a single weapon by its id.
    if (type == REWARD_TYPE::ARMS) {
        face.icon = Util::GetRewardTypeShopIconName(type, row.Rarity());
        face.name = Util::GetWeaponGradeName(row.Rarity());
    } else if (type == REWARD_TYPE::WEAPON || !CoinName(type).empty()) {
        // Only icon and name are taken over; the count of 1 is a filler, and the amount stays the
        // one from AmountIn.
        const PresentFace one = Of(type, row.ClassType(0), 1);
        face.icon = one.icon;
        face.name = one.name;
    } else if (type == REWARD_TYPE::ARMS_BOX) {
        face.icon = Table::GenData().ArmsBoxDesc[row.Rarity()].IconSprite();
        face.name = Util::OneLine(Util::GetNameByArmsBoxData(row));
    } else {
        face.icon = Util::GetRewardTypeShopIconName(Util::GetRewardTypeByArmsBoxData(row), row, row.Rarity());
        face.name = Util::GetNameByArmsBoxData(row);
    }
    return face;
}

void PresentFace::Show(Sprite& picture, Label& nameLabel, Label& amountLabel) const {
    if (isFace)
        HeroFaces::ShowCommon(picture, icon);
    else
        picture.SetSprite("Atlas/Common/Shop Icon", icon);
    nameLabel.SetText(name);
    amountLabel.SetText(amount);
}
