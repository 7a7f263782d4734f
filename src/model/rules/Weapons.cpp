#include "model/rules/Weapons.h"

#include "core/enums/DECK_SLOT.h"
#include "core/enums/HELPER.h"
#include "model/rules/GameStats.h"
#include "model/user/User.h"
#include "tables/GenerateData.h"
#include "tables/Tables.h"
#include "tables/rows/CArms.h"
#include "tables/rows/CArmsTranscendence.h"

namespace App::Data {

using Enum::ASSET;
using Global::Data::User;

namespace {

// That names everybody, also the helper, who is in no team.
bool IsSavedByPlayer(const Net::Account& account, const Net::Deck& deck) {
    return std::ranges::any_of(account.helpers, [&](const auto& helper) { return deck.items.Contains(helper.first); });
}

}  // namespace

int OwnerOf(const TBL::Data::CArms& weapon) {
    const bool isHelpers = weapon.Type() == Enum::HELPER::UNIT_TYPE;
    return (isHelpers ? Table::GenData().HelperType : Table::GenData().CharType).GetOr(weapon.Type());
}

bool CanTranscend(const Net::WeaponItem& weapon) {
    const auto row = Table::Reader().Arms.Find(weapon.Idx());
    const auto steps = row ? Table::Reader().ArmsTranscendence.Find(row.Grade()) : TBL::Data::CArmsTranscendence();
    return steps && weapon.Grade() < Table::ConstInt("Transcendence_Max");
}

void MakeDuelDeck(Net::Account& account) {
    constexpr int DUELS = static_cast<int>(Enum::DECK_SLOT::PVP);
    const Ref<Net::Deck> before = account.decks.GetOr(DUELS);
    if (account.pvp->team.empty() || (before && IsSavedByPlayer(account, *before))) return;
    account.decks.Add(DUELS, Make<Net::Deck>());
}

float ReturnBonus() {
    constexpr int RETURNS = static_cast<int>(Enum::DECK_SLOT::RETURN);
    const auto bonusOf = [](int deck) {
        return Game::GameStats::Calculate(User().data, deck)->account.Get(Enum::STATS::REBIRTH_REWARD);
    };
    const float worn = bonusOf(0);
    return User().Decks().Contains(RETURNS) ? std::max(worn, bonusOf(RETURNS)) : worn;
}

void Take(const Net::WeaponLevelUp::Ack& ack) {
    const Ref<Net::WeaponItem>& weapon = User().WeaponInven()[ack.weapon->Idx()];
    weapon->SetLevel(ack.weapon->Level());
    weapon->SetCount(ack.weapon->Count());
    User().Assets()[ack.stone->idx]->SetCost(ack.stone->value);
    if (ack.remainKaramPiece) User().Assets()[ASSET::KARMA_PIECE]->SetCost(ack.remainKaramPiece->value);
}

}  // namespace App::Data
