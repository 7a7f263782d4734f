#include "ui/widgets/EffectSound.h"

#include "core/settings/GameOption.h"
#include "engine/audio/Audio.h"
#include "engine/audio/Sound.h"
#include "engine/base/Service.h"
#include "engine/scene/Node.h"
#include "engine/widgets/Button.h"
#include "ui/widgets/ZYUISoundPlay.h"

DESCRIBE(EffectSound) {}

namespace {

constexpr float VOLUME = 0.3f;

struct TheOne {
    Lease<EffectSound> instance;
};

}  // namespace

Ref<EffectSound> EffectSound::Inst() {
    if (!Service<TheOne>().instance) Node::Create("EffectSound")->Add<EffectSound>();
    return Service<TheOne>().instance;
}

void EffectSound::OnCreate() {
    if (Service<TheOne>().instance) return OwnNode().Destroy();
    Service<TheOne>().instance = this;
    OwnNode().SetParent(nullptr);
    OwnNode().persistent = true;
    // A button with a sound of its own plays it through its handler.
    Button::AnyClick().Add([](const Button& button) {
        if (GameOption::EffectSound() && !button.GetNode()->Get<ZYUISoundPlay>())
            Inst()->PlayOneShot(button.sound.empty() ? "Sound/ui_tap" : button.sound);
    });
}

Ref<Sound> EffectSound::mListener() {
    const Ref<Sound> source = OwnNode().GetOrAdd<Sound>();
    source->SetVolume(VOLUME);
    return source;
}

void EffectSound::PlayOneShot(std::string_view path) {
    Audio::PlayOnce(path, mListener()->Volume());
}
