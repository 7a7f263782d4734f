#include "ui/panels/BackKey.h"

#include "core/settings/GameOption.h"
#include "engine/base/Time.h"
#include "engine/draw/Screen.h"
#include "engine/widgets/Input.h"
#include "engine/widgets/Touch.h"
#include "ui/panels/Panel.h"
#include "ui/widgets/EffectSound.h"

namespace {

// The store's window, a film or a sign-in lies above the game, under a root of its own.
bool IsOutside() {
    Ref<Node> front = Touch::At(Screen::Size() / 2);
    while (front && front->Parent()) front = front->Parent();
    return front && front->persistent && front != Global::UI::Panel().UIRoot();
}

}  // namespace

void App::UI::BackKey::Step() {
    constexpr float REPEAT_SECONDS = 0.3f;
    const bool acts = delayTime > REPEAT_SECONDS && Input::IsHeld(Key::ESCAPE);
    if (acts) delayTime = 0;
    if (delayTime < 1) delayTime += Time::Delta();
    if (!acts || IsOutside()) return;
    EffectSound::Inst()->PlayOneShot("Sound/ui_back");
    Global::UI::Panel().BackBtnCtrl();
}
