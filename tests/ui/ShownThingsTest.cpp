/*
 * Puts widgets, sprites, labels and animated figures on nodes and checks what a viewer would find
 * there: texts, pictures, tints, active nodes and the order of callbacks. A test builds its nodes
 * under the fixture's root or in a box, feeds the component, and lets Loop run for some seconds
 * where time matters. Run lengths are picked to fall between two expected events, so changing a
 * duration means recounting the strings and numbers expected after it. Some tests read the table
 * set chosen in the fixture's constructor.
 */
#include <gmock/gmock.h>

#include "engine/base/Numbers.h"
#include "engine/content/Template.h"
#include "engine/draw/Display.h"
#include "engine/draw/Label.h"
#include "engine/draw/Pictures.h"
#include "engine/draw/Sprite.h"
#include "engine/motion/effect/Effect.h"
#include "engine/motion/figure/Figure.h"
#include "engine/motion/tween/TweenKinds.h"
#include "tables/rows/CArms.h"
#include "tables/rows/CGuildIcon.h"
#include "tables/texts/UIText.h"
#include "tests/engine/widgets/WidgetTest.h"
#include "tests/support/TestTables.h"
#include "ui/helpers/GuildEmblem.h"
#include "ui/helpers/RanksAndRegions.h"
#include "ui/panels/Panel.h"
#include "ui/widgets/AnimEventEffectTester.h"
#include "ui/widgets/CommonItem.h"
#include "ui/widgets/LabelUpdator.h"
#include "ui/widgets/StateBehaviour.h"
#include "ui/widgets/UIAnimationCtrl.h"
#include "ui/widgets/UISkeletonCharactersManager.h"
#include "ui/widgets/UITweenSequence.h"

