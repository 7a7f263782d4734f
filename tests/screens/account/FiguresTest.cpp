#include "engine/draw/Label.h"
#include "engine/journey/NodePath.h"
#include "model/rules/MissionPower.h"
#include "model/rules/ReturnKarma.h"
#include "modes/pvp/PvP.h"
#include "modes/raid/Raid.h"
#include "net/operations/Missions.h"
#include "net/operations/Raids.h"
#include "net/operations/Stages.h"
#include "practice/society/Guilds.h"
#include "screens/account/sheet/SheetFigures.h"
#include "tables/lookups/ArmBox.h"
#include "tables/rows/CArms.h"
#include "tables/rows/CShop.h"
#include "tables/texts/UIText.h"
#include "tests/support/StageTest.h"
#include "ui/views/Data.h"
#include "ui/views/Unit.h"

namespace {

using namespace SheetFigures;
using enum STATS;
using App::Enum::REWARD_TYPE;
using App::Enum::UI_PANEL;
using Practice::Player;

using Formulas = App::Game::StatFormulas;
using Formula = BigInteger (Formulas::*)(const App::Data::Unit& unit, int level, int grade);

// How the game tells of a bonus: it does so many times as much as without, so much more, or just what the sheet says.
enum Tells { TIMES, MORE, ALL };

struct Use {
    Tells tells;
    std::function<double()> game;
};

// The party's page over a battle, and bonuses that come one at a time. What the sheet says of each has to be what it
// does where the game counts with it.
class Figures : public StageTest {
protected:
    static constexpr int STAGE = 20, LEVEL = 300, GRADE = 20;  // high enough for whole numbers to be exact
    static constexpr int HELPER = 3001, BOX = 101, OWN_WEAPON = 1001;
    static constexpr int FINDS = 2000;

    // Each stat has a weapon that raises it by a quarter, or by two. What makes heroes abler on errands has to be
    // theirs.
    static int WeaponFor(STATS stat) {
        if (stat == MISSION_STAT_UP) return OWN_WEAPON + 1;
        const auto& all = EnumTableOf(stat).Entries();
        const auto place = std::ranges::find(all, static_cast<int>(stat), &EnumTable::Entry::value) - all.begin();
        return Table::Reader().Arms.Values().at(place).ID();
    }
    static std::string WeaponPassives() {
        std::string rows;
        for (const auto& [name, stat] : EnumTableOf(NONE).Entries()) {
            const bool isWhole = std::ranges::count(std::array{MAX_CHAR_LV, LEVEL_UP, LEVEL_DOWN, QUEST_TIME},
                                                    static_cast<STATS>(stat)) > 0;
            rows +=
                Text::Format("{0}{{ID:{1},ArmIdx:{2},OpenLevel:1,Type:{1},Target:2,EquipPossess:2,BaseValue:[{3}]}}",
                             rows.empty() ? "[" : ",", stat, WeaponFor(static_cast<STATS>(stat)), isWhole ? 2 : 0.25);
        }
        return rows + "]";
    }

    void SetUp() override {
        tables["ArmsPassive"] = WeaponPassives();
        // For each kind of thing an errand that brings home nothing else, in seven of ten watches.
        tables["Mission"] = tables["MissionReward"] = "[";
        for (const auto kind :
             {REWARD_TYPE::ARMS_BOX, REWARD_TYPE::ARMS, REWARD_TYPE::STONE, REWARD_TYPE::MISSION_BOX_TICKET}) {
            const int type = static_cast<int>(kind);
            tables["Mission"] +=
                Text::Format("{{Index:{0},Type:1,TargetValue:[{1}],MissionCoin:100,MissionRewardID:{0}}},", type,
                             2000 * 480 / FINDS);
            tables["MissionReward"] +=
                Text::Format("{{Index:{0},RewardID:{0},RewardType:{0},RewardAmount:1,RewardRate:7000}},", type);
        }
        tables["Mission"] += "]", tables["MissionReward"] += "]";

        Start(STAGE, 100, [](Player& player) {
            player.account->helpers[HELPER]->level.SetValue(LEVEL);
            Practice::Guilds::In(player).ById(1).Admit(player.Id(), App::Enum::GUILD_MEM_GRD::NORMAL);
            player.account->guild->gid = 1;
        });
        panels.ShowPanel(UI_PANEL::ACCOUNT_INFO_PANEL);
        Loop::Run(1);
        NodePath("GOTabAccountInfo").Single()->Send("OnClick");
        Loop::Run(0.2);
    }

