/*
 * Follows rewards from the practice server into the client's account: characters, helpers,
 * weapons, battle pets, pets, boxes, tickets and shop items. Grant books a reward on the server
 * and hands the resulting entries to the client, so a test can compare the client with
 * FetchAccount or with what a Reload brings back. Listen starts a record of the client's notices,
 * and Heard returns that record and empties it. Hence Listen comes after the preparing grants, and
 * a second Heard shows just what happened since the first.
 */
#include "model/rules/ArmBox.h"
#include "model/units/BattlePet.h"
#include "model/units/Helper.h"
#include "model/units/Pet.h"
#include "model/user/Links.h"
#include "tables/lookups/ArmBox.h"
#include "tests/support/OldAccount.h"
#include "tests/support/UserTest.h"

namespace {

using namespace App;
using namespace App::Enum;
using Ids = std::vector<int>;

struct Party : UserTest {
    // The server grants it, and the client applies what the server would have sent.
    void Grant(REWARD_TYPE type, int count, int value = 0) {
        Net::RewardList rewards;
        // The callback fills rewards by reference, so Edit has to run it before it returns. The
        // client then gets the very entry that the server's own Grant produced.
        server.Edit([&](Practice::Player& player) { rewards.push_back(player.Grant(type, count, value)); });
        Global::Box::Arms().ApplyRewardList(rewards);
    }
    // Takes a list written by hand and leaves the server out, so the server's account does not
    // change and a Reload would not confirm the result.
    static void Apply(const char* json) { Global::Box::Arms().ApplyRewardList(*NJson::Decode<Net::RewardList>(json)); }
};

TEST_F(Party, AGrantedCharacterArrivesAsTheServerHasIt) {
    Listen();
    Grant(REWARD_TYPE::CHARACTER, 1, 1002);
    EXPECT_EQ(Heard(), (Lines{"Grade 1002 0", "Grade 1001 0", "Weapon 2001 1", "Unit 1002 1"}));
    // Adding a character who is already there must be silent. The Heard above emptied the record,
    // so a notice from here would show up below.
    user.AddPC(1002);
    EXPECT_EQ(Heard(), Lines{});
    EXPECT_EQ(Json::Encode(user.CharacterInven()[1002]), Json::Encode(FetchAccount()->characters[1002]));
    EXPECT_EQ(Json::Encode(user.WeaponInven()[2001]), Json::Encode(FetchAccount()->weaponInven[2001]));
    EXPECT_FALSE(user.FindPC(1002)->Active.IsEmpty());

    // The party has five places. 1001 to 1005 fill them, and 1006 is owned but stays outside until
    // a place is free.
    for (const int idx : {1003, 1004, 1005, 1006}) Grant(REWARD_TYPE::CHARACTER, 1, idx);
    EXPECT_EQ(user.PC().Keys(), (Ids{1001, 1002, 1003, 1004, 1005}));
    EXPECT_EQ(user.Slots(), FetchAccount()->slots);
    EXPECT_FALSE(user.AddPartyUnit(1006));
    for (const int idx : {1001, 1002, 1003, 1004}) EXPECT_TRUE(user.DelPartyUnit(idx));
    EXPECT_FALSE(user.DelPartyUnit(1005)) << "the last one stays";
    // 1007 was never granted, so it is refused although four places are free by now. 1006 was
    // refused above for want of a place and gets in here.
    EXPECT_FALSE(user.AddPartyUnit(1007));
    EXPECT_TRUE(user.AddPartyUnit(1006));
    EXPECT_EQ(user.PC().Keys(), (Ids{1005, 1006}));
}

TEST_F(Party, ADefaultCostumeLastsAsItsRowSays) {
    // Costume 11 has no period and stays. Costume 12 has the period 2, reckoned in days: after 47
    // hours it is still worn, after 49, past the 48, the unit reports 0.
    TestTables::UseWorld(
        {{"Character",
          R"([{"ID":1,"Ani":1001,"DefaultCostume":11},{"ID":2,"Ani":1001,"UnitType":2,"DefaultCostume":12}])"},
         {"Costume", R"([{"CostumeID":11},{"CostumeID":12,"UseperiodType":1,"UseperiodOpt":"2"}])"}});
    user.AddPC(1);
    user.AddPC(2);
    const auto worn = [&] { return Ids{user.FindPC(1)->Costume(), user.FindPC(2)->Costume()}; };
    Global::Utils().SetServerTime(START + 47 * 3600);
    EXPECT_EQ(worn(), (Ids{11, 12}));
    Global::Utils().SetServerTime(START + 49 * 3600);
    EXPECT_EQ(worn(), (Ids{11, 0}));
}

TEST_F(Party, AHelperJoinsOnlyAnEmptyPlace) {
    // Both the helpers and the chosen one must go, so that the grant below meets an empty place.
    Prepare([](Practice::Player& player) {
        player.account->helpers.Clear();
        player.account->helper = 0;
    });
    EXPECT_FALSE(user.Helper() || user.SetPartyHelper(3001));
    Listen();
    Grant(REWARD_TYPE::HELPER, 1, 3001);
    // No SetPartyHelper came before this. The granted helper took the empty place by itself, or
    // there would be nothing here to level up.
    user.Helper()->LevelUp(4);
    EXPECT_EQ(Heard(), (Lines{"Grade 3001 0", "Unit 3001 2", "Level 3001 4 2"}));
    // Zero is no helper's number; it empties the place and counts as a success.
    EXPECT_TRUE(user.SetPartyHelper(0));
    EXPECT_FALSE(user.Helper());
}

TEST_F(Party, WeaponsChangeHandsAndStayThere) {
    Grant(REWARD_TYPE::WEAPON, 1, 1006);  // holy: taken up at once
    Grant(REWARD_TYPE::WEAPON, 1, 2002);
    Grant(REWARD_TYPE::WEAPON, 1, 1002);
    Listen();
    Grant(REWARD_TYPE::ARMS, 2, 1002);
    const auto hero = user.FindPC(1001);
    EXPECT_EQ(ErrorOf([&] { hero->SetWeapon(1003); }), "__not_has_weapon. idx:1003");
    // 2002 is owned, unlike 1003, and fails by its type. Neither failure may leave a notice: the
    // record holds the arms and the one swap that worked.
    EXPECT_EQ(ErrorOf([&] { hero->SetWeapon(2002); }), "__not_match_type. idx:2002, pc:1001");
    hero->SetWeapon(1002);
    EXPECT_EQ(Heard(), (Lines{"Weapon 1002 2", "Swap 1001 1002"}));

    // The whole inventory is kept as text, so that after the Reload a difference in any encoded
    // field shows, not just in the weapon worn.
    const std::string weapons = Json::Encode(user.WeaponInven());
    Reload();
    EXPECT_EQ(user.FindPC(1001)->Weapon(), 1002);
    EXPECT_EQ(user.FindPC(1001)->HolyWeapon(), 1006);
    EXPECT_EQ(Json::Encode(user.WeaponInven()), weapons);
}

TEST_F(Party, ABattlePetDressesAndUndressesForGood) {
    const Ids bare = {99001, 99002, 99003, 99004}, outfit = {8990011, 8990012, 8990013, 8990014};
    // Looked up at each call, so that after a Reload it reads the pet the account holds then, not
    // one kept from before.
    const auto pet = [&] { return user.BattlePets().At(9990); };
    Grant(REWARD_TYPE::CHARACTER, 1, 9990);
    EXPECT_EQ(pet()->Weapon().Values(), bare);
    // The check stands before the part is put on, so the set must count as incomplete with zero,
    // one, two and three parts, and as full with the fourth.
    for (const int part : outfit) {
        EXPECT_FALSE(pet()->IsFullWeaponSet());
        Grant(REWARD_TYPE::WEAPON, 1, part);
        pet()->SetWeapon(part);
    }
    EXPECT_EQ(pet()->fullWeaponSetIdx, 1);
    pet()->UnSetWeapon(9990, 8990013);
    EXPECT_FALSE(pet()->IsFullWeaponSet());
    Reload();
    // The third place falls back to its bare part 99003 and does not stay empty.
    EXPECT_EQ(pet()->Weapon().Values(), (Ids{8990011, 8990012, 99003, 8990014}));

    pet()->SetWeapon(99002);
    Listen();
    pet()->AllUnSet();
    // Four notices are expected, although the third place already held its bare part.
    EXPECT_EQ(Heard().size(), 4u);
    Reload();
    EXPECT_EQ(pet()->Weapon().Values(), bare);
}

TEST_F(Party, TheLeadGoesToTheNewPet) {
    const auto petOf = [](int id) {
        // Both pets come from the same row 8001. What tells them apart is petId, which has to
        // agree with the key in the account's map.
        const auto pet = OldAccount::MakeUnit<Net::Pet>(8001);
        pet->petId = id;
        pet->preferredDealer = 1001;
        return pet;
    };
    Prepare([&](Practice::Player& player) { player.account->pets = {{1, petOf(1)}, {2, petOf(2)}}; });
    const auto hero = user.FindPC(1001);
    EXPECT_EQ(ErrorOf([&] { hero->EquipPet(9, true); }), "__not_has_pet. petId:9");
    // A pet must be equipped before it can lead, so this throws and sends nothing that the journal
    // below would count.
    EXPECT_THROW(hero->SetLeaderPet(1, true), GameError);
    hero->EquipPet(1, true);
    hero->SetLeaderPet(1, true);
    // Equipping pet 2 moves the lead to it without a SetLeaderPet. That is why the journal holds
    // one answered change of leader, the one for pet 1.
    hero->EquipPet(2, true);
    EXPECT_EQ(user.GetLeaderPet()->PetId(), 2);
    const std::string pets = Json::Encode(user.PetInven());
    Reload();
    EXPECT_EQ(Json::Encode(user.PetInven()), pets);
    EXPECT_EQ(server.journal.Answered("_pet_change_leader").size(), 1u);

    const auto gift = petOf(3);
    // The mark is set before AddPet, which puts the pet on the hero in place of pet 2.
    gift->equip = true;
    user.AddPet(gift);
    EXPECT_EQ(user.FindPC(1001)->EquippedPetId(), 3);
    // A Lease does not keep its pet alive for the holder: once the pet is removed it tests false,
    // so it has to be checked before use.
    const Lease<Data::Pet> unit = user.GetPet(3);
    user.RemovePet(3);
    EXPECT_FALSE(unit);
}

TEST_F(Party, AnUnknownRewardDoesNotStopTheOthers) {
    Listen();
    const auto apply = [] {
        Apply(R"([{"type":5,"count":500},{"type":6,"value":77},{"type":7,"value":78},{"type":11},{"type":12},
                  {"type":70,"count":1},{"type":10001,"count":1},{"type":61,"count":4},{"type":19,"count":2}])");
    };
    // The entry for character 77 fails, yet the coins and the food that stand after it arrive. The
    // failure is therefore thrown after the list has been worked through, not at the entry.
    EXPECT_EQ(ErrorOf(apply), "__not_existed_pc(77)");
    EXPECT_EQ(TakeErrors().size(), 2u);
    EXPECT_EQ(Heard(), (Lines{"GOLD 500", "EVENT_COIN_11 4", "PET_FOOD 2"}));
}

