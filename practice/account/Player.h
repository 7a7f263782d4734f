#pragma once

#include <optional>
#include <string>
#include <vector>

#include "core/enums/ACHIEVE_TYPE.h"
#include "core/enums/ASSET.h"
#include "core/enums/CONTENT_PRICE_TYPE.h"
#include "core/enums/REWARD_TYPE.h"
#include "core/enums/STORY_MAP.h"
#include "core/links/Player.h"
#include "core/time/CUtils.h"
#include "engine/base/Dice.h"
#include "net/protocol/AckBase.h"
#include "net/records/Account.h"
#include "net/records/Asset.h"
#include "net/records/RewardList.h"
#include "practice/account/Notebook.h"
#include "practice/server/DueList.h"
#include "practice/server/Pushed.h"
#include "practice/server/Refusal.h"

namespace Practice {

using namespace App::Enum;
using namespace App::Net;

class Server;

// The kinds of daily quest, by the column Type of DailyQuest.
enum class Deed {
    RETURN = 3,
    CHARACTER_LV_UP = 6,
    WEAPON_ACQUISITION = 7,
    PVP_PLAY = 10,
    PVP_VICTORY_COUNT = 11,
    CK_CLEAR_COUNT = 12,
    LUCKY_COIN_USE_COUNT = 13,
    EXPLORATION_TIME_PLAY = 14,
    WEAPON_UPGRADE_COUNT = 15,
    WEAPON_TRANS_COUNT = 16,
    MINE_DEFENSE = 17,
    RAID_PARTICIPATION = 18,
    CHARACTER_SKILL_LV_UP = 20,
    DAILY_QUEST_COMPLETE_COUNT = 99,
};

using App::Enum::STORY_MAP;

// What a battle pet wears where it wears nothing: this and the number of the part.
inline constexpr int BARE_PARTS = 99000, PART_SLOTS = 4;
inline bool IsBarePart(int weapon) {
    return weapon > BARE_PARTS && weapon <= BARE_PARTS + PART_SLOTS;
}

// The tickets of an account, and the rewards that bring them.
struct TicketKind {
    CONTENT_PRICE_TYPE kind;
    REWARD_TYPE reward;
};
inline constexpr TicketKind TICKETS[] = {
    {CONTENT_PRICE_TYPE::DUNGEON, REWARD_TYPE::DUNGEON_TICKET},
    {CONTENT_PRICE_TYPE::PVP, REWARD_TYPE::PVP_TICKET},
    {CONTENT_PRICE_TYPE::MAP, REWARD_TYPE::MAP_TICKET},
    {CONTENT_PRICE_TYPE::SOLO_MISSION_RESET_TICKET, REWARD_TYPE::MISSION_RESET_TICKET},
    {CONTENT_PRICE_TYPE::MINE, REWARD_TYPE::MINE_TICKET},
    {CONTENT_PRICE_TYPE::MINE_REVIVAL, REWARD_TYPE::MINE_REVIVAL},
    {CONTENT_PRICE_TYPE::CAVE_TICKET, REWARD_TYPE::CAVE_TICKET},
};

// The server's second and its calendar day (yyyymmdd), inside a handler.
inline int64_t Now() {
    return Global::Utils().Secs();
}
inline int Today() {
    return Global::Utils().ToLocalTime().DateNumber();
}

// Makes a record that is missing: Own(account.oreChallenge). What a client reads without asking is there from the
// start.
template <class T>
T& Own(Ref<T>& record) {
    if (!record) record = Make<T>();
    return *record;
}

// One account as a handler works on it. Change `account` and `notes` freely: all is stored when the handler returns and
// undone when it refuses. Whatever takes something refuses by itself when the account does not have it.
// Write the fields of a WeaponItem directly; its setters talk to the client.
class Player : public Core::Player {
public:
    // From what Save() gave; from "null", a new account.
    Player(Server& server, int64_t uid, const std::string& saved);
    std::string Save();

    Ref<Account> account;
    Notebook notes;   // of this account alone
    Notebook& world;  // shared by all accounts
    Dice& dice;
    Server& server;

