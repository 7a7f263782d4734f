#pragma once

#include "engine/scene/Component.h"

class Sound;

// The one source of the interface's effect sounds. It outlives scenes; a second one destroys itself.
class EffectSound : public Component {
    COMPONENT(EffectSound, Component)

    static Ref<EffectSound> Inst();  // made on first use

    Ref<Sound> mListener();
    // Sounds overlap.
    void PlayOneShot(std::string_view path);

private:
    void OnCreate() override;
    void OnUnreadMails(int waiting);

    int mailsKnown = 0, mailsTold = 0;
};
