// Plays a month of the game itself, as somebody does who plays an hour every evening, pays nothing, follows the goal
// line and puts the party to bed at night. For each day it tells how far the party came, what was new and what lies in
// the wallet. That takes some five minutes; the notes in content/tables/design tell of the latest months.
#include <iostream>

#include "app/Client.h"
#include "app/JourneyWords.h"
#include "core/enums/HELPER.h"
#include "core/enums/WARE.h"
#include "core/enums/WEAPON_GRADE.h"
#include "engine/base/Numbers.h"
#include "engine/base/Text.h"
#include "engine/base/Time.h"
#include "engine/journey/NodePath.h"
#include "model/rules/EventGifts.h"
#include "model/rules/Purchases.h"
#include "model/rules/StartDashSteps.h"
#include "model/rules/TutorialMissions.h"
#include "model/rules/Weapons.h"
#include "model/units/Growth.h"
#include "model/user/Notifier.h"
#include "model/user/Takings.h"
#include "model/user/User.h"
#include "net/connection/Ask.h"
#include "net/operations/Characters.h"
#include "practice/Host.h"
#include "practice/JourneyLines.h"
#include "practice/outside/Outside.h"
#include "screens/common/BoxPurchase.h"
#include "screens/menu/Boxes.h"
#include "tables/Tables.h"
#include "tables/rows/CAchievement.h"
#include "tables/rows/CArmsShop.h"
#include "tables/rows/CArmsTranscendence.h"
#include "tables/rows/CTutorial.h"
#include "ui/helpers/Alarms.h"
#include "ui/helpers/Sales.h"
#include "ui/panels/Panel.h"
#include "ui/panels/PanelLines.h"
#include "ui/views/Data.h"
#include "ui/views/GradeStep.h"
#include "ui/views/Skill.h"
#include "ui/views/UIApiList.h"
#include "ui/views/UIWeapon.h"

namespace {

// Plays evening after evening on a headless client against a practice server that MonthClient
// holds itself, and prints a row for each. PlayMonth goes round Wake, PlayEvening and GoToBed, and
// compares two Milestones for the last column. A Player acts in two ways: Do taps and looks at the
// screen through journey lines, while Get and some calls on the views send requests without
// touching it. What doesn't work out comes as a JourneyFailure; Holds makes a plain no of it, some
// steps give up quietly, and the rest ends the month in main.
constexpr char USAGE[] = R"(usage: play-month [careful] [mine] [DAYS [SEED]]
  careful   also levels up every weapon and treasure, and spends stones, petals and tickets
  mine      goes to the mine on every other evening, ten minutes at most
  SEED      of all chance, for another month of the same kind
Where it can't go on, it leaves shots/failure.png.
)";
// That is 11:00 UTC, nine hours behind the server's zone. PlayEvening takes an hour, GoToBed adds
// ten and Wake thirteen, which makes 24, so the next evening starts at about eight again.
constexpr double FIRST_EVENING = 1'798'801'200;  // Friday, 1 January 2027, eight o'clock in the server's zone
constexpr double HOUR = 3600;

using App::Enum::ASSET;
using App::UI::CanAfford, App::UI::GradeStep;
using Global::Data::User;
namespace Steps = App::Data::StartDashSteps;
namespace Lessons = App::Data::TutorialMissions;

struct Habits {
    bool careful = false, mine = false;
    // A 0 means not given yet; Parse tells the first number from the second by it.
    int days = 0, seed = 0;
};

class MonthClient : public Client {
public:
    // One seed serves both sides: the client's chance here, the server's in Start.
    explicit MonthClient(int seed) : Client({.headless = true, .seed = seed}), seed(seed) {}
    // Stops the client while host and outside still exist, since members go only after this body
    // has run.
    ~MonthClient() override { Stop(); }

    // May run again for the same object. The host and the outside are made once and merely
    // attached anew after that, so the accounts and the clock of the server outlast a restart.
    void Start() override {
        Client::Start();
        const Practice::Server::Options server{.seed = static_cast<uint64_t>(seed), .startTime = FIRST_EVENING};
        if (!host) host.emplace(server, Practice::Host::Way::DIRECT);
        host->Attach();
        if (!outside) outside.emplace("");
        outside->Attach(&host->server);
    }

