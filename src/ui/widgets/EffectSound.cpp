#include "ui/widgets/EffectSound.h"

#include "engine/audio/Audio.h"
#include "engine/audio/Sound.h"
#include "engine/base/Service.h"
#include "engine/scene/Node.h"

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
}

Ref<Sound> EffectSound::mListener() {
    const Ref<Sound> source = OwnNode().GetOrAdd<Sound>();
    source->SetVolume(VOLUME);
    return source;
}

void EffectSound::PlayOneShot(std::string_view path) {
    Audio::PlayOnce(path, mListener()->Volume());
}
