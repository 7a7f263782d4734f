// The caves against tables of cases that a second program has worked out.
#include "model/rules/WeaponUtil.h"
#include "model/units/PC.h"
#include "tables/rows/CCave.h"
#include "tests/modes/CaveRunTest.h"
#include "tests/support/Cases.h"

namespace {
using namespace App;
using Cases::Case;
using Data::CaveEventManager;

// Lists stand in the case files as JSON text: "[3,1]" becomes 3 and 1.
std::vector<int> Numbers(const std::string& json) {
    std::vector<int> numbers;
    Json::DecodeInto(json, numbers);
    return numbers;
}

template <class Rows>
std::vector<int> IdsOf(const Rows& rows) {
    std::vector<int> ids;
    for (const auto& row : rows) ids.push_back(row.Idx());
    return ids;
}

// Seeds are read as 64 bits and cut to 32, so 4294967295 and -1 are the same seed. Skipping first
// shows that dice taken up after some draws go on with the same numbers.
TEST_F(EngineTest, TheDiceOfTheCavesGiveTheSameNumbersEverywhere) {
    for (const Case& c : Cases::Read("cave-random.tsv")) {
        Data::SeededRandom dice(static_cast<int32_t>(ParseInt64(c["seed"])));
        dice.Skip(c.Int("skip"));
        std::vector<int> values;
        for (const int range : Numbers(c["ranges"])) values.push_back(dice.Next(range));
        EXPECT_EQ(values, Numbers(c["values"])) << c["seed"];
    }
}

// The event is the first row of its table, unless the case brings events of its own.
std::vector<int> Pick(CaveEventManager& dice, const std::string& pick, float value) {
    const auto event = Table::Reader().CaveEvent.ValueAt(0);
    if (pick == "coin") return IdsOf(dice.PickLuckyCoinCaveBuffInfo(ToInt(value)));
    if (pick == "shop") return IdsOf(dice.PickCaveShopProduct(event));
    // A row that tests as false becomes an empty list, so a pick that finds nothing is written as
    // [] in the case file.
    const auto found = [](auto row) { return row ? std::vector{row.Idx()} : std::vector<int>(); };
    if (pick == "random") return found(dice.PickRndEvent());
    return pick == "fork" ? found(dice.PickCaveForked(event)) : found(dice.PickMonsterCaveLevelInfo(event));
}

TEST_F(EngineTest, WhatTheDicePickInTheCaves) {
    // The numbers go into EventType of the event row that is added for these picks. Other picks
    // get no such row here.
    const std::map<std::string, int> kinds{{"battle", 2}, {"shop", 7}, {"fork", 10}};
    for (const Case& c : Cases::Read("cave-picks.tsv")) {
        const std::string pick = c["pick"];
        std::string tables = c["tables"];
        // Drops the closing brace of the JSON object so that more tables can be appended; it is
        // put back when the tables are used. The added text begins with a comma, so the case must
        // bring at least one table.
        tables.pop_back();
        if (kinds.contains(pick))
            tables += Text::Format(R"(, "CaveEvent": [{{"Idx": 1, "EventType": {0}, "Value": {1}}}])", kinds.at(pick),
                                   c["value"]);
        // Here the cave leads to a group of tracks to draw from. Otherwise an empty track 1 is
        // enough, since the run names it as already drawn. Doubled braces are for Format; the
        // plain string below is not formatted and has single ones.
        if (pick == "track")
            tables += Text::Format(R"(, "Cave": [{{"Idx": 1, "TrackGroupID": {0}}}], "CaveEvent": [{{"Idx": 1, )"
                                   R"("EventType": 1}}, {{"Idx": 2, "EventType": 2}}])",
                                   c["value"]);
        else
            tables += R"(, "CaveTrack": [{"Idx": 1, "EventList": []}])";
        Cases::UseTables({}, tables + "}");

        Net::CaveData run;
        run.seed = c.Int("seed");
        run.seedIndex = c.Int("used_before");
        // The comparison gives 1, the Idx of the added rows, or 0 for nothing drawn yet.
        run.eventId = run.trackId = pick != "track";  // or the track would be drawn as well
        CaveEventManager dice;
        dice.InitFromSaveData(run, 1);
        std::vector<int> picked = dice.RewardDistList();
        // A track is drawn while the saved data is read in, so its result is already there: the
        // track first, then the reward distances. For the other picks the list is replaced.
        if (pick == "track")
            picked.insert(picked.begin(), dice.CurrentTrackIdx());
        else
            picked = Pick(dice, pick, ParseFloat(c["value"]));
        EXPECT_EQ(picked, Numbers(c["picked"])) << c["case"];
        // The right pick after a wrong number of draws would still shift everything drawn later,
        // so the count is compared too.
        EXPECT_EQ(dice.RandomIndex(), c.Int("used_after")) << c["case"];
    }
}

TEST_F(CaveRunTest, ARunIsTakenUpWhereItStood) {
    constexpr int EMBER = 405;
    for (const Case& c : Cases::Read("cave-place.tsv")) {
        const auto record = NewRecord({1001});
        record->distance = ParseFloat(c["distance"]);
        // Event and track are both set, so the run takes them up as saved instead of starting
        // without any.
        record->eventId = EMBER;
        record->trackId = 1;
        EXPECT_EQ(CaveEventManager::CaveAt(record->distance), c.Int("cave")) << c["distance"];
        EXPECT_EQ(CaveEventManager::SlotAt(record->distance), c.Int("slot")) << c["distance"];
        const Ref<Run> run = Enter(record);
        // An event that begins at once leaves nothing lying ahead; otherwise its item waits on the
        // way.
        EXPECT_EQ(run->caveItemList.empty(), c.Int("at_once") == 1) << c["distance"];
        // The next case enters a new run in the same fixture, so this one must take its items and
        // units with it.
        run->RemoveItems();
        run->RemoveAll();
    }
}

TEST_F(CaveRunTest, OnlyThePlaceThatIsReachedBegins) {
    std::string events, list;
    for (int slot = 0; slot < 10; ++slot) {
        // Slot n gets event 100 + n, so the slot can be told later from the event that has begun:
        // 107 means slot 7.
        events += Text::Format(R"({0}{{"Idx": {1}, "EventType": 4, "EffectSkin": "cave_ember"}})", slot ? "," : "",
                               100 + slot);
        list += Text::Format("{0}{1}", slot ? "," : "", 100 + slot);
    }
    TestTables::UseWorld({{"CaveEvent", "[" + events + "]"},
                          {"CaveTrack", R"([{"Idx": 1, "GroupID": 1, "Rate": 10000, "EventList": [)" + list + "]}]"}});
    for (const Case& c : Cases::Read("cave-travel.tsv")) {
        const auto record = NewRecord({1001});
        record->distance = ParseFloat(c["start"]);
        // Set before the run is entered, and overwritten by each case, as the user is shared
        // between them.
        user.ShopBuff().Set(Enum::SHOP_BUFF::TIME_SCALE_UP, ParseFloat(c["game_speed"]));
        const Ref<Run> run = Enter(record);
        std::vector<float> steps;
        Json::DecodeInto(c["steps"], steps);
        std::string met;
        for (const float step : steps) {
            // The counter and the items are cleared before each step, so whatever is found
            // afterwards comes from this step alone. A long step that passes several places should
            // log just the one it reaches.
            hud->caves = 0;
            run->RemoveItems();
            run->caveItemList.clear();
            run->CheckEventChangeDist(step);
            if (hud->caves)
                met += Text::Format(R"(,["cave",{0}])", CaveEventManager::CaveAt(run->TotalDistanceTraveled()));
            if (!run->caveItemList.empty()) met += Text::Format(R"(,["slot",{0}])", run->currentEvent.Idx() - 100);
        }
        // Each entry brings a comma in front, and substr(1) drops the first. It throws on an empty
        // string, so every case has to meet at least one place.
        EXPECT_EQ("[" + met.substr(1) + "]", c["met"]);
        EXPECT_FLOAT_EQ(run->TotalDistanceTraveled(), ParseFloat(c["distance"]));
        run->RemoveItems();
        run->RemoveAll();
    }
}

// A hero of no account, as strong as the test wants.
struct Runner : Data::PC {
    Runner() : PC(Record()) {}
    static Ref<Net::Character> Record() {
        const auto record = Make<Net::Character>();
        record->idx = 1001;
        record->level.SetValue(1);
        record->grade.SetValue(1);
        return record;
    }
    // Hands out the stats of the test as they are, so the bonuses set by a case are the whole of
    // it.
    const Net::Stats& GetStats() const override { return stats; }
    Net::Stats stats;
};

TEST_F(CaveRunTest, HowFastTheyRun) {
    const auto runner = Make<Runner>();
    for (const Case& c : Cases::Read("cave-speed.tsv")) {
        Cases::UseTables({}, {},
                         Text::Format(R"({{"Cave_Spd_Key": {0}, "Cave_Spd_Min": {1}, "Cave_Limit_Speed": {2}, )"
                                      R"("Cave_BoosterJetpack": {3}}})",
                                      c["log_base"], c["least"], c["limit"], c["boots_speed"]));
        runner->Desc->MOVSPD = ParseFloat(c["move_speed"]);
        runner->stats.Set(Enum::STATS::MOVSPD, ParseFloat(c["move_bonus"]));
        runner->stats.Set(Enum::STATS::CAVE_MOVE_PER_SEC, ParseFloat(c["cave_bonus"]));
        // Wearing n boots means the list holds 201 n times; 0 empties it and so removes those of
        // the case before.
        user.CaveInfo->booster.assign(c.Int("boots"), 201);
        // Built anew in each round, after the constants and the boots of the case are in place.
        const Game::CaveSpeed speeds;
        // Compared without tolerance, unlike the distances and shares in the other tables.
        EXPECT_EQ(speeds.Of(*runner), ParseFloat(c["speed"]));
        EXPECT_EQ(speeds.Of(*runner) >= speeds.limit, c.Int("at_limit") == 1);
    }
}

TEST_F(CaveRunTest, HowMuchTheMistTakes) {
    const auto runner = Make<Runner>();
    for (const Case& c : Cases::Read("cave-mist.tsv")) {
        Cases::UseTables({}, {}, Text::Format(R"({{"Cave_BoosterPoisonResist": {0}}})", c["scarf_strength"]));
        runner->stats.Set(Enum::STATS::POISON, ParseFloat(c["resistance"]));
        user.CaveInfo->booster.assign(c.Int("scarf"), 101);
        const float mist = Table::Reader().Cave[c.Int("cave")].PoisonDMG();
        // The resistance is a divisor: a mist of 0.1 against a reduction of 2 takes 0.05.
        EXPECT_FLOAT_EQ(mist / Run().POISONREDUCE(*runner, nullptr), ParseFloat(c["lost_share"]));
    }
}

TEST_F(CaveRunTest, TheSmallDragonFillsTheDashFaster) {
    TestTables::UseWorld({{"CaveTrack", R"([{"Idx": 1, "GroupID": 1, "Rate": 10000,
                                            "EventList": [101, 101, 101, 101, 101, 101, 101, 101, 101, 101]}])"}});
    // Runs 50 steps of 0.1, five seconds, and returns the gain, so the gauge a run starts with
    // does not matter.
    const auto filled = [this] {
        const auto run = Enter(NewRecord());
        const float before = run->DashGauge();
        for (int step = 0; step < 50; ++step) run->Next(0.1f);
        return run->DashGauge() - before;
    };
    // Measured before the account gets its pet, because later runs would have the bonus.
    const float plain = filled();
    Prepare([](Practice::Player& player) {
        constexpr int NUBBIN = 9992, SMALL_DRAGON = 17;
        const auto pet = Make<Net::BattlePet>();
        pet->idx = NUBBIN;
        int part = 0;
        // Each weapon is both worn by the pet, on parts counted from 1, and owned in the
        // inventory.
        for (const int weapon : WeaponUtil::WeaponsOf(Table::Reader().PetArmsSet[SMALL_DRAGON])) {
            pet->weapons.Set(++part, weapon);
            player.account->weaponInven.Set(weapon, Make<Net::WeaponItem>(weapon, 10, 1));
        }
        player.account->battlepets.Add(NUBBIN, pet);
    });
    EXPECT_NEAR(filled(), plain * 1.175f, 0.01f);
}

// Walks through whole caves and takes all that lies there.
class CaveRuns : public CaveRunTest {
protected:
    // Returns a JSON list of what was met, in order, to be compared as text with the case. The run
    // is kept as a member because Meet and SlotEvent read it, and the test asks it for the draws
    // afterwards.
    std::string Walk(const Case& c) {
        branches = Numbers(c["branches"]);
        redraws = Numbers(c["redraws"]);
        log.clear();

        const auto record = NewRecord(Numbers(c["party"]));
        record->seed = static_cast<int32_t>(ParseInt64(c["seed"]));
        record->seedIndex = c.Int("seed_index");
        record->luckyCoinToss = c.Int("coin_toss");
        record->trackId = c.Int("track");
        record->eventId = c.Int("event");
        record->isEnd = c.Int("event_done") == 1;
        record->distance = ParseFloat(c["distance"]);
        run = Enter(record);

        // Counts from the start of the current cave: in cave 2 with 3 caves to go, the end is (2 -
        // 1 + 3) = 4 cave lengths, wherever in cave 2 the run began.
        const int end = (CaveEventManager::CaveAt(record->distance) - 1 + c.Int("caves")) * CaveEventManager::METRES;
        Note(R"(["track",{0},{1}])", CaveEventManager::CaveAt(record->distance), run->ceManager.CurrentTrackIdx());
        // A finished event is not met again. An unfinished one is taken from the record, or from
        // the slot if none was saved.
        if (!record->isEnd) Meet(record->eventId ? Table::Reader().CaveEvent[record->eventId] : SlotEvent());
        // Stops before the step that would touch the end, so the first slot of the cave behind it
        // is neither met nor drawn for.
        while (run->TotalDistanceTraveled() + CaveEventManager::SLOT_METRES < end) {
            hud->caves = 0;
            run->Walk(CaveEventManager::SLOT_METRES);
            const int cave = CaveEventManager::CaveAt(run->TotalDistanceTraveled());
            if (run->IsCaveEnded()) {
                Note(R"(["end",{0}])", cave);
                break;
            }
            if (hud->caves) Note(R"(["track",{0},{1}])", cave, run->ceManager.CurrentTrackIdx());
            Meet(SlotEvent());
        }
        return "[" + log.substr(1) + "]";
    }

