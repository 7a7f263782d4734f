/*
 * Tells how many mythic weapons a hero's materials allow, and books the replies to forging and to
 * turning weapons into dust. ForgeStock is a snapshot taken when it is built, so it must be built
 * anew after a Take has changed dust or karma.
 */
#include "model/rules/Forge.h"

#include "model/rules/ArmBox.h"
#include "model/units/Growth.h"
#include "model/user/User.h"
#include "tables/Tables.h"
#include "tables/rows/CCharacter.h"

namespace App::Data {

using Enum::ASSET;
using Global::Data::User;

namespace {

// How often a price can be paid. What costs nothing sets no limit.
int Times(const BigInteger& stock, int price) {
    constexpr int MOST = std::numeric_limits<int>::max();
    // The quotient is capped while it is still a BigInteger, so a huge stock cannot overflow the
    // int. A stock of 250 at a price of 100 gives 2.
    return price > 0 ? (stock / BigInteger(price)).min(MOST).IntValue() : MOST;
}

void TakeCopies(const Net::WeaponItem& left) {
    // The reply holds the copies left, so the count is replaced, not reduced. A weapon missing
    // from the inventory is skipped.
    if (const auto weapon = User().WeaponInven().GetOr(left.Idx())) weapon->SetCount(left.Count());
}

}  // namespace

// Members are initialised in the order of their declaration, so karmaKind must stay declared
// before karma, which reads it.
ForgeStock::ForgeStock(int hero)
    : karmaKind(KarmaOf(hero)),
      dust(User().GetDustAmount(hero)),
      dustForOne(Table::ConstInt("MythArms_ReqMagicDust")),
      karma(User().Assets()[karmaKind]->Value()),
      karmaForOne(Table::ConstInt("MythArms_ReqMagicStone")) {}

int ForgeStock::Forges() const {
    // The scarcer material decides: dust for 2 and karma for 5 give 2.
    return std::min(Times(dust, dustForOne), Times(karma, karmaForOne));
}

void Take(const Net::ObtainMythWeapon::Ack& ack) {
    User().SetDustInfo(ack.characterIdx, ack.remainDust);
    Global::Box::Arms().ApplyRewardList(ack.rewardList);
    // Either balance may be absent from the reply.
    for (const Ref<Net::Asset>& balance : {ack.remainKarma, ack.remainKarmaPiece})
        if (balance) User().Assets().ApplyRemain({balance});
}

void Take(const Net::ObtainMagicDust::Ack& ack) {
    TakeCopies(*ack.weapon);
    User().SetDustInfo(ack.characterIdx, ack.remainDust);
}

void Take(const Net::ObtainMagicDustAll::Ack& ack) {
    for (const Ref<Net::WeaponItem>& weapon : ack.weapons) TakeCopies(*weapon);
    User().SetDustInfo(ack.characterIdx, ack.remainDust);
}

}  // namespace App::Data
