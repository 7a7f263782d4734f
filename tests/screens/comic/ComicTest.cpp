/*
 * Opens the first stage with its comic, takes away the pictures and slides, and checks that the
 * pages can still be turned and the battle reached.
 */
#include "engine/draw/Texture.h"
#include "engine/journey/NodePath.h"
#include "engine/motion/tween/TweenKinds.h"
#include "tests/support/StageTest.h"

namespace {

using Comic = StageTest;

TEST_F(Comic, PicturesAndSlidesThatAreMissingDoNotHoldTheFirstStage) {
    user.IsViewComic = false;
    Start();
    ASSERT_TRUE(Reaches(STAGE_STATE::IMAGE));
    const Ref<Node> comic = NodePath("IntroComic").Single();
    for (const Ref<Texture>& picture : comic->GetAllBelow<Texture>()) picture->SetPicture(nullptr);
    for (const Ref<MoveTween>& slide : comic->GetAllBelow<MoveTween>()) slide->Destroy();

    for (int page = 1; page <= 5; ++page) {
        // Each page has to offer its button again, even though no slide is left to finish.
        ASSERT_TRUE(StepUntil([] { return !NodePath("buttonNext").Shown().empty(); })) << "page " << page;
        NodePath("buttonNext").Single()->Send("OnClick");
    }
    EXPECT_FALSE(panels.IsComicOpen());
    TakeErrors();  // each slide that is missing was told
    // The still image is stopped anew at each check, until the battle has begun.
    EXPECT_TRUE(StepUntil([this] {
        mode->StopStillImage();
        return mode->State() == STAGE_STATE::BATTLE;
    }));
}

}  // namespace