namespace {

using App::Enum::REWARD_TYPE;
using testing::ElementsAre;

class ShownThings : public WidgetTest {
protected:
    ShownThings() {
        TestTables::UseWorld();
        Global::UI::Panel();  // gives labels their texts
    }
};

// The tweens are added as groups 3, 1, 2, so the expected order can come only from the group
// numbers, not from the order of adding. Three tweens of 0.1 s fit into the 0.5 s run, and the dot
// marks the sequence's own callback after the last tween.
TEST_F(ShownThings, ASequencePlaysItsTweensByTheirGroupsInBothDirections) {
    const Ref<Node> node = Box("Node", {.size = Vec2(10, 10)});
    std::string ended;
    for (const int group : {3, 1, 2}) {
        const auto tween = node->Add<FadeTween>();
        tween->group = group;
        tween->duration = 0.1f;
        tween->from = 0;
        tween->onFinished.Add([&ended, group] { ended += std::to_string(group); });
    }
    const auto sequence = node->Add<UITweenSequence>();
    sequence->isStart = false;
    sequence->playType = UITweenSequence::PlayType::Once;
    for (const bool forward : {true, false}) {
        sequence->Play(forward, [&] { ended += "."; });
        Loop::Run(0.5);
    }
    // The exchange empties the string as it is read, so the looping half starts its record from
    // nothing.
    EXPECT_EQ(std::exchange(ended, {}), "123.321.");
    EXPECT_FALSE(sequence->IsPlaying());

    // Backwards in a loop, tweens end at about 0.1, 0.2, 0.3 and 0.4 s, which gives 3, 2, 1 and 3
    // again by 0.45 s. No dot appears, because a loop does not reach an end. Resetting stops it
    // and puts alpha back to the tweens' from value, 0.
    sequence->playType = UITweenSequence::PlayType::Loop;
    sequence->Play(false, [&] { ended += "."; });
    Loop::Run(0.45);
    EXPECT_EQ(ended, "3213");
    sequence->ResetAllTweens();
    EXPECT_FALSE(sequence->IsPlaying());
    EXPECT_EQ(node->alpha, 0);
}

// Counting from 10 to -90 stands near -40 after half a second, so the whole way takes about one
// second whatever the distance. The tolerance of 3 allows for the length of a frame. The later run
// of 1.1 s is past the end, so there the text must be exact.
TEST_F(ShownThings, ALabelCountsToItsNumber) {
    const auto label = Box("Label", {.size = Vec2(100, 30)})->Add<Label>();
    const auto counter = label->GetNode()->Add<LabelUpdator>();
    counter->Init(10);
    counter->SetData(-90);
    Loop::Run(0.5);
    EXPECT_NEAR(ParseInt(label->GetText()), -40, 3);
    counter->SetData(7, "{0} of 9");
    Loop::Run(1.1);
    EXPECT_EQ(label->GetText(), "7 of 9");

    // A one with thirty zeros is too large for built-in integers, so this goes through BigInteger.
    // After 0.3 s the count is still under way; DisplayString then writes the final number at
    // once, even on an inactive node.
    const std::string much = "1" + std::string(30, '0');
    counter->Init("0");
    counter->SetData(much);
    Loop::Run(0.3);
    EXPECT_NE(label->GetText(), BigInteger(much).ToDisplay(false));
    label->GetNode()->SetActive(false);
    counter->DisplayString();
    EXPECT_EQ(label->GetText(), BigInteger(much).ToDisplay(false));
}

// With true as its last argument, Init leaves the item inactive, and PlayPutInAnimation is what
// makes it visible. Text and icon are read only after that.
TEST_F(ShownThings, ARewardWaitsHiddenUntilItIsPutIn) {
    const auto item = Instantiate("UI/Common/CommonItem1", root)->Get<CommonItem>();
    const auto picture = [&](const char* name) { return item->GetNode()->FindBelow(name); };
    const auto text = [&] { return item->GetNode()->GetBelow<Label>()->GetText(); };
    item->Init(REWARD_TYPE::GOLD, 5, 1'234'567, 1, true);
    EXPECT_FALSE(item->GetNode()->IsActive());
    item->PlayPutInAnimation();
    EXPECT_TRUE(item->GetNode()->IsActive());
    EXPECT_EQ(text(), "x" + BigInteger(1'234'567).ToDisplay(false));
    EXPECT_TRUE(picture("iconItem")->IsActive() && !picture("iconBox")->IsActive());

    // The same item is filled again without a new instance, so each Init must also hide the icon
    // that the previous kind had shown: first iconItem gives way to iconBox, then iconBox to
    // iconCommon.
    item->Init(REWARD_TYPE::ARMS_BOX, 101, 2, 0, false);
    EXPECT_TRUE(picture("iconBox")->IsActive() && picture("iconBox")->Get<Sprite>()->GetPicture());
    item->InitGuildMissionPoint(30, 2, false);
    EXPECT_EQ(text(), "+30");
    EXPECT_TRUE(picture("iconCommon")->IsActive() && !picture("iconBox")->IsActive());
}

TEST_F(ShownThings, AFlagTintsItsPatternAndNoEmblemIsWithoutPicture) {
    Ref<Sprite> flag, pattern, mark;
    for (Ref<Sprite>* part : {&flag, &pattern, &mark}) {
        *part = Box("Part", {.size = Vec2(10, 10)})->Add<Sprite>();
        (*part)->SetArt("emblems/guild_flag_01");
    }
    App::Net::Guild::Emblem emblem;
    // The tint is set to black before each call, so a colour left over from the previous cloth
    // cannot satisfy the next check.
    const auto show = [&](int cloth) {
        emblem.flagcolor = cloth;
        pattern->tint = Color::Black();
        Util::ShowGuildEmblem(emblem, flag, pattern, mark);
        return pattern->tint;
    };
    EXPECT_EQ(show(0), Color::Bytes(40, 0, 0));
    EXPECT_EQ(flag->SpriteName(), Table::Reader().GuildIcon[1001].Resources());
    EXPECT_EQ(show(1003), Color::Bytes(0, 0, 20));
    // Neither 0 nor 1999 leads to a picture of its own; both end at the picture of row 1001. The
    // loop below then requires that the flag's atlas holds the picture of every row.
    show(1999);
    EXPECT_EQ(flag->SpriteName(), Table::Reader().GuildIcon[1001].Resources());
    for (const auto [id, row] : Table::Reader().GuildIcon)
        EXPECT_TRUE(flag->AtlasHolds(row.Resources())) << row.Resources();

    EXPECT_EQ(Util::GuildJoinTypeText(3, "KR"), Util::UIText("UI_GUILD_010"));
    EXPECT_THAT(Util::GuildJoinTypeText(4, "KR"), testing::HasSubstr(Util::GetGlobalZoneName("KR")));
    EXPECT_EQ(Util::GuildJoinTypeText(0, "KR"), "");
}

// A card that is open or locked.
class TwoFacedCard : public StateBehaviour<TwoFacedCard> {
    COMPONENT(TwoFacedCard, StateBehaviour<TwoFacedCard>)

    struct Face : StateBase {
        void OnCreate() override { Owner().told += "made "; }
        void OnEnter() override { Owner().told += "in "; }
        void OnExit() override { Owner().told += "out "; }
    };
    // Each face gets its own child node before it is registered. Registering runs OnCreate, hence
    // the two "made" before the first "in".
    void RegisterStates() override {
        for (Face* face : {&open, &locked}) {
            face->go = Node::Create("Face", GetNode());
            RegisterState(*face);
        }
    }