    // Other fights, for their formulas.
    Ref<App::Game::PvP> Duel() {
        Change([](Player& player) {
            player.account->partyLv = 3;
            player.account->pvp->league = 1;
            player.account->pvp->team = {HERO};
        });
        user.PvPGetNext(nullptr);
        Settle();
        user.PvPGameStart(nullptr);
        Settle();
        const auto duel = Begun<App::Game::PvP>();
        user.pvpNext = nullptr;
        return duel;
    }
    Ref<App::Game::Raid> Raid() {
        user.RaidIndex = 11;
        user.RaidJoins().Add(user.RaidIndex, Make<App::Net::Account::RaidJoin>());
        user.RaidInfo = Make<App::Net::RaidBossOpen::Ack>();
        user.RaidBegin = Make<App::Net::RaidBossBegin::Ack>();
        user.RaidBegin->boss = 2302;
        user.RaidBegin->practice = 1;
        return Begun<App::Game::Raid>();
    }
    template <class Fight>
    Ref<Fight> Begun() {
        const auto fight = Make<Fight>();
        scene->Play(fight);
        fight->Load();
        return fight;
    }

    // At the server; the client loads the account, and the page follows.
    void Change(const Edit& edit) {
        server.Edit(edit);
        user.Init(FetchAccount());
        Global::UI::Data().SetUnitInfo(false);
        panels.GetActiveBasePanel(UI_PANEL::ACCOUNT_INFO_PANEL)->Reload();
    }
    static Edit Raise(STATS stat, SHOP_BUFF item) {
        return [=](Player& player) {
            if (stat != NONE) player.Grant(REWARD_TYPE::WEAPON, 1, WeaponFor(stat));
            for (const auto row : Table::Reader().Shop.Values()) {
                if (item == SHOP_BUFF{} || row.Type() != item || row.Lifetime() > 0) continue;
                const auto lantern = Make<App::Net::Shop>(row.ID());
                lantern->SetLevel(10);
                player.account->shops.Add(row.ID(), lantern);
            }
        };
    }
    static void Bare(Player& player) {
        player.account->partyLv = 1;
        player.account->shops.Clear();
        for (const int64_t weapon : player.account->weaponInven.Keys())
            if (weapon != OWN_WEAPON) player.account->weaponInven.Remove(weapon);
    }

    // Of a label by its name, or of the line of the battle with that title. "25%" is a quarter, "3/50" is 50.
    static double Figure(const std::string& label) {
        std::string text;
        for (const Ref<Node>& title : NodePath("combatInfoGroup/labelTitle").Shown())
            if (title->Get<Label>()->GetText() == label)
                text = title->Parent()->FindChild("labelStats")->Get<Label>()->GetText();
        if (text.empty()) text = NodePath(label).Single()->GetBelow<Label>()->GetText();
        return std::stod(text.substr(text.find('/') + 1)) / (text.ends_with('%') ? 100 : 1);
    }

    void Check(const std::string& label, const Use& use, const Edit& raise, double tolerance = 0.002) {
        const double before = use.game(), saidBefore = Figure(label);
        Change(raise);
        const double after = use.game(), said = Figure(label);
        EXPECT_NE(said, saidBefore) << label;
        switch (use.tells) {
            case TIMES: EXPECT_NEAR((1 + said) / (1 + saidBefore), after / before, tolerance) << label; break;
            case MORE: EXPECT_NEAR(said - saidBefore, after - before, tolerance) << label; break;
            case ALL: EXPECT_NEAR(said, after, tolerance) << label; break;
        }
        Change(Bare);
    }