    // Only valid after the first Start, which fills the host.
    Practice::Server& Server() { return host->server; }

private:
    const int seed;
    std::optional<Practice::Host> host;
    std::optional<Practice::Outside> outside;
};

// What a player calls something new.
struct Milestones {
    // All fields are read from the live user when the object is made, so each object is a
    // snapshot. A new field needs a line in NewSince to be told of.
    int best = User().MaxLv(), heroes = static_cast<int>(User().CharacterInven().Size()), partyLevel = User().PartyLv();
    int lessons = static_cast<int>(User().Tutorial().size()), presents = 0, weaponGrade = 0;

    Milestones() {
        for (int map = 1; map <= 4; ++map)
            presents += std::ranges::count(Steps::Of(map), Steps::State::FETCHED, &Steps::Step::state);
        // Keeps the highest grade among the weapons owned, not their number. Treasures and weapons
        // without a row don't count; with none left it stays 0.
        for (const auto& [id, weapon] : User().WeaponInven())
            if (const auto row = Table::Reader().Arms.Find(weapon->Idx());
                row && row.Grade() != App::Enum::WEAPON_GRADE::Treasure)
                weaponGrade = std::max(weaponGrade, App::Enum::PlainGrade(row.Grade()));
    }

    // Tells differences, not totals: a best stage of 150 after 120 gives "30 stages", a weapon
    // grade of 4 after 2 gives "2 weapon grades". What stayed the same or fell is left out.
    std::string NewSince(const Milestones& before) const {
        std::vector<std::string> all;
        const auto add = [&](const char* what, int now, int then) {
            if (now > then) all.push_back(Text::Format(what, now - then));
        };
        add("{0} stages", best, before.best);
        add("{0} heroes", heroes, before.heroes);
        add("{0} party levels", partyLevel, before.partyLevel);
        add("{0} lessons", lessons, before.lessons);
        add("{0} presents", presents, before.presents);
        add("{0} weapon grades", weaponGrade, before.weaponGrade);
        return all.empty() ? "nothing" : Text::Join(all, ", ");
    }
};

class Player {
public:
    Player(MonthClient& client, const Habits& habits) : hand(client, "shots"), habits(habits) {
        App::UI::TeachPanelLines(hand);
        // Hands over a way to the server instead of the server itself, which doesn't exist until
        // the client has started.
        Practice::TeachServerLines(hand, [&client]() -> Practice::Server& { return client.Server(); });
        TeachGameWords(hand, client);
    }

    void PlayMonth();
    void LeavePicture() { hand.Shot("failure"); }

private:
    void Do(std::string_view lines);  // those of a journey, without blocks
    bool Holds(const std::string& what);
    void TapIfShown(const std::string& path);
    void CloseWindows();

    void Wake();
    void PlayEvening(int evening);
    void GoToBed();

    void SpendGold();
    void GoHome();
    void SpendKarma();
    void DoChores();
    void ClaimAll();
    void OpenBoxes();
    void HireFriends();
    void SharpenWeapons();
    void Transcend();
    void Trade();
    void VisitMine();

    // Asks as a screen would, and waits for the answer. False when it was refused.
    template <class Operation, class Take>
    bool Get(Ref<typename Operation::Req> request, Take take) {
        // Empty while the answer is still out, then true or false. So a missing answer ends in a
        // failure with "no answer" and is not mistaken for a refusal.
        std::optional<bool> granted;
        Ask<Operation>(
            request,
            [&](const typename Operation::Ack& ack) {
                // Comes before the flag is set, so the user's data is already up to date when Get
                // returns. The loops that claim until nothing is due rely on that.
                take(ack);
                granted = true;
            },
            [&](const std::string&) { granted = false; });
        hand.Until([&] { return Finding{granted.has_value(), "no answer"}; }, 30);
        return *granted;
    }

    Journey hand;
    const Habits habits;
    // Set in Wake, which first runs on day 2, so the first row shows 0.
    double night = 0;  // the karma of the last one
};

void Player::Do(std::string_view lines) {
    // The try lies inside the loop so that the message can name the very line that failed. Lines
    // before it keep their effect, those after it are not played.
    for (const std::string& line : Text::Split(lines, '\n')) try {
            hand.Do(JourneyLine(line));
        } catch (const JourneyFailure& failure) {
            throw JourneyFailure(Text::Trim(line) + ": " + failure.what());
        }
}

