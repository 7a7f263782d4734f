/*
 * Plays six crowded stages and checks that every listed sort of skill, projectile, buff, dispel,
 * stand-by and unit turned up at least once. SetOut rebuilds the account for a party and starts
 * the story; FightOneStage keeps a fight going for a while and then ends it. Both the battle log
 * and the units seen on the field are boiled down to "kind sort" strings in one set. The test
 * compares that set with its list at the end, so it says what is missing and not which stage
 * should have shown it.
 */
#include <set>

#include "battle/kinds/Corvane.h"
#include "battle/kinds/Helper.h"
#include "battle/kinds/NPC.h"
#include "battle/kinds/Shaman.h"
#include "battle/kinds/SummonBearUnit.h"
#include "battle/kinds/UnitPools.h"
#include "battle/tools/BattleLog.h"
#include "battle/tools/FieldScene.h"
#include "core/enums/STANDBY_TYPE.h"
#include "engine/base/Numbers.h"
#include "model/units/NPC.h"
#include "model/units/PC.h"
#include "model/user/User.h"
#include "modes/Scenario.h"
#include "tables/rows/CStandby.h"
#include "tests/support/OldAccount.h"
#include "tests/support/ServerTest.h"

namespace {
using namespace App;
using Enum::UNIT_GROUP;
using Ids = std::vector<int>;

constexpr int LONG_STUN = 7112;
constexpr int LONG_ATTACK_UP = 7101;

// The story, where guests of other stages join each line-up and nobody falls until the test says so.
struct CrowdedStory : Game::Scenario {
    // One huge value for every unit, whatever its level or grade, keeps both sides alive until
    // ForceDie is called.
    BigInteger maxHp(const Data::Unit&, int, int) override { return BigInteger(1e30); }
    std::optional<float> PartyRage() const override { return 1; }

    void Invite(const Ids& monsters) {
        int pos = 0;
        for (const int id : monsters) {
            const Ref<Unit::NPC> guest = Global::Pool::NPC().GetObject(id);
            guest->Init(Make<Data::NPC>(id, monLv, UNIT_GROUP::ENEMY), this);
            // The guests are spread over places 1 to 5 in turn, so seven of them stand at 1, 2, 3,
            // 4, 5, 1 and 2.
            guest->Spawn(1 + pos++ % 5, 0, 1);
            ctrlList.AddUnit(guest);
        }
    }
};

class LongBattleTest : public ServerTest {
protected:
    // All the other heroes stand by, and are sure to be called.
    void SetOut(const Ids& party) {
        // The story of the party before must be left and its requests settled first, or they could
        // mix with the account that is rebuilt below.
        if (story) story->Leave();
        Settle();
        server.Edit([&](Practice::Player& player) {
            Net::Account& saved = *player.account;
            // The account was already filled for the previous party, so its collections are
            // emptied before Fill runs again.
            saved.characters.Clear(), saved.helpers.Clear(), saved.battlepets.Clear(), saved.pets.Clear();
            OldAccount::Fill(saved);
            saved.maps.clear();
            saved.slots = party;
            saved.stage = 41;
            // Each row of the table goes to the hero it belongs to, which gives every stand-by
            // skill an owner.
            for (const auto [id, row] : Table::Reader().Standby)
                saved.characters[row.CharIdx()]->standby.Add(id, Make<Net::Skill>(id, 500));
        });
        Data::User& user = Global::Data::User();
        user.Reset();
        user.Init(FetchAccount());
        // The active skills are lowered after the account has been read, so this touches the
        // user's data in the game and not the account on the server.
        for (const auto& hero : user.PC().Values())
            for (const auto& [seqNo, skill] : hero->Active) skill->SetLevel(1);
        user.ShopBuff().Set(Enum::SHOP_BUFF::TIME_SCALE_UP, 2);

        story = Make<CrowdedStory>();
        scene->Play(story);
        story->Load(user.Stage(), false);
    }

