/*
 * Checks the pictures and dialogues that a stage shows, and that the next stage waits for them.
 * Each test first writes table rows and constants, then calls Start and plays by killing, winning
 * or losing. The outcome is read from the mode's state, from the picture's node and from loads,
 * the list of stages loaded so far.
 */
#include "engine/journey/NodePath.h"
#include "tests/support/StageTest.h"

using testing::ElementsAre;

namespace {

class Story : public StageTest {
protected:
    void UsePicture(int seconds, bool clickable) {
        // The reward row of stage 1 and the picture row are joined by ImageID 3. Doubled braces
        // come out of Format as single ones, and the int turns the flag into 1 or 0.
        tables["MapReward"] = R"([{ID: 1, MapID: 1, Stage: 1, Reborn: -1, ImageID: 3}])";
        tables["StillImage"] =
            Text::Format(R"([{{Idx: 1, ImageID: 3, PrefabPath: "UI/Still/still03", Sustain: {0}, Clickable: {1}}}])",
                         seconds, int{clickable});
    }
    static bool PictureShows() { return !NodePath("still03").Shown().empty(); }
};

TEST_F(Story, APictureShowsBetweenTheWinAndTheNextStageForAllItsTime) {
    UsePicture(100, false);
    Start();
    Kill(UNIT_GROUP::ENEMY);
    ASSERT_TRUE(Reaches(STAGE_STATE::IMAGE));
    // This picture is not clickable, so the call must leave it up for the remaining 99 of its 100
    // seconds.
    mode->StopStillImage();
    Loop::Run(99);
    EXPECT_TRUE(PictureShows());
    EXPECT_THAT(loads, ElementsAre(1)) << "and the stage does not run out behind it";
    LoadsNext(2);
    EXPECT_FALSE(PictureShows());
    // The loss on stage 2 leads back to stage 1, and the win there goes on to stage 2 with no
    // picture in between.
    Lose();
    Win();
    EXPECT_THAT(loads, ElementsAre(1, 2, 1, 2)) << "and once in a run is enough";
}

TEST_F(Story, TheFirstPictureShowsOnceOnADeviceAndATouchClosesIt) {
    UsePicture(100, true);
    StageMode::SaveStillImageView(0);
    Start(7);
    ASSERT_TRUE(Reaches(STAGE_STATE::IMAGE));
    // With a clickable picture the same call closes it at once and returns to the battle.
    mode->StopStillImage();
    EXPECT_EQ(mode->State(), STAGE_STATE::BATTLE);
    Win();
    Loop::Run(0.5);
    EXPECT_EQ(mode->State(), STAGE_STATE::BATTLE);
}

TEST_F(Story, AWonStageWaitsForItsDialogueHoweverLong) {
    tables["MapReward"] = R"([{ID: 1, MapID: 1, Stage: 1, Reborn: -1, DialogueID: 1}])";
    tables["Dialogue"] = R"([{Idx: 1, DialogueID: 1, CharacterID: 1001, Time: 1, Dialogue: "Wait."},
        {Idx: 2, DialogueID: 1, CharacterID: 1001, Time: 2, Dialogue: "Now."}])";
    consts["Dialogue_Sustain"] = 80;
    Start();
    Loop::Run(1.5);
    Kill(UNIT_GROUP::ENEMY);
    // The 70 seconds stay below the 80 that the constant allows, so stage 2 must not have been
    // loaded yet.
    Loop::Run(70);
    EXPECT_THAT(loads, ElementsAre(1));
    LoadsNext();
    EXPECT_THAT(loads, ElementsAre(1, 2));
}

struct ChatCase {
    int returns, speaker;
    float rate;
    bool talks;
};
class RandomDialogue : public Story, public testing::WithParamInterface<ChatCase> {};

TEST_P(RandomDialogue, NeedsAReturnLuckAndItsSpeakers) {
    const ChatCase chat = GetParam();
    consts["Rand_Dialogue_Rate"] = chat.rate;
    // Speaker 0 stands for a table without any random dialogue.
    tables["RandDialogue"] = chat.speaker == 0 ? "[]" : "[{DialogueID: 1}]";
    tables["Dialogue"] = Text::Format("[{{Idx: 1, DialogueID: 1, CharacterID: {0}}}]", chat.speaker);
    Start(1, 0, [&](Practice::Player& player) { player.account->reborn->count = chat.returns; });
    EXPECT_EQ(static_cast<bool>(mode->Dialogue()), chat.talks);
}

// The first two cases talk. The others each spoil one condition of the first: no return, a rate of
// 0, a speaker who does not fit, or no dialogue at all.
INSTANTIATE_TEST_SUITE_P(, RandomDialogue,
                         testing::Values(ChatCase{1, 1001, 1, true}, ChatCase{1, 3001, 1, true},
                                         ChatCase{0, 1001, 1, false}, ChatCase{1, 1001, 0, false},
                                         ChatCase{1, 1002, 1, false}, ChatCase{1, 0, 1, false}));

}  // namespace