bool Player::Holds(const std::string& what) {
    try {
        Do("expect " + what);
        return true;
    } catch (const JourneyFailure&) {
        return false;
    }
}

// A missing node is no failure, but one that is there and can't be tapped still is.
void Player::TapIfShown(const std::string& path) {
    if (Holds("node " + path)) Do("tap " + path);
}

// What has opened by itself, or is still open.
void Player::CloseWindows() {
    constexpr const char* WAYS_OUT[] = {"OfflineRewardPanel/buttonConfirm", "GOAlertBtn"};
    // Gives up after 30 tries without a failure, so a stubborn window can't hold up the month.
    // Callers can't count on a clear screen afterwards.
    for (int tries = 0; tries < 30 && !Global::UI::Panel().IsNoneControl(); ++tries) {
        // These windows are left by a button of their own; whatever else is open gets a "back".
        const auto out = std::ranges::find_if(WAYS_OUT, [](const char* path) { return !!NodePath(path).Single(); });
        try {
            Do(out == std::end(WAYS_OUT) ? "back" : std::string("tap ") + *out);
        } catch (const JourneyFailure&) {
            // Another one lies over it.
        }
        hand.Wait(1);
    }
}

void Player::PlayMonth() {
    const auto held = [](ASSET asset) { return User().Assets()[asset]->Value().ToNet(); };
    // The server is only made when the client starts, so this has to come before the line that
    // speaks to the server.
    Do("restart");
    Do("server account nick=Marigold");
    // Empty in the first round, where there is nothing to compare with and the last column says
    // "everything".
    std::optional<Milestones> before;
    std::cout << "                                                     tickets for\n"
                 "day  best  heroes  grade  night  diamonds  stones  petals  sleep  returns  new\n";
    for (int day = 1; day <= habits.days; ++day) {
        if (day > 1) Wake();
        PlayEvening(day);
        const Milestones now;
        int grade = 0;
        // The best grade within the party only, while the heroes column counts all that the user
        // owns.
        for (const int hero : User().Slots()) grade = std::max(grade, Global::UI::ViewOf(hero)->Grade());
        // The widths follow the heading: {3,5} stands under "grade", for example. Petals are
        // KARMA_PIECE, sleep and returns the two kinds of tickets.
        std::cout << Text::Format("{0,3}  {1,4}  {2,6}  {3,5}  {4,5}  {5,8}  {6,6}  {7,6}  {8,5}  {9,7}  {10}", day,
                                  now.best, now.heroes, grade, ToInt(night), held(ASSET::DIAMOND), held(ASSET::STONE),
                                  held(ASSET::KARMA_PIECE), held(ASSET::GOODNIGHT_TICKET), held(ASSET::REBORN_TICKET),
                                  before ? now.NewSince(*before) : "everything")
                  << std::endl;
        before = now;
        // No night after the last evening, so the sums below are read while the client is still
        // open.
        if (day < habits.days) GoToBed();
    }
    std::cout << "In the end:";
    for (const auto& [asset, value] : User().Assets())
        if (value->Value() > 0) std::cout << "  " << EnumName(asset) << ' ' << value->Value().ToNet();
    std::cout << std::endl;
}

void Player::PlayEvening(int evening) {
    constexpr double BETWEEN_CHORES = 600;
    Do("enter");
    hand.Wait(10);
    TapIfShown("IntroComic/buttonSkipAll");
    CloseWindows();
    if (habits.mine && User().PartyLv() >= 3 && evening % 2 == 0) VisitMine();
    // Chores fall due at 300, 900, 1500 and so on up to 3300 seconds, six times an evening. After
    // a visit to the mine that ends at 650 the first are done at once, and the next stay due at
    // 900.
    double nextChores = 300;
    // Compares the clock itself with an hour, not the time since a start taken here. It therefore
    // counts on the restart that comes just before each evening, in PlayMonth or in Wake.
    while (Time::Real() < HOUR) {
        if (Time::Real() > nextChores) {
            DoChores();
            nextChores += BETWEEN_CHORES;
        }
        SpendGold();
        if (Holds("text labelGoal \"Stuck?*\"") && Holds("battle BATTLE")) Do("tap rageButton");
        if (Holds("text labelGoal \"* return *\"")) GoHome();
        // Lets the game run on for a second; without it the loop would only look and tap.
        hand.Wait(1);
        CloseWindows();
    }
}

