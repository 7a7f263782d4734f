/*
 * Goes through the bonus tables and checks that what each row promises moves a real figure of the
 * game. The tests call After twice, without the bonus and with it; it changes the account,
 * rebuilds the stats and lets Felt read the figure for that stat. Felt turns every figure so that
 * larger is better, which is why one comparison serves them all. The rows come from the tables
 * themselves, so a new one is tested without a change here, provided that Felt knows its stat.
 */
#include "battle/mode/GameMode.h"
#include "core/enums/BATTLE_PET.h"
#include "core/enums/WEAPON_GRADE.h"
#include "model/rules/SleepWatch.h"
#include "model/rules/WeaponUtil.h"
#include "modes/cave/Cave.h"
#include "tables/rows/CArms.h"
#include "tables/rows/CArmsTranscendence.h"
#include "tables/rows/CCharacter.h"
#include "tables/rows/CCostume.h"
#include "tables/rows/CCostume_Ability.h"
#include "tables/rows/CPassive.h"
#include "tables/rows/CPetArmsSet.h"
#include "tests/support/StageTest.h"
#include "ui/helpers/StartStage.h"
#include "ui/views/Data.h"
#include "ui/views/Unit.h"

namespace {

using namespace App;
using Enum::STATS;

constexpr int OZ = 1011, TAVIKOO = 1004, ORVELIN = 1008, WEMBLISS = 1014, GRIBBLE = 3001;

// What players own brings what its words say: each bonus of the game is given to a party of newcomers, and has to
// change the very figure that it names.
class Promises : public StageTest {
protected:
    Promises() {
        Start(900, 1000, [](Practice::Player& player) {
            // Everyone is granted first, so that the loop over the account's characters below also
            // reaches the newly granted ones.
            for (const auto [id, row] : Table::Reader().Character) {
                if (row.UnitType() != Enum::BATTLE_PET::UNIT_TYPE) player.Grant(Enum::REWARD_TYPE::CHARACTER, 1, id);
            }
            for (const auto& [id, hero] : player.account->characters) hero->level.SetValue(200);
            player.account->slots = {TAVIKOO, ORVELIN};  // who would visit others' fights at the helper's level
            player.account->sleep = Make<Net::Sleep>();
            // An hour of sleep and a karmaPerMin above zero give SleepWatch something to reckon
            // with; a bonus in percent on nothing would stay nothing.
            player.account->sleep->begin = Global::Utils().Secs() - 3600;
            player.account->reborn->karmaPerMin = 1000;
        });
    }

    // Larger is better. Whoever alone has a use for the stat has it; everybody else's is like the bearer's.
    double Felt(STATS stat, int bearer) {
        static const std::map<STATS, int> OWNERS = {
            {STATS::CORVANE_GAUGE_UP, TAVIKOO}, {STATS::CORVANE_GAUGE_RATE, TAVIKOO}, {STATS::SOULGAIN_RATE, ORVELIN},
            {STATS::SOULGAIN_UP, ORVELIN},      {STATS::FAKE_MANA, WEMBLISS},         {STATS::FATAL_MANA, WEMBLISS}};
        const auto owner = OWNERS.find(stat);
        const int whose = owner != OWNERS.end() ? owner->second : bearer;
        // OZ steps in when the one who is asked for is not among the user's characters.
        const Ref<Data::PC> pc = user.FindPC(user.CharacterInven().Contains(whose) ? whose : OZ);
        const Data::Unit& hero = *pc;
        const auto level = [&](int id) { return Global::UI::Data().Unit()[id]->GetLevelUpCost(500).ToDouble(); };
        switch (stat) {
            // Extra levels have no figure of their own here and are looked for in the health that
            // they bring.
            case STATS::LEVEL_UP:
            case STATS::HP: return mode->MaxHP(hero, nullptr).ToDouble();
            case STATS::ATK: return mode->ATK(hero, nullptr).ToDouble();
            case STATS::DEF: return mode->DEF(hero, nullptr).ToDouble();
            case STATS::MDEF: return mode->MDEF(hero, nullptr).ToDouble();
            case STATS::CRIT: return mode->CRIT(hero, nullptr, 0);
            case STATS::CPOW: return mode->CPOW(hero, 0, nullptr);
            case STATS::EVD_CRIT: return mode->EVD_CRIT(hero, nullptr);
            case STATS::CPOW_DEF: return mode->CPOW_DEF(hero, nullptr);
            case STATS::HIT: return mode->HIT(hero, nullptr);
            case STATS::DOD: return mode->DOD(hero, nullptr);
            // Negated, since a shorter delay is better: going from 1.0 to 0.8 reads as -1.0 to
            // -0.8, which is a rise. The times and prices below are turned in the same way.
            case STATS::ATTDELAY: return -mode->ATTDELAY(hero, nullptr, 0);
            case STATS::MOVSPD: return mode->MOVSPD(hero, nullptr, 0);
            case STATS::QUEST_REWARD: return mode->QuestReward().ToDouble();
            case STATS::QUEST_TIME: return -mode->QuestCoolTime();
            case STATS::QUEST_PRICE: return -level(GRIBBLE);
            case STATS::HERO_PRICE: return -level(OZ);
            case STATS::REBIRTH_REWARD: return mode->RebornReward(false).ToDouble();
            case STATS::OFF_LIMIT: return mode->MaxEnableLv();
            case STATS::SLEEP_KARMA: return Game::SleepWatch({}).Walk().Karma().ToDouble();
            case STATS::CORVANE_GAUGE_RATE: return mode->CorvayneRate(hero, true);
            case STATS::CORVANE_GAUGE_UP: return mode->CorvayneGauage(hero, 1, true);
            // Only whole steps are felt: from 1.5 to 1.9 nothing changes, from 1.9 to 2.0 it does.
            case STATS::CORVANE_MOVE_MAX: return std::floor(hero.GameStats().Get(stat));
            case STATS::SOULGAIN_RATE: return mode->SoulGainRate(hero, true);
            case STATS::SOULGAIN_UP: return mode->SoulGain(hero, true, true);
            case STATS::START_STAGE_MAX: return GameStatUtil::StartStageMax();
            case STATS::FOOD_COST_REDUCTION: return -GameStatUtil::CalculateStartStageFoodCost();
            case STATS::FAKE_MANA: return mode->FakeMana(hero, true, false);
            case STATS::FATAL_MANA: return mode->FatalMana(hero, true, false);
            case STATS::POISON: return Game::Cave().POISONREDUCE(hero, nullptr);
            case STATS::CAVE_MOVE_PER_SEC: return Game::CaveSpeed().Of(hero);
            // The tests of raids and caves fight and dash with these.
            case STATS::RAID_ATK:
            case STATS::RAID_DEF:
            case STATS::CAVE_DASH_GAIN_UP: return hero.GameStats().Get(stat);
            // Before and after are then both 0, so the comparison fails and the row shows up in
            // the test.
            default: return 0;  // nothing reads it
        }
    }

