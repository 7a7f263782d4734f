/*
 * Loads, creates and saves an account, and brings it up to date before a handler works on it. The
 * saved text holds the account's records and its notebook side by side; the constructor takes both
 * apart and Save joins them again. Arrive compares the clock with the last visit, runs down what
 * was bought, does the daily work once the date has changed, and then lets the features that
 * depend on time catch up.
 */
#include "practice/account/Player.h"

#include "core/enums/SLEEP_STATE.h"
#include "model/rules/Duels.h"
#include "model/rules/ShopTime.h"
#include "model/rules/Weapons.h"
#include "practice/Server.h"
#include "practice/account/Attendance.h"
#include "practice/account/Calendar.h"
#include "practice/account/Festivals.h"
#include "practice/account/Road.h"
#include "practice/account/Tower.h"
#include "practice/society/Guilds.h"
#include "practice/society/Standings.h"
#include "tables/Tables.h"
#include "tables/rows/CContentPrice.h"
#include "tables/rows/CHelper.h"

namespace Practice {
namespace {

constexpr int FIRST_DIAMONDS = 100;

struct Saved {
    Ref<Account> account;
    Json::Raw notes;
    FIELDS(account, notes);
};

struct VisitNotes {
    static constexpr const char* PAGE = "visits";
    int64_t lastSeen = 0;
    int day = 0;
    FIELDS(lastSeen, day);
};

// Decoded into a new account before MakeRecords adds what is still missing and SetUpNewAccount
// sets the account's own values.
constexpr char BLANK_RECORDS[] = R"({
    "totalHp": "0", "countryCode": "US", "accountState": 2, "_assets": {"1": "0", "2": "0", "3": "0", "4": "0"},
    "option": {"_l": "EN", "_b": 1, "_e": 1, "_p": 0}, "rage": {"count": 1}, "danceReward": {"_d": "2000-1-1"}})";

// What a client reads without asking whether it came.
void MakeRecords(Account& account) {
    Own(account.guild->donation);
    Own(account.fbPost);
    Own(account.startScenarioDesc).startStage = 1;
    Own(account.transcendence);
    Own(account.luckyCoin);
    Own(account.mine);
    Own(account.mineTicket);
    Own(account.mineRevivalTicket);
    Own(account.caveRecord);
    Own(account.caveTicket);
    App::Data::MakeDuelDeck(account);
}

}  // namespace

Player::Player(Server& server, int64_t uid, const std::string& json)
    : world(server.world), dice(server.dice), server(server) {
    Saved saved;
    Json::DecodeInto(json, saved);
    account = saved.account;
    notes.Load(saved.notes.json);
    // The text "null" leaves the account empty and asks for a new one. Any other text without an
    // account fails on the next line.
    if (json == "null") SetUpNewAccount(uid);
    if (!account) throw GameError("It holds no account");
}

std::string Player::Save() {
    return Json::Encode(Saved{account, {notes.Save()}});
}

void Player::SetUpNewAccount(int64_t uid) {
    account = Make<Account>();
    Json::DecodeInto(BLANK_RECORDS, *account);
    MakeRecords(*account);
    account->uid = std::to_string(uid);
    // Replaces the language and country from the blank records with those of the session; without
    // a session the defaults stay.
    if (const AccountFile* file = server.accounts->Find(uid); file && file->session) {
        account->option->_l = file->session->language;
        account->countryCode = file->session->country;
    }
    account->stage = account->maxLv = account->partyLv = 1;
    account->currentSeal = Table::ConstInt("DefaultCharSeal");
    account->stageReward = Road::StageRewards(*this, STORY_MAP, 0);
    notes.Page<Road::Notes>().lastOnRoad = Now();

    Give(ASSET::DIAMOND, FIRST_DIAMONDS);
    AddHero(Table::ConstInt("Init_Character_ID"));
    for (const int helper : Table::Reader().Helper.Keys()) AddHelper(helper);

    for (const TicketKind& each : TICKETS) {
        const Ref<TicketBase> tickets = Tickets(each.kind);
        // A new account starts with full tickets, and their clocks start now.
        tickets->_c = Table::Reader().ContentPrice[static_cast<int>(each.kind)].Max();
        tickets->_g = tickets->_d2 = Now();
        tickets->_d = Global::Utils().ToLocalTime();
    }
    // What an account starts with is no achievement.
    account->achieves.Clear();
    // Throws away the pending news too, or the next reply would still tell of the achievements
    // cleared above.
    TakeAchieved();
}

void Player::Arrive() {
    VisitNotes& visits = notes.Page<VisitNotes>();
    // Zero on the first visit, and also when the clock has gone back, so that no time is ever
    // given back to an item.
    const int64_t silence = visits.lastSeen ? std::max<int64_t>(0, Now() - visits.lastSeen) : 0;
    visits.lastSeen = Now();
    // What is bought for some time runs down while the game is open and nobody sleeps; its waiting time always does.
    const bool isPlaying = silence <= LONGEST_PAUSE && account->sleep->state != SLEEP_STATE::ASLEEP;
    for (const auto& [idx, item] : account->shops) {
        if (App::ShopTime::EndsByClock(*item)) continue;
        // With 30 seconds of silence, a waiting time of 20 ends at 0 and one of 50 at 20.
        item->_c = std::max(item->_c - static_cast<double>(silence), 0.0);
        if (isPlaying) item->_t = std::max(item->_t - static_cast<float>(silence), 0.0f);
    }

    // The exchange stores today and gives the day before it, so this runs on the first visit of a
    // day. A new account has day 0 and gets its quests here as well.
    if (const int day = std::exchange(visits.day, Today()); day != Today()) {
        // Called for the refill that it books; the result isn't needed.
        for (const TicketKind& each : TICKETS) Tickets(each.kind);
        DealDailyQuests();
        if (account->sleep->state == SLEEP_STATE::AWAKE) account->sleep->useTime = 0;
        // League 0 stays as it is; others follow the party's present level.
        if (account->pvp->league != 0) account->pvp->league = App::Data::LeagueAt(account->partyLv);
    }
    Attendance::Arrive(*this, silence);
    Tower::Arrive(*this);
    Festivals::Arrive(*this);
    Standings::Arrive(*this);
    Guilds::Arrive(*this);
}

Ref<Account::Map> Player::PlayedPlanet() const {
    const auto& maps = account->maps;
    const auto played = std::ranges::find_if(maps, [](const auto& map) { return map->state == MAP_STATE_TYPE::PLAY; });
    return played == maps.end() ? nullptr : *played;
}

// The reference leads into the account's own records, so a change to it changes the stored party.
// It must not outlive the map it came from.
std::vector<int>& Player::Party() const {
    const Ref<Account::Map> planet = PlayedPlanet();
    return planet ? planet->slots : account->slots;
}

}  // namespace Practice
