/*
 * Shows a number that rises and fades. Play restarts both tweens, Grow only the fade, and the end
 * of the fade calls Finish, which hides the node and gives it up. SetUp runs inside the first
 * Play, so Grow must come after one.
 */
#include "battle/show/UpAndFadeNum.h"

#include "core/scene/Resource.h"
#include "core/settings/CInfo.h"
#include "engine/base/Text.h"
#include "engine/draw/Label.h"
#include "engine/motion/tween/TweenKinds.h"
#include "tables/texts/UIText.h"

DESCRIBE(UpAndFadeNum) {
    FIELD(label);
}

namespace {

const char* FontOf(std::string_view language) {
    if (language == "TH") return "Font/NotoSansThaiBold";
    return language == "JP" ? "Font/HeadlineJP" : "Font/Headline";
}

}  // namespace

void UpAndFadeNum::SetUp() {
    moveUp = OwnNode().Get<MoveTween>();
    sizeDown = OwnNode().Get<FadeTween>();
    label->isNotChange = true;
    label->SetFont(FontOf(Global::Info().Language));
    sizeDown->onFinished.Add(On(this, &UpAndFadeNum::Finish));
}

void UpAndFadeNum::Play(int level) {
    // SetUp is not repeated while both tweens live, so Finish is added to onFinished just once.
    if (!moveUp || !sizeDown) SetUp();
    OwnNode().SetActive(true);
    isPlaying = true;
    moveUp->Restart();
    Show(level);
}

void UpAndFadeNum::Grow(int by) {
    // After Play(1), Grow(2) shows 3 and the fade starts over.
    Show(shown + by);
}

void UpAndFadeNum::Show(int level) {
    shown = level;
    label->SetText(Text::Format("{0} + {1}", Util::UIText("UI_Character_004"), level));
    sizeDown->Restart();
}

void UpAndFadeNum::Finish() {
    isPlaying = false;
    const Ref<Node> go = GetNode();
    go->SetActive(false);
    if (!Global::Manager::Resource().Release(go, true)) go->Destroy();
}