void Player::SpendGold() {
    std::vector<int> cards = User().Slots();
    // The helper has a card like the heroes but is not among the slots, so it is added by hand.
    cards.push_back(static_cast<int>(App::Enum::HELPER::CHAR_INDEX));
    for (const int unit : cards) {
        const std::string card = Text::Format("charInfoBtnGrp/{0}", unit);
        if (Holds("node " + card + "/ChargedGrp")) try {
                Do("hold " + card + " 0.5");
            } catch (const JourneyFailure&) {
                return;  // a picture of the story has come up
            }
    }
}

// Not while the party is on a leap; and the menu closes when a fight ends under it. Then the next second has another
// try.
void Player::GoHome() {
    // Covers only the way to the return. Once the panel of the return is up there is no going
    // back, and a failure further down ends the month.
    try {
        Do(R"(tap OpenMenuPanel/buttonOpen
              tap essentialGroup/buttonReturn
              tap returnPivotGroup/buttonReturn
              wait 0.5)");
        Do(Holds("node buttonYes") ? "tap buttonYes" : "tap GOAlertBtn");  // every tenth time it asks otherwise
        Do("until screen RETRUNED_PANEL 10");
    } catch (const JourneyFailure&) {
        return CloseWindows();
    }
    Do(R"(tap buttonSkip
          wait 0.5
          tap buttonOk
          wait 1)");
    TapIfShown("GONeverSee");
    Do(R"(wait 1
          tap MapButton1
          tap buttonGo
          until scene Scenario 10
          wait 3)");
    SpendKarma();
}

// The one whose next level takes the least karma, of those that can have it now.
std::optional<App::UI::Skill> CheapestSkill(const std::vector<int>& party) {
    // Stays empty when no skill can be raised, which ends the loop in SpendKarma. Of two at the
    // same cost the first one found is kept.
    std::optional<App::UI::Skill> cheapest;
    for (const int unit : party)
        for (const App::UI::Skill& skill : App::UI::Skill::Of(unit))
            if (skill.InTheWay() == App::UI::Skill::Obstacle::NONE && (!cheapest || skill.cost() < cheapest->cost()))
                cheapest = skill;
    return cheapest;
}

// Grades first, the cheapest of all; what is left buys skills, the cheapest of all, too.
void Player::SpendKarma() {
    std::vector<int> party = User().Slots();
    party.push_back(static_cast<int>(App::Enum::HELPER::CHAR_INDEX));
    // Works the step out anew at each call, because each grade taken changes what the next one
    // costs.
    const auto next = [](int unit) { return GradeStep(*Global::UI::ViewOf(unit)); };
    // The answer of Get isn't looked at, so a refused step would be chosen again and again; the
    // limit of 200 ends that.
    for (int steps = 0; steps < 200; ++steps) {
        // A step that isn't possible counts as 1e300 and so loses to any real price: of 500,
        // impossible and 80 the third is taken. If the winner itself isn't possible, none is, and
        // the loop ends.
        const auto cheapest = std::ranges::min_element(
            party, {}, [&](int unit) { return next(unit).IsPossible() ? next(unit).karma.ToDouble() : 1e300; });
        const GradeStep step = next(*cheapest);
        if (!step.IsPossible()) break;
        const bool isHelper = *cheapest == App::Enum::HELPER::CHAR_INDEX;
        Get<App::Net::PcGradeUp>(Make<App::Net::PcGradeUp::Req>(*cheapest, step.grade, isHelper),
                                 [&](const auto& ack) { App::Data::TakeGrade(*cheapest, ack); });
    }
    // Searches afresh after each purchase, as both the karma left and the cost of the raised skill
    // have changed.
    while (auto skill = CheapestSkill(party)) {
        const bool isRaised = skill->isTrans ? skill->SkillUpOver(App::Data::SealOf(skill->charIdx)) : skill->SkillUp();
        // Without this the same skill would come up as the cheapest for ever.
        if (!isRaised) break;
        hand.Wait(0.1);
    }
    hand.Wait(4);
}

// The order matters: what is claimed can be spent by the later steps, weapons out of boxes can be
// put on in SharpenWeapons, and a weapon that Transcend lets rise further can be levelled right
// after.
void Player::DoChores() {
    ClaimAll();
    OpenBoxes();
    HireFriends();
    if (habits.careful) Transcend();
    SharpenWeapons();
    if (habits.careful) Trade();
    CloseWindows();
}