    // The states are members of the card and are handed over by reference, so they live exactly as
    // long as the card does.
    Face open, locked;
    std::string told;
};
DESCRIBE(TwoFacedCard) {}

TEST_F(ShownThings, ACardShowsOneOfItsStates) {
    const auto card = Box("Card", {.size = Vec2(10, 10)})->Add<TwoFacedCard>();
    // Registering chooses no state: until the first SetState there is no current one and both
    // faces stay hidden.
    EXPECT_FALSE(card->CurrentState() || card->open.go->IsActive() || card->locked.go->IsActive());
    card->SetState(card->open);
    card->SetState(card->locked);
    // Setting the state that is already current is not skipped: it leaves and enters again, which
    // adds the last "out in" to the record.
    card->SetState(card->locked);
    EXPECT_TRUE(!card->open.go->IsActive() && card->locked.go->IsActive());
    EXPECT_EQ(card->told, "made made in out in out in ");
}

TEST_F(ShownThings, HeroesStandOnAScreenAndChangeTheirClothes) {
    using Placing = UISkeletonCharactersManager::Placing;
    const auto stage = Box("Stage", {.size = Vec2(600, 300)})->Add<UISkeletonCharactersManager>();
    stage->SetCharacter({.idx = 1001, .pos = {-100, -80}, .costumeIdx = 100101, .weaponIdx = 1003, .scale = 57});
    // Without isMultiSpawn, a second placing of 1001 changes the hero already standing there, so
    // the count stays 1. It names no costume or weapon, yet the skin and the weapon from the first
    // call remain.
    stage->SetCharacter({.idx = 1001, .pos = {-80, -80}, .animName = "run"});
    EXPECT_EQ(stage->GetNumOfCharacters(1001), 1);
    const Ref<Figure> hero = stage->GetCharacter(1001)->anim;
    EXPECT_EQ(hero->AnimationName(), "run");
    EXPECT_THAT(hero->Skins(), ElementsAre("c1"));
    EXPECT_TRUE(hero->SlotPicture("weapon"));
    // With isMultiSpawn a second body of the same hero is added and is reached as place 1. Turning
    // it away from the default direction mirrors it, so scale 57 becomes -57 on x.
    stage->SetCharacter(
        {.idx = 1001, .pos = {60, -80}, .scale = 57, .isDirectionDefault = false, .isMultiSpawn = true});
    ASSERT_TRUE(stage->GetCharacter(1001, 1));
    EXPECT_EQ(stage->GetCharacter(1001, 1)->anim->GetNode()->LocalScale().x, -57);
    Loop::Run(0.3);
    // A picture of the stage is written only when the WIDGET_SHOTS variable names a folder;
    // otherwise nothing is saved.
    if (const char* folder = std::getenv("WIDGET_SHOTS")) Display::SavePng(folder + std::string("/heroes.png"));

    const auto inHand = [&] { return stage->GetCharacter(1001)->anim->SlotPicture("weapon"); };
    for (const int weapon : {1004, 1003}) {  // the bodies come back from the pool
        stage->Init();
        stage->SetCharacter({.idx = 1001, .weaponIdx = weapon});
        EXPECT_EQ(inHand(), Pictures::FindInAtlas("Weapon/PC1001", Table::Reader().Arms[weapon].Sprite()));
    }
    // These bodies may have worn a costume or held a weapon before. A placing that names neither
    // must therefore show no skin and an empty weapon slot, at both places.
    stage->Init();
    stage->SetCharacter(Placing{.idx = 1001});
    stage->SetCharacter(Placing{.idx = 1001, .isMultiSpawn = true});
    for (const int place : {0, 1}) {
        EXPECT_THAT(stage->GetCharacter(1001, place)->anim->Skins(), ElementsAre());
        EXPECT_FALSE(stage->GetCharacter(1001, place)->anim->SlotPicture("weapon"));
    }
}

TEST_F(ShownThings, AFigureSetsOffTheEffectsOfItsEvents) {
    const Ref<Node> coach = Instantiate("Effects/Common/Skeletal/Pelloran_Front", root);
    coach->Add<AnimEventEffectTester>();
    coach->GetBelow<Figure>()->SetAnimation("idle", false);
    const auto notes = coach->FindBelow("Notes")->Get<Effect>(), dust = coach->FindBelow("Dust")->Get<Effect>();
    // The notes have to start between 0.1 and 0.25 s of the idle animation, while the dust must
    // still be waiting at the later moment.
    Loop::Run(0.1);
    EXPECT_FALSE(notes->IsPlaying());
    Loop::Run(0.15);
    EXPECT_TRUE(notes->IsPlaying() && !dust->IsPlaying());
}

TEST_F(ShownThings, AFigurePlaysAListOfAnimations) {
    const Ref<Figure> hero = Figure::Create("PC/PC1001", root)->Get<Figure>();
    std::vector<std::string> played;
    hero->onComplete.Add([&](const Ref<TrackEntry>& entry) { played.push_back(entry->Name()); });
    // The
    const auto list =
        Make<App::UI::UIAnimationCtrl>(hero, std::vector<std::string>{"run", "idle", ""}, std::vector{2, 1, 0});
    // Ten times the speed only shortens the wait; the order of completions is what counts. Run
    // ends twice and idle once, the empty name with count 0 adds no completion, and the list
    // begins again with run.
    list->SetTimeScale(10);
    list->OnStart();
    while (played.size() < 5) Loop::Step();
    EXPECT_THAT(played, ElementsAre("run", "run", "idle", "run", "run"));
}

}  // namespace
