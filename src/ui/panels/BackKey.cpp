#include "ui/panels/BackKey.h"

#include "core/settings/GameOption.h"
#include "engine/base/Time.h"
#include "engine/widgets/Input.h"
#include "ui/panels/Panel.h"
#include "ui/widgets/EffectSound.h"

void App::UI::BackKey::Step() {
    constexpr float REPEAT_SECONDS = 0.3f;
    const bool acts = delayTime > REPEAT_SECONDS && Input::IsHeld(Key::ESCAPE);
    if (acts) delayTime = 0;
    if (delayTime < 1) delayTime += Time::Delta();
    if (!acts) return;
    if (GameOption::EffectSound()) EffectSound::Inst()->PlayOneShot("Sound/ui_back");
    Global::UI::Panel().BackBtnCtrl();
}