void Player::ClaimAll() {
    TapIfShown("giftBtn");
    hand.Wait(1);
    CloseWindows();
    Get<App::Net::AttendJoin>(Make<App::Net::AttendJoin::Req>(), [](const auto& ack) { App::Data::Take(ack); });
    for (const auto [id, lesson] : Table::Reader().Tutorial)
        if (Lessons::StateOf(lesson) == Lessons::State::CLAIMABLE) {
            const auto request = Make<App::Net::TutorialSet::Req>();
            request->idx = id;
            Get<App::Net::TutorialSet>(request, [&](const auto& ack) { Lessons::Take(id, ack); });
        }
    for (int map = 1; map <= 4; ++map)
        while (std::ranges::count(Steps::Of(map), Steps::State::DUE, &Steps::Step::state) > 0) {
            const auto request = Make<App::Net::StartDashSet::Req>();
            request->mapId = map;
            if (!Get<App::Net::StartDashSet>(request, [&](const auto& ack) { App::Data::Take(ack, map); })) break;
        }
    for (const int64_t id : User().Achievements().Keys()) {
        const auto row = Table::Reader().Achievement.Find(static_cast<int>(id));
        const auto request = Make<App::Net::AchieveReward::Req>();
        request->idx = static_cast<int>(id);
        // The order of the tests guards the look-up: no row means not due, and AchLevel is only
        // asked for a level below the highest. At level 2 of 5 it is due once the value reaches
        // AchLevel(2).
        const auto isDue = [&] {
            const App::Net::Achievement& honour = *User().Achievements()[id];  // each claim brings a new record
            return row && honour.level < row.MaxLevel() && honour.value >= row.AchLevel(honour.level);
        };
        // The condition does all the work: one claim a round, until the next level is out of reach
        // or the server refuses.
        while (isDue() && Get<App::Net::AchieveReward>(request, [](const auto& ack) { App::Data::Take(ack); })) {
        }
    }
    // Goes over a copy of the map, since taking a reward may change the user's own while the loop
    // is still in it.
    for (const auto& [id, quest] : App::Net::StringMap<Ref<App::Net::DailyQuestInfo>>(User().DailyQuest())) {
        const auto row = Table::Reader().DailyQuest.Find(static_cast<int>(id));
        if (!row || quest->state == 0 || quest->value1 < App::Data::Notifier::QuestTarget(row, *quest)) continue;
        const auto request = Make<App::Net::DailyQuestReward::Req>();
        request->idx = static_cast<int>(id);
        Get<App::Net::DailyQuestReward>(request, [](const auto& ack) { App::Data::Take(ack); });
    }
}

void Player::OpenBoxes() {
    // Opens all boxes of one sort with a single request, which carries the number held.
    for (const int box : Boxes::Held(Boxes::Kind::NORMAL))
        Get<App::Net::OpenBox>(Make<App::Net::OpenBox::Req>(box, User().BoxInven()[box]),
                               [&](const auto& ack) { App::Data::TakeBoxes(box, ack); });
}

void Player::HireFriends() {
    for (const auto [id, ware] : Table::Reader().ArmsShop)
        if (ware.Type() == App::Enum::WARE::HERO && !Util::HasUnit(ware.BoxID()) && Util::MayHire(ware.BoxID()) &&
            CanAfford(static_cast<ASSET>(ware.SellType()), User().ShopBoxMap().GetBuyPrice(id))) {
            App::UI::UIApiList::ShopBuyBox(id, [](const auto&) {});
            // Gives the purchase time to arrive, so that the next ware is judged by what is left
            // in the wallet.
            hand.Wait(2);
        }
}