    // The monsters are kept strong, for the heroes to weaken. One hero may be kept stunned, for the others to cure.
    void FightOneStage(const Ids& guests, int stunned = 0) {
        // Guests may only join once the battle is on; before that the line-up is still that of the
        // stage being loaded.
        ASSERT_TRUE(StepUntil([&] { return story->State() == Enum::STAGE_STATE::BATTLE && !story->IsEnd(); }));
        const int stage = story->StageNo();
        story->SetTimeScale(2);
        story->Invite(guests);
        if (story->Helper()->GainStone) seen.insert("stand-by GET_STONE");
        for (int second = 0; second < 20; ++second) {
            if (second == 15)
                for (const auto& hero : story->UnitsOf(UNIT_GROUP::PLAYER)) hero->BeginRageMode();
            // The buff is renewed every second, so that one which was dispelled or ran out is
            // there again for the next dispel.
            for (const auto& monster : story->UnitsOf(UNIT_GROUP::ENEMY))
                monster->ApplySkillBuff(Table::GenData().Buff[LONG_ATTACK_UP].front());
            // The default of 0 names no unit, and then nobody is stunned.
            if (const auto hero = story->GetUnit(stunned))
                hero->ApplySkillBuff(Table::GenData().Buff[LONG_STUN].front());
            Loop::Run(1);
            // Projectiles and summoned units may be gone again soon, so the field is looked at
            // after every second and not just at the end.
            NoteControls();
        }
        for (const auto& hero : story->UnitsOf(UNIT_GROUP::PLAYER)) hero->FreeRageMode();
        const auto isOver = [&] {
            // The stage number is compared before anything is killed, so the monsters of the next
            // stage are spared. Until then each step kills again, as more monsters may have
            // appeared.
            if (story->StageNo() != stage) return true;
            for (const auto& monster : story->UnitsOf(UNIT_GROUP::ENEMY)) monster->ForceDie(false);
            return false;
        };
        ASSERT_TRUE(StepUntil(isOver, 60)) << stage;
        // A lost stage could change the number too, so it must also have gone up.
        EXPECT_GT(story->StageNo(), stage);
    }

    void NoteControls() {
        for (const auto& ctrl : story->Ctrls().All()) {
            seen.insert("unit " + std::string(EnumName(ctrl->GENERIC())));
            if (ctrl.As<Unit::Shaman>()) seen.insert("unit shaman");
            if (ctrl.As<Unit::Corvane>()) seen.insert("unit jumper");
            if (ctrl.As<Unit::SummonBearUnit>()) seen.insert("unit bear");
        }
    }

    // The last words of a line tell its sort.
    void NoteLog() {
        for (const std::string& line : BattleLog::Lines()) {
            const std::vector<std::string> words = Text::Words(line);
            // The second word is the kind and the last one the sort. A dispel has two words of
            // interest at its end, and both are noted.
            const std::string& kind = words[1];
            seen.insert(kind + " " + words.back());
            if (kind == "dispel") seen.insert("dispel " + words[words.size() - 2]);
            if (kind != "standby") continue;
            // The word holds the number of the stand-by skill after one leading character, so
            // "x1234" would give 1234; its type comes from the table.
            const int type = Table::GenData().Standby[ParseInt(words[2].substr(1, 4))].Type();
            seen.insert("stand-by " + std::string(EnumName(static_cast<Enum::STANDBY_TYPE>(type))));
        }
    }

    Ref<FieldScene> scene = FieldScene::Create();
    Ref<CrowdedStory> story;
    std::set<std::string> seen;
};

TEST_F(LongBattleTest, ShowsEverySortOfSkillShotBuffDispelAndUnit) {
    BattleLog::Start();
    // The three parties take turns to cover all fourteen heroes. In the second stage of each, the
    // last of the party is kept stunned: 1005, 1010 and 1014.
    for (const Ids& party :
         {Ids{1001, 1002, 1003, 1004, 1005}, {1006, 1007, 1008, 1009, 1010}, {1011, 1012, 1013, 1014}}) {
        SetOut(party);
        // A fatal failure inside the helper only returns from the helper; the macro is needed to
        // stop the test as well.
        ASSERT_NO_FATAL_FAILURE(FightOneStage({2013, 2023, 2043, 2053, 2103, 2113, 2193}));
        ASSERT_NO_FATAL_FAILURE(FightOneStage({2123, 2163, 2183, 2304, 2307, 2315}, party.back()));
    }
    story->Leave();
    NoteLog();

    const std::pair<std::string, const char*> wanted[] = {
        {"skill", "NEAR PROJECTILE SUMMON MOVE_ATTACK BUFF MOVE_BACK_AND_BUFF RUN_ATTACK DISPEL"},
        {"projectile", "1 2 3 4 5 6 7"},
        {"buff", "BUFF STUN SCALE AGGROS"},
        {"debuff", "DAMAGE"},
        {"knock-back", "KNOCK_BACK_FAST KNOCK_BACK_MOTION"},
        {"dispel", "BOTH BUFF DEBUFF RAGE SELF PLAYER_ALL ENEMY_SINGLE"},
        {"stand-by", "GET_STONE RANDOM_SKILL STAGE_SKILL"},
        {"unit", "PC_UNIT NPC_UNIT SUMMON_UNIT HELP_UNIT PET_UNIT BATTLE_PET_UNIT PROJECTILE shaman jumper bear"},
    };
    // Each sort is expected on its own, so one run names everything that never occurred instead of
    // stopping at the first gap.
    for (const auto& [kind, sorts] : wanted)
        for (const std::string& sort : Text::Words(sorts))
            EXPECT_TRUE(seen.contains(kind + " " + sort)) << "never occurred: " << kind << " " << sort;
}

}  // namespace