    // What the track has planned for this slot. That may be a random event, while currentEvent
    // holds what it turned into.
    TBL::Data::CCaveEvent SlotEvent() const {
        return run->ceManager.GetCaveEvent(CaveEventManager::SlotAt(run->TotalDistanceTraveled()));
    }

    // Deals with one event to its end, so that the walk can go on. The planned event is passed in
    // just to tell whether the current one was drawn at random.
    void Meet(TBL::Data::CCaveEvent begun) {
        if (begun.EventType() == static_cast<int>(Event::RANDOM_EVENT))
            Note(R"(["random",{0}])", run->currentEvent.Idx());
        const int event = run->currentEvent.Idx();
        if (const auto kind = run->CaveEventType(); kind == Event::BATTLE_NORMAL || kind == Event::BATTLE_BOSS) {
            Note(R"(["battle",{0},{1}])", event, run->ceManager.GetCaveLevelData()[0].LevelID());
            run->KillAll();
            // A step of no time lets the run notice the victory without moving the party on.
            run->Next(0);
            run->ClearWithoutPC(true);
        }
        run->TakeAll();
        if (const Game::CaveOffer offer = TakeOffer(); offer.coins)
            TossCoins(event, offer.coins);
        else if (!offer.goods.empty()) {
            Note(R"(["shop",{0},{1}])", event, Json::Encode(IdsOf(offer.goods)));
            run->OnShopBuy();
        }
        // The fork is taken out of the hud before the branch is met. Meet calls itself for the
        // branch, and would otherwise find the same fork again.
        if (const auto fork = std::exchange(hud->fork, {})) {
            const int branch = Next(branches);
            Note(R"(["fork",{0},{1}])", fork.Idx(), fork.CaveEventID(branch));
            run->OnForkClicked(branch);
            Meet(Table::Reader().CaveEvent[fork.CaveEventID(branch)]);
        }
    }