// Whoever isn't careful only cares for what the party wears.
void Player::SharpenWeapons() {
    // Holy weapons and those without a row count as 0, so neither is ever put on here.
    const auto gradeOf = [](int id) {
        const auto row = Table::Reader().Arms.Find(id);
        return row && row.Grade() != App::Enum::WEAPON_GRADE::Holy ? row.Grade() : 0;
    };
    std::vector<int> wanted;
    for (const int hero : User().Slots()) {
        const int worn = User().PC()[hero]->Weapon();
        int best = worn;
        // Only a higher grade replaces the worn weapon, and only one that belongs to this hero.
        // With grade 3 worn and 3 and 5 in the bag, the 5 is taken; without the 5 nothing changes.
        for (const auto& [id, weapon] : User().WeaponInven())
            if (gradeOf(weapon->Idx()) > gradeOf(best) &&
                App::Data::OwnerOf(Table::Reader().Arms[weapon->Idx()]) == hero)
                best = weapon->Idx();
        if (best != worn) Global::UI::ViewOf(hero)->EquipWeapon(best);
        wanted.push_back(best);
    }
    // Comes after the party's weapons, so those are raised first. They are then listed twice, and
    // the second time merely goes on where the first stopped.
    if (habits.careful)
        for (const auto& [id, weapon] : User().WeaponInven()) wanted.push_back(weapon->Idx());
    for (const int id : wanted) {
        const auto weapon = Global::UI::Data().Weapon()[id];
        const auto isRaised = [&] { return !weapon->isMaxLv() && weapon->levelUp(id, {}, false); };
        while (isRaised()) hand.Wait(0.1);
    }
}

// The day's draws, with what tickets there are: each lets one weapon rise beyond its last level.
void Player::Transcend() {
    constexpr int DRAWS_A_DAY = 5, DEAREST = 2;
    const auto heard = [](const std::exception*) {};
    if (!Util::CheckWeaponTransAlarm()) return;
    for (int draws = 0; draws < DRAWS_A_DAY; ++draws) {
        // Asks for 0, 1, 2, 2 and 2 tickets in turn, seven for all five draws; the first needs
        // none.
        if (!CanAfford(ASSET::WEAPON_TRANS_TICKET, std::min(draws, DEAREST))) return;
        User().WeaponTransGet(draws > 0, draws > 0, heard);
        hand.Wait(0.5);
        // Looks for the highest grade whose price can be paid. A later item of the same grade
        // replaces an earlier one, and 0 means that nothing fits, which ends the draws.
        int finest = 0, grade = 0;
        for (const int id : User().Transcendence()->items) {
            const auto steps = Table::Reader().ArmsTranscendence[Table::Reader().Arms[id].Grade()];
            const auto money = static_cast<ASSET>(steps.PriceType());
            if (money == ASSET::DIAMOND || steps.Grade() < grade) continue;  // diamonds are for friends
            if (!CanAfford(money, steps.Price(User().WeaponInven()[id]->Grade()))) continue;
            grade = steps.Grade();
            finest = id;
        }
        if (finest == 0) return;
        User().WeaponTransBuy(finest, heard);
        hand.Wait(0.5);
    }
}

// What lies idle otherwise: stones and return tickets for chests, petals for a holy weapon.
void Player::Trade() {
    constexpr int CHEST_FOR_STONES = 3026, CHEST_FOR_RETURN_TICKETS = 3027, HOLY_WEAPON_FOR_PETALS = 3021;
    for (const int id : {CHEST_FOR_STONES, CHEST_FOR_RETURN_TICKETS, HOLY_WEAPON_FOR_PETALS}) {
        const auto ware = Table::Reader().ArmsShop[id];
        // Both tests are made again after each wait, since a purchase changes the stock as well as
        // the wallet.
        while (!BoxPurchase::IsSoldOut(ware) &&
               CanAfford(static_cast<ASSET>(ware.SellType()), BoxPurchase::PriceOf(ware))) {
            App::UI::UIApiList::ShopBuyBox(id, [](const auto&) {});
            hand.Wait(1);
        }
    }
}

