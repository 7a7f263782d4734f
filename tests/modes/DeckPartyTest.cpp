/*
 * Checks whose gear DeckParty hands to a battle: that of the deck saved for a slot, the hero's
 * own, or the rival's. Each test fills the user's data first and then looks units up through a
 * newly built DeckParty, so every lookup sees the data as it stands at that moment.
 */
#include "modes/common/DeckParty.h"

#include "model/units/ModePC.h"
#include "net/operations/PvPMatches.h"
#include "net/records/Deck.h"
#include "tests/support/UserTest.h"

namespace {
using App::Data::Raid;
using App::Enum::DECK_SLOT;
using App::Enum::UNIT_GROUP;
using App::Game::DeckParty;

TEST_F(UserTest, ASavedDeckArmsWhomItNamesAndTheOthersKeepTheirOwn) {
    Prepare([](Practice::Player& player) {
        for (const int idx : {1001, 1002}) {
            player.Grant(App::Enum::REWARD_TYPE::CHARACTER, 1, idx);
            // Each hero wears a weapon numbered like itself, so a result of 1002 can only be its
            // own gear and 2003 only that of the deck.
            player.Hero(idx)->weapon = idx;
        }
    });
    const auto weaponOf = [](int idx) { return DeckParty(DECK_SLOT::RAID).Find<Raid>(idx)->Weapon(); };
    EXPECT_EQ(weaponOf(1002), 1002);

    const auto gear = Make<App::Net::Deck::EquipInfo>();
    gear->weaponIdx = 2003;
    gear->holyWeaponIdx = 2004;
    const auto deck = Make<App::Net::Deck>();
    deck->items.Add(1002, gear);
    user.AddDeck(static_cast<int>(DECK_SLOT::RAID), deck);
    EXPECT_EQ(weaponOf(1001), 1001);
    EXPECT_EQ(weaponOf(1002), 2003);
    EXPECT_EQ(DeckParty(DECK_SLOT::RAID).Find<Raid>(1002)->HolyWeapon(), 2004);
    // The deck was filed under RAID alone, so the same hero still carries its own weapon in the
    // mine.
    EXPECT_EQ(DeckParty(DECK_SLOT::MINE).Find<App::Data::MineDefence>(1002)->Weapon(), 1002);
    EXPECT_FALSE(DeckParty(DECK_SLOT::RAID).Find<Raid>(1009));
}

// The skill of a mythic weapon grows with it.
TEST_F(UserTest, ARivalsWeaponHasTheLevelThatTheRivalGaveIt) {
    const auto own = [](const Ref<App::Net::Account>& account, int level) {
        account->weaponInven.Set(1007, Make<App::Net::WeaponItem>(1007, level, 1));
    };
    user.pvpInfo = Make<App::Net::PvPGameStartAck>();
    // The rival needs an account record of its own. With a shared one, the second call of own
    // would overwrite level 5 with 20 and both sides would read 20.
    user.pvpInfo->account = FetchAccount();
    own(account, 5);
    own(user.pvpInfo->account, 20);
    const auto stats = user.GetGameStats();
    const auto levelOf = [&](UNIT_GROUP side) {
        return DeckParty(account, DECK_SLOT::PVP, stats).Find<App::Data::PvP>(1001, side)->WeaponLevel(1007);
    };
    EXPECT_EQ(levelOf(UNIT_GROUP::PLAYER), 5);
    EXPECT_EQ(levelOf(UNIT_GROUP::ENEMY), 20);
}

}  // namespace