    // The last level that can be bought.
    double HighestLevel() {
        user.Assets()[ASSET::GOLD]->SetCost(std::string(300, '9'));
        const Ref<App::UI::Unit> hero = Global::UI::Data().Unit()[HERO];
        int level = 1;
        for (; hero->LevelUpCheck(HERO, level + 1); ++level) App::UI::Unit::DropPendingLevelUp();
        return level;
    }
    // The one whose health the hero has.
    double LevelInBattle() {
        int level = 1;
        while (mode->maxHp(*Hero(), level, Hero()->Grade()) < mode->MaxHP(*Hero(), nullptr)) ++level;
        return level;
    }
    double MonstersLevel() {
        mode->Load(STAGE, false);
        return mode->UnitsOf(UNIT_GROUP::ENEMY).back()->Data()->Level();
    }

    // How often an errand for such things finds one.
    double Finds(REWARD_TYPE kind) {
        server.Edit([&](Player& player) {
            const auto errand = Make<App::Net::SoloMission>();
            errand->index = errand->state = errand->maximumCharacterParticipation = errand->charBonusTableIndex = 1;
            errand->missionTableIndex = static_cast<int>(kind);
            player.account->soloMissions = {errand};
            player.dice.Seed(1);
        });
        const auto ack = Ask<App::Net::SoloMissionStart>(
            R"({"index": 1, "joinCharacterIdxList": [1001], "performancePerMin": 2000})");
        return FINDS - static_cast<double>(std::ranges::count(ack->missionInfo->rewardList, nullptr));
    }
    double Coins() {
        Finds(REWARD_TYPE::STONE);
        server.Edit([](Player& player) { player.SetBalance(ASSET::MISSION_COIN, 0); });
        server.MoveClock(3600);
        return BigInteger(Ask<App::Net::SoloMissionEnd>(R"({"index": 1})")->missionCoin->value).ToFloat();
    }
};

TEST_F(Figures, OfTheBattleAreWhatHeroesFightWith) {
    const auto duel = Duel();
    const auto raid = Raid();
    Play(mode);
    const auto grown = [this](App::Game::GameMode& fight, Formula formula) {
        return Use{TIMES, [&, this, formula] { return std::invoke(formula, fight, *Hero(), LEVEL, GRADE).ToFloat(); }};
    };
    const std::map<STATS, Use> uses = {
        {MAX_CHAR_LV, {ALL, [&] { return HighestLevel(); }}},
        {ATK, grown(*mode, &Formulas::atk)},
        {DEF, grown(*mode, &Formulas::Def)},
        {MDEF, grown(*mode, &Formulas::Mdef)},
        {HP, grown(*mode, &Formulas::maxHp)},
        {PVP_ATK, grown(*duel, &Formulas::atk)},
        {PVP_DEF, grown(*duel, &Formulas::Def)},
        {PVP_HP, grown(*duel, &Formulas::maxHp)},
        {RAID_ATK, grown(*raid, &Formulas::atk)},
        {RAID_DEF, grown(*raid, &Formulas::Def)},
        {RAID_HP, grown(*raid, &Formulas::maxHp)},
        {CRIT, {MORE, [&] { return mode->CRIT(*Hero(), nullptr, 0); }}},
        {CPOW, {MORE, [&] { return mode->CPOW(*Hero(), 0, nullptr); }}},
        {EVD_CRIT, {MORE, [&] { return mode->EVD_CRIT(*Hero(), nullptr); }}},
        {CPOW_DEF, {MORE, [&] { return mode->CPOW_DEF(*Hero(), nullptr); }}},
        {HIT, {MORE, [&] { return mode->HIT(*Hero(), nullptr); }}},
        {DOD, {MORE, [&] { return mode->DOD(*Hero(), nullptr); }}},
        {ATTDELAY, {MORE, [&] { return Hero()->Desc->ATTDELAY / mode->ATTDELAY(*Hero(), nullptr, 0); }}},
        {MOVSPD, {TIMES, [&] { return mode->MOVSPD(*Hero(), nullptr, 0); }}},
        {LEVEL_DOWN, {MORE, [&] { return -MonstersLevel(); }}},
        {LEVEL_UP, {MORE, [&] { return LevelInBattle(); }}},
    };
    for (const CombatLine& line : COMBAT_LINES)
        Check(Util::UIText(line.title), uses.at(line.stat), Raise(line.stat, line.item));
}

TEST_F(Figures, OfTheHouseholdAreWhatIsPaidAndEarned) {
    const auto priceOf = [](int unit) {
        return [unit] { return 1 / Global::UI::Data().Unit()[unit]->GetLevelUpCost(LEVEL).ToFloat(); };
    };
    const auto rarest = [] { return Table::GenData().ArmBox.GetBox(BOX)->back().Ratio(); };
    const auto dance = [] { return Ask<App::Net::HelperDanceReward>(R"({"asset": 2, "count": 9999})")->daily->_c; };
    const auto karma = [] { return App::Game::ReturnKarma::WithBonus(1e6, false).ToFloat() / 1e6 - 1; };

    Check("labelExpBonus", {ALL, karma}, Raise(REBIRTH_REWARD, SHOP_BUFF::KARMA_UP));
    Check("labelBoxBonus", {TIMES, rarest}, [](Player& player) { player.account->partyLv = 7; });
    Check("labelFeverGem", {ALL, dance}, Raise(NONE, SHOP_BUFF::DANCE_RATE_UP));
    Check("labelWembGetGold", {TIMES, [&] { return mode->QuestReward().ToFloat(); }}, Raise(QUEST_REWARD, {}));
    Check("labelWembUpgradeCostDecrease", {TIMES, priceOf(HELPER)}, Raise(QUEST_PRICE, {}));
    Check("labelCharUpgradeCostDecrease", {TIMES, priceOf(HERO)}, Raise(HERO_PRICE, {}));
    Check("labelWembGetGoldTimeDecrease", {MORE, [&] { return -mode->QuestCoolTime(); }},
          Raise(QUEST_TIME, SHOP_BUFF::DANCE_TIME_DOWN));
}

TEST_F(Figures, OfErrandsAreWhatIsBroughtHome) {
    constexpr double BY_CHANCE = 0.03;
    const auto finds = [this](REWARD_TYPE kind) { return Use{TIMES, [=, this] { return Finds(kind); }}; };
    Check("labelMissionBox", finds(REWARD_TYPE::ARMS_BOX), Raise(MISSION_BOX_CHANCE, SHOP_BUFF::MISSION_BOX_RATE_UP),
          BY_CHANCE);
    Check("labelMissionWp", finds(REWARD_TYPE::ARMS), Raise(MISSION_WEAPON_CHANCE, {}), BY_CHANCE);
    Check("labelMissionStone", finds(REWARD_TYPE::STONE), Raise(MISSION_STONE_CHANCE, {}), BY_CHANCE);
    Check("labelMissionWater", finds(REWARD_TYPE::MISSION_BOX_TICKET),
          Raise(MISSION_BOX_TICKET_CHANCE, SHOP_BUFF::MISSION_BOX_TICKET_RATE_UP), BY_CHANCE);
    Check("labelMissionMedal", {TIMES, [&] { return Coins(); }}, Raise(MISSION_COIN_RATE_UP, {}));
    const auto powerOfNobody = [] {
        const auto errand = Make<App::Net::SoloMission>();
        errand->missionTableIndex = static_cast<int>(REWARD_TYPE::STONE);
        return App::Data::MissionPower(*errand, &App::UI::Data::GetCollectionStat).Of(std::vector<int>()).perMinute;
    };
    Check("labelMissionStat", {ALL, powerOfNobody}, Raise(MISSION_STAT_UP, SHOP_BUFF::MISSION_POWER_UP));
}

}  // namespace