void Player::VisitMine() {
    constexpr size_t PLACES = 6;
    constexpr double LONGEST_VISIT = 600;
    Do(R"(tap OpenMenuPanel/buttonOpen
          wait 0.6
          tap OpenMenuPanel/mine
          wait 3)");
    TapIfShown("MineDefenseRankRewardInfoPanel/buttonConfirm");
    Do("until screen MINE_DEFENCE_SETTING_PANEL 3");
    std::vector<int> heroes = User().Slots();
    for (const auto& [id, hero] : User().CharacterInven())
        if (!std::ranges::count(heroes, hero->idx)) heroes.push_back(hero->idx);
    // Only ever shortens the list. A party of four is filled up with two more heroes, but somebody
    // who owns three goes with three, and no empty entries are added.
    heroes.resize(std::min(heroes.size(), PLACES));
    for (const int hero : heroes)  // most keep their places from the last visit
        if (const std::string face = Text::Format("selectList/{0}", hero); !Holds("node " + face + "/teamTagGroup"))
            TapIfShown(face);
    // The jump is only chosen once the best wave reaches the limit in the table; below it the
    // visit starts from the plain button.
    const bool mayJump = User().Mine()->bestWaveRecord >= Table::ConstInt("Mine_StartWaveReqMax");
    Do(R"(tap MineDefensePanel/buttonStart
          wait 0.6)");
    Do(mayJump ? "tap ConfirmPanel/buttonJump" : "tap ConfirmPanel/buttonStart");
    Do(R"(until scene MineDefence 10
          until battle BATTLE 20
          tap buttonAuto)");
    // Ends as soon as the result shows. After 600 seconds it leaves by the return button, and the
    // last of those lines waits for the same result panel, so the loop then ends in the usual way.
    for (const double end = Time::Real() + LONGEST_VISIT; !Holds("screen MINE_DEFENCE_RESULT_PANEL"); hand.Wait(1))
        if (Time::Real() > end)
            Do(R"(tap buttonReturn
                  until screen CONFRIM_PANEL 3
                  wait 0.6
                  tap ConfirmPanel/buttonReturn
                  until screen MINE_DEFENCE_RESULT_PANEL 10)");
    Do(R"(wait 4
          tap MineDefenseResultPanel/buttonClose
          until scene Scenario 10
          wait 3)");
}

void Player::GoToBed() {
    CloseWindows();
    // Below stage 150 the client just closes, with no stop at the shop for the night.
    if (User().MaxLv() >= 150) {
        Do("open GOODNIGHT_SHOP_PANEL");
        hand.Wait(1);
        TapIfShown("GoodnightShopPanel/buttonConfirm");
        hand.Wait(5);
    }
    Do("close");
    // Comes after the close, so the night passes with no client running: an evening that ends at
    // nine leads to seven in the morning.
    Do("server clock 10h");
}

void Player::Wake() {
    Do("restart");
    Do("until node goStart 20");
    Do("tap goStart");
    hand.Wait(10);
    if (Holds("screen GOODNIGHT_PANEL")) {
        Do("tap GoodnightPanel/buttonConfirm");
        hand.Wait(1);
        // One tap on the plus for each ticket held; whoever isn't careful starts at 0 and taps
        // none.
        for (int tickets = habits.careful ? User().Assets()[ASSET::GOODNIGHT_TICKET]->Value().IntValue() : 0;
             tickets > 0; --tickets)
            TapIfShown("buttonPlus");
        // Read right before the night is collected and compared before SpendKarma, so that neither
        // older karma nor spending gets into the sum.
        const double before = User().Assets()[ASSET::KARMA]->Value().ToDouble();
        Do("tap buttonNormal");
        Do("until scene Scenario 10");
        hand.Wait(10);
        night = User().Assets()[ASSET::KARMA]->Value().ToDouble() - before;
    }
    CloseWindows();
    SpendKarma();
    // Closes for the day as well. The restart after the clock has moved leaves the client ready
    // for the "enter" of PlayEvening.
    Do("close");
    Do("server clock 13h");
    Do("restart");
}

Habits Parse(std::span<char* const> words) {
    Habits habits;
    for (const std::string word : words) {
        if (word == "careful")
            habits.careful = true;
        else if (word == "mine")
            habits.mine = true;
        else if (const auto number = TryParseInt(word); number > 0 && habits.seed == 0)
            (habits.days == 0 ? habits.days : habits.seed) = *number;
        else
            throw GameError(USAGE);
    }
    if (habits.days == 0) habits.days = 30;
    return habits;
}

}  // namespace

int main(int count, char** arguments) try {
    const Habits habits = Parse({arguments + 1, arguments + count});
    // Made before the player, who works on it, and so destroyed after the player.
    MonthClient client(habits.seed);
    Player player(client, habits);
    try {
        // Has a try of its own because the picture needs the player and the client, and both are
        // gone by the time the outer handler runs.
        player.PlayMonth();
    } catch (const JourneyFailure&) {
        player.LeavePicture();
        throw;
    }
} catch (const std::exception& error) {
    std::cerr << error.what() << '\n';
    return 1;
}
