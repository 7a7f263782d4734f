#include "ui/views/WeaponItem.h"

#include "core/json/NJson.h"
#include "model/user/User.h"
#include "net/connection/ApiTrans.h"
#include "net/operations/Weapons.h"
#include "tables/Tables.h"
#include "tables/rows/CArmsLvUp.h"
#include "tables/rows/CArmsTranscendence.h"

namespace App::UI {

using Enum::ASSET;
using Global::Data::User;

WeaponItem::WeaponItem(const Net::WeaponItem& item) : id(Table::Reader().Arms[item.Idx()].ID()) {}

TBL::Data::CArms WeaponItem::Desc() const {
    return Table::Reader().Arms[id];
}

Ref<Net::WeaponItem> WeaponItem::Base() const {
    return User().WeaponInven().GetOr(id);
}

int WeaponItem::GetLevelUpCost() const {
    return Table::Reader().ArmsLvUp[GetGrade()].StoneCost(Base()->Level() - 1);
}

int WeaponItem::GetLevelUpItemCount() const {
    const auto prices = Table::Reader().ArmsLvUp.Find(GetGrade());
    return prices && Base() ? prices.ArmsCost(Base()->Level() - 1) : 0;
}

bool WeaponItem::isMaxLv(int level) const {
    return level >= Table::Reader().ArmsLvUp[GetGrade()].LvCap(Base()->Grade());
}

bool WeaponItem::isMaxTransGrade() const {
    return Base()->Grade() >= Table::Reader().ArmsTranscendence[GetGrade()].TypeLength();
}

bool WeaponItem::levelUp(int idx, Action nextLvlUpAction, bool isPetWeapon) {
    const int stones = GetLevelUpCost(), copies = GetLevelUpItemCount();
    if (stones == 0 || !User().Assets()[isPetWeapon ? ASSET::CAVE_STONE : ASSET::STONE]->CheckCost(stones))
        return false;
    if (copies == 0 || Base()->Count() < copies) return false;

    // The reply holds the view, since the cache may be dropped before it comes.
    ApiTrans::Inst().PushSync(Make<Net::WeaponLevelUp::Req>(idx, Base()->Level(), std::to_string(stones), copies),
                              [view = Ref(this), next = std::move(nextLvlUpAction)](
                                  const std::string& result, const std::string& reply, const Ref<Net::ReqBase>&) {
                                  Guard("WeaponItem.OnWeaponLvUp", [&] { view->OnWeaponLvUp(result, reply, next); });
                              });
    return true;
}

void WeaponItem::OnWeaponLvUp(const std::string& result, const std::string& reply, const Action& nextLvlUp) {
    if (result != "success") throw GameError(result);
    const auto ack = NJson::Decode<Net::WeaponLevelUp::Ack>(reply);
    Base()->SetLevel(ack->weapon->Level());
    Base()->SetCount(ack->weapon->Count());
    User().Assets()[ack->stone->idx]->SetCost(ack->stone->value);

    // The follow-up still sees the old karma pieces, and must not cost the new ones by failing.
    Guard("WeaponItem.nextLvlUp", [&] { nextLvlUp(); });
    if (ack->remainKaramPiece) User().Assets()[ASSET::KARMA_PIECE]->SetCost(ack->remainKaramPiece->value);
}

}  // namespace App::UI