    // The same after a change of the account.
    template <class Change>
    double After(STATS stat, int bearer, Change change) {
        change();
        // The figures are read from stats worked out earlier. Without these two calls, in this
        // order after the change, Felt would still see the old account.
        user.ModifyStats();
        user.ApplyGameStats();
        return Felt(stat, bearer);
    }
    // Replaces whatever the user has of this weapon. A level below 1 leaves it unowned, which the
    // tests use both as a starting point and to clean up.
    void Own(int weapon, int level, int step) {
        user.WeaponInven().Remove(weapon);
        if (level < 1) return;
        const auto item = Make<Net::WeaponItem>(weapon, level, 1);
        item->_g = step;
        user.WeaponInven().Set(weapon, item);
    }
};

TEST_F(Promises, EachPowerOfAWeaponIsFeltAsItOpensAndAtTheEnd) {
    for (const auto [id, row] : Table::Reader().ArmsPassive) {
        const auto arms = Table::Reader().Arms.Find(row.ArmIdx());
        if (!arms || arms.Type() == Enum::BATTLE_PET::UNIT_TYPE) continue;
        // The hero follows from the weapon's type: type 11 belongs to 1011, which is OZ.
        const int weapon = arms.ID(), hero = 1000 + arms.Type();
        const auto stat = static_cast<STATS>(row.Type());
        // The weapon is put into the hero's hand, as its power need not be felt from the inventory
        // alone.
        if (const auto record = user.CharacterInven().GetOr(hero)) record->weapon = weapon;

        // Shops and pages tell of later powers with holy weapons only.
        EXPECT_TRUE(row.OpenLevel() <= 1 || arms.Grade() == Enum::WEAPON_GRADE::Holy) << weapon;
        const bool isFirst = user.WeaponInven().Contains(weapon);  // nobody is without it
        // For a power that opens at level 1 this is level 0, so the weapon is not owned at all.
        const double before = After(stat, hero, [&] { Own(weapon, row.OpenLevel() - 1, 0); });
        const double opened = After(stat, hero, [&] { Own(weapon, row.OpenLevel(), 0); });
        const double grown = After(stat, hero, [&] { Own(weapon, 10, 0); });
        // The power also has to keep growing after it has opened, so the highest state is held
        // against level 10 without any step.
        const double last = After(stat, hero, [&] { Own(weapon, 25, 3); });
        const std::string what = Text::Format("{0} {1}: {2}", weapon, arms.Name(), EnumName(stat));
        if (!isFirst) {
            EXPECT_GT(opened, before) << what;
        }
        EXPECT_GT(last, grown) << what;
        // Puts back what was there: true becomes level 1, false takes the weapon away.
        Own(weapon, isFirst, 0);
    }
}

TEST_F(Promises, EveryLevelOfASkillBringsSomething) {
    for (const auto [id, row] : Table::Reader().Passive) {
        // The helper is kept in an inventory of its own, so GRIBBLE is looked up there and brought
        // to the same type as the others.
        const auto hero = row.CharIdx() == GRIBBLE ? user.HelperInven().GetOr(GRIBBLE).As<Net::Character>()
                                                   : user.CharacterInven().GetOr(row.CharIdx());
        // This also passes over the rows that belong to no hero; the lucky coin is tested with
        // those further down.
        if (!hero) continue;
        const auto stat = static_cast<STATS>(row.Type());
        std::vector<double> felt;
        // Level 0 is the hero without the skill, so felt[n] is the figure at level n. The skill
        // stays at its top level afterwards, and later ones are measured on top of it.
        for (int level = 0; level <= row.MaxLevel(); ++level)
            felt.push_back(After(stat, row.CharIdx(), [&, id = id] {
                hero->passive.Remove(id);
                if (level > 0) hero->passive.Add(id, Make<Net::Skill>(id, level));
            }));
        // A level is compared with the one two below it, or with 0. A single level may therefore
        // bring nothing, as where only whole steps count, but two in a row may not: 0, 1, 1, 2
        // passes, while 0, 1, 1, 1 fails at level 3.
        for (int level = 1; level <= row.MaxLevel(); ++level)
            EXPECT_GT(felt[level], felt[std::max(0, level - 2)]) << id << " " << row.Name() << " level " << level;
    }
}

TEST_F(Promises, WhatIsWornOrDrawnOrTranscendedIsFelt) {
    const auto& tables = Table::Reader();
    for (const auto [id, row] : tables.Costume_Ability) {
        const auto costume = Make<Net::Costume>();
        costume->idx = row.CostumeID();
        // The costume must not run out while it is being tested.
        costume->ttl = std::numeric_limits<int64_t>::max();
        const int hero = tables.Costume[costume->idx].Character();
        const auto stat = static_cast<STATS>(row.Type());
        const double before = After(stat, hero, [&] { user.CostumeMap().Clear(); });
        EXPECT_GT(After(stat, hero, [&] { user.CostumeMap().Add(costume->idx, costume); }), before) << id;
    }
    for (const auto [id, row] : tables.Passive) {
        if (row.CharIdx() > 0) continue;
        const auto stat = static_cast<STATS>(row.Type());
        // An empty coin has to be there first: the figure before is taken with it, and the change
        // below writes into it.
        user.SetLuckyCoin(Make<Net::LuckyCoin>());
        const double before = After(stat, OZ, [] {});
        EXPECT_GT(After(stat, OZ, [&, id = id] { user.GetLuckyCoin()->passiveIdList = {id}; }), before) << row.Name();
    }
    for (const auto [id, arms] : tables.Arms) {
        const auto steps = tables.ArmsTranscendence.Find(arms.Grade());
        // Steps count from 1 but their types from 0, so step 1 is held against step 0 with the
        // first type. Grades without a row are passed over. Nobody is given the weapon to hold, so
        // owning it has to be enough.
        for (int step = 1; steps && step <= steps.TypeLength(); ++step) {
            const auto stat = static_cast<STATS>(steps.Type(step - 1));
            const double before = After(stat, OZ, [&, id = id] { Own(id, 1, step - 1); });
            EXPECT_GT(After(stat, OZ, [&, id = id] { Own(id, 1, step); }), before) << arms.Name();
            // Taken away again, so that its bonuses do not add to those of the next weapon.
            Own(id, 0, 0);
        }
    }
}

TEST_F(Promises, EachGiftOfAWholeOutfitIsFelt) {
    const auto pet = Make<Net::BattlePet>();
    pet->idx = static_cast<int>(Enum::BATTLE_PET::CHAR_INDEX_01);
    user.BattlePetInven().Add(pet->idx, pet);
    for (const auto [id, set] : Table::Reader().PetArmsSet) {
        const auto parts = WeaponUtil::WeaponsOf(set);
        // Brings all parts of the outfit to one level and puts them on the pet. At level 0 they
        // are no longer owned and each slot gets its bare weapon instead. Slots count from 1,
        // parts from 0.
        const auto wear = [&](int level) {
            pet->weapons.Clear();
            for (int slot = 0; slot < std::ssize(parts); ++slot) {
                Own(parts[slot], level, 0);
                pet->weapons.Set(slot + 1, level > 0 ? parts[slot] : WeaponUtil::BareWeapon(slot + 1));
            }
        };
        for (int order = 0; order < set.ActivateArmsPassiveLength(); ++order) {
            const auto row = Table::Reader().ArmsPassive[set.ActivateArmsPassive(order)];
            const auto stat = static_cast<STATS>(row.Type());
            // The whole outfit stands one level short of the gift here. For a gift that opens at
            // level 1 the pet wears nothing of it.
            const double before = After(stat, OZ, [&] { wear(set.ActivateLevel(order) - 1); });
            EXPECT_GT(After(stat, OZ, [&] { wear(set.ActivateLevel(order)); }), before)
                << set.Name() << ": " << EnumName(stat);
        }
        // The parts go before the next outfit is tried, so that each one is measured without the
        // others.
        wear(0);
    }
}

}  // namespace