    // The wallet (Wallet.cpp). DIAMOND counts paid and free ones together, and is paid with free ones first.
    using Core::Player::Balance;
    BigInteger Balance(ASSET asset) const;
    void SetBalance(ASSET asset, const BigInteger& amount);
    // These three give the record for a reply: the new balance, and as its cost the amount.
    Ref<Asset> Give(ASSET asset, const BigInteger& amount);
    Ref<Asset> Pay(ASSET asset, const BigInteger& amount);
    Ref<Asset> Holding(ASSET asset) const;
    // The same as a reply's `remain` list, in which the two kinds of diamonds stand apart: Remain(Pay(...)).
    std::vector<Ref<Asset>> Remain(const Ref<Asset>& changed) const;

    // With the refill that is due.
    Ref<TicketBase> Tickets(CONTENT_PRICE_TYPE kind);
    void PayTickets(CONTENT_PRICE_TYPE kind, int count = 1);
    void AddTickets(CONTENT_PRICE_TYPE kind, int count);

    // What the account owns (Belongings.cpp).
    Ref<Character> Hero(int idx) const;  // or the helper
    Ref<App::Net::WeaponItem> Weapon(int idx) const;
    Ref<App::Net::WeaponItem> TakeWeapon(int idx, int copies);
    int TakeBox(int boxId, int count);  // gives the number left
    // Refuses a party that is empty or too large, or has a stranger or anybody twice.
    void CheckParty(const std::vector<int>& party, int largest) const;
    // Adds the skills that the grade has opened.
    static void OpenSkills(Character& hero);

    // Rewards (Rewards.cpp, Boxes.cpp): stored here, and returned in the form that the client applies.
    Ref<RewardItem> Grant(REWARD_TYPE type, int count, int value = 0);
    Ref<RewardItem> GrantBox(int boxId, int count = 1) { return Grant(REWARD_TYPE::ARMS_BOX, count, boxId); }
    RewardList Grant(const RewardList& rewards);
    // Grants what so many boxes hold. It takes none from the inventory.
    RewardList OpenBox(int boxId, int count = 1);
    // The next such box holds this as well.
    void Pack(int boxId, const Ref<RewardItem>& thing);
    // Some more seconds of the fastest speed, which every duel and raid brings.
    Ref<Shop> GiveSpeed(int seconds);

    Ref<Account::Map> PlayedPlanet() const;  // none on the story map
    std::vector<int>& Party() const;         // of the map being played

    // Progress (Goals.cpp). `subject` is what the column Type2 names: a hero, a monster's size, a weapon's grade, a
    // map.
    void Achieve(ACHIEVE_TYPE type, int amount, int subject = 0, int mapId = 0);
    void Did(Deed deed, int amount = 1, int subject = 0);
    // The reward of a quest that is done, or counts as done for a video.
    RewardList TakeQuestReward(int index);

    // Something that happens by the clock, as its WHEN_DUE says.
    template <class Due>
    void Plan(int64_t time, const Due& due) {
        world.Page<DueList>().Add({time, Id(), Due::NAME, {Json::Encode(due)}});
    }

    // Pushed to the client after the reply.
    void Notify(std::string api, const AckBase& notice) { Notify(Id(), std::move(api), notice); }
    void Notify(int64_t uid, std::string api, const AckBase& notice) {
        pushes.push_back({uid, std::move(api), Json::Encode(notice)});
    }
    int64_t Id() const { return std::stoll(account->uid); }
    // What others call the player, also one without a nickname.
    std::string Name() const { return account->nick.empty() ? UNNAMED + account->uid : account->nick; }
    static constexpr char UNNAMED[] = "Lantern";

    // For the server: before every handler; and the progress that the client has not been told yet.
    void Arrive();
    std::optional<StringMap<int>> TakeAchieved();
    std::vector<Pushed> pushes;
    int64_t topListsPublished = 0;

    bool IsLoaded() const override { return true; }
    std::string Uid() const override { return account->uid; }
    int PartyLv() const override { return account->partyLv; }
    int RebornCount() const override { return account->reborn->count; }

private:
    void SetUpNewAccount(int64_t uid);
    void DealDailyQuests();
    void AddHero(int idx);
    void AddHelper(int idx);
    void AddBattlePet(int idx);
    void AddWeapon(int idx, int copies);
    Ref<Costume> AddCostume(int idx);
    Ref<ShopReward> AddShopItem(int idx, int count);
    BigInteger Stored(ASSET asset) const;
};

}  // namespace Practice