TEST_F(Party, TheServersAmountWinsOverTheCount) {
    const int box = Table::GenData().ArmBox.EntryAt(0).first;
    // The client is put out of step on purpose: it believes in 999 stones, the server knows of
    // none. After the grant of 20 the balance must read 20, not 1019.
    user.Assets()[ASSET::STONE]->SetCost("999");
    user.AddBoxInven(box, 3, 0);
    // With 0 as the last argument the counts add up, 3 + 2 = 5. The granted box brings the
    // server's amount, so the 5 becomes 1 and not 6.
    user.AddBoxInven(box, 2, 0);
    EXPECT_EQ(user.BoxInven()[box], 5);
    Listen();
    // A box number that no row has is passed over without a notice.
    user.AddBoxInven(-5, 1, 0);
    Grant(REWARD_TYPE::STONE, 20);
    Grant(REWARD_TYPE::ARMS_BOX, 1, box);
    EXPECT_EQ(Heard(), (Lines{"STONE 20", Text::Format("Box {0} 1", box)}));
    EXPECT_EQ(user.BoxInven()[box], 1);
}

TEST_F(Party, TicketsAndShopItemsArrive) {
    struct MapScreen : Object, Data::MapTicketScreen {
        // Reads the count at the moment of the refresh, so shown proves that the tickets were
        // booked before the screen was told.
        void MapSelectionRefresh(bool) override { shown = Global::Data::User().MapTicket()->Count(); }
        int shown = 0;
    };
    const auto screen = Make<MapScreen>();
    panels.screens[UI_PANEL::MAP_SELECTION_PANEL] = screen;
    panels.Show(UI_PANEL::MAP_SELECTION_PANEL);
    const int before = user.MapTicket()->Count();
    Grant(REWARD_TYPE::MAP_TICKET, 3);
    EXPECT_EQ(screen->shown, before + 3);
    // Map tickets are counted in their own record, and the asset of the same name stays at zero.
    EXPECT_EQ(Balance(ASSET::MAP_TICKET), "0");

    Grant(REWARD_TYPE::SHOP_BUFF, 1, 12);
    EXPECT_EQ(user.ShopBuff()[SHOP_BUFF::TIME_SCALE_UP], 3);
    EXPECT_EQ(Global::Box::Arms().GetArmList(3, 0), Ids{1003});
    EXPECT_EQ(Global::Box::Arms().GetArmList(8, 2), (Ids{2007, 2008}));
}

}  // namespace