    void TossCoins(int event, Ref<Game::LuckyCoinBuffHolder> coins) {
        // With 2 redraws the coins are logged three times and drawn anew twice. The break stands
        // before the draw, so no draw is spent on coins that nobody sees.
        for (int redraw = Next(redraws);; --redraw) {
            Note(R"(["coin",{0},{1},{2}])", event, Json::Encode(IdsOf(coins->buffList)),
                 Json::Encode(coins->pcIdxList));
            if (redraw == 0) break;
            coins = run->PrepareLuckyCoinBuff();
        }
        run->OnLuckyCoinClicked(coins->buffList[0], coins->pcIdxList[0]);
    }

    // Takes the choices from the front, one for each question. When they run out the answer is 0:
    // the first branch, or no redraw.
    static int Next(std::vector<int>& choices) {
        if (choices.empty()) return 0;
        const int choice = choices.front();
        choices.erase(choices.begin());
        return choice;
    }
    template <class... A>
    void Note(const char* form, A... values) {
        log += "," + Text::Format(form, values...);
    }

    Ref<Run> run;
    std::vector<int> branches, redraws;
    std::string log;
};

TEST_F(CaveRuns, EverythingOnTheWayFollowsFromTheSeed) {
    for (const Case& c : Cases::Read("cave-runs.tsv")) {
        EXPECT_EQ(Walk(c), c["log"]) << c["case"] << " " << c["seed"];
        // An equal log may still hide an extra draw at the very end, which the count shows.
        EXPECT_EQ(run->ceManager.RandomIndex(), c.Int("draws")) << c["case"] << " " << c["seed"];
        run->RemoveItems();
        run->RemoveAll();
    }
}

}  // namespace
