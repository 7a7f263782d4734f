/*
 * Plays the interface's short sounds: one for each button click, chosen by the button's look, and
 * one for newly arrived mail. The first instance registers itself, leaves the scene tree and
 * subscribes to both events; from then on the handlers do the work. Every sound is subject to the
 * player's option, and PlayOneShot asks for it again since it can be called from elsewhere.
 */
#include "ui/widgets/EffectSound.h"

#include "core/settings/GameOption.h"
#include "engine/audio/Audio.h"
#include "engine/audio/Sound.h"
#include "engine/base/Service.h"
#include "engine/draw/Sprite.h"
#include "engine/scene/Node.h"
#include "engine/widgets/Button.h"
#include "model/user/User.h"
#include "net/connection/ServerNotices.h"
#include "ui/tabs/TabContainer.h"
#include "ui/widgets/ZYUISoundPlay.h"

DESCRIBE(EffectSound) {}

namespace {

constexpr float VOLUME = 0.3f;

// A button of no use now is an ash picture, or covered by one.
bool IsOff(const Node& button) {
    const auto isAsh = [&button](const Ref<Sprite>& sprite) {
        const std::string& name = sprite->SpriteName();
        // Only a sprite wider than half the button counts, so a small ash icon on a live button
        // does not make it deny: on a button 200 wide it has to exceed 100.
        const bool isWhole = sprite->GetNode()->size.x * 2 > button.size.x;
        return isWhole && name.starts_with("btn_") && name.ends_with("_off");
    };
    const auto covers = [&](const Ref<Node>& neighbour) {
        const Ref<Sprite> sprite = neighbour->Get<Sprite>();
        return sprite && neighbour->IsActive() && neighbour->LocalPosition() == button.LocalPosition() && isAsh(sprite);
    };
    return std::ranges::any_of(button.GetAllBelow<Sprite>(Node::SHOWN_ONLY), isAsh) ||
           (button.Parent() && std::ranges::any_of(button.Parent()->ChildrenView(), covers));
}

struct TheOne {
    Lease<EffectSound> instance;
};

}  // namespace

Ref<EffectSound> EffectSound::Inst() {
    if (!Service<TheOne>().instance) Node::Create("EffectSound")->Add<EffectSound>();
    return Service<TheOne>().instance;
}

void EffectSound::OnCreate() {
    // A second instance leaves before it subscribes, or each click would be heard twice.
    if (Service<TheOne>().instance) return OwnNode().Destroy();
    Service<TheOne>().instance = this;
    OwnNode().SetParent(nullptr);
    OwnNode().persistent = true;
    // A button with a sound of its own plays it through its handler.
    Button::AnyClick().Add([](const Button& button) {
        if (!GameOption::EffectSound() || button.GetNode()->Get<ZYUISoundPlay>()) return;
        if (const auto tab = button.GetNode()->Get<TabContainer>(); tab && !tab->IsHeard()) return;
        const char* usual = IsOff(*button.GetNode()) ? "Sound/ui_deny" : "Sound/ui_tap";
        Inst()->PlayOneShot(button.sound.empty() ? usual : button.sound);
    });
    App::Net::ServerNotices::Inst().UnreadMails.Add(On(this, &EffectSound::OnUnreadMails));
}

// Every heartbeat brings their number; each new one is heard once.
void EffectSound::OnUnreadMails(int waiting) {
    if (!Global::Data::User().IsLoaded()) return;
    // When the user's own count changes, as after reading mails, counting starts again from there.
    // With 3 known and a notice of 5 the sound plays once; a further 5 is silent.
    if (const int known = Global::Data::User().MailsWaiting(); std::exchange(mailsKnown, known) != known)
        mailsTold = known;
    if (waiting > std::exchange(mailsTold, waiting)) GameOption::PlayEffect(Audio::Clip("Sound/mail"));
}

// Sets the volume at each call, so a source that was already on the node gets it too.
Ref<Sound> EffectSound::mListener() {
    const Ref<Sound> source = OwnNode().GetOrAdd<Sound>();
    source->SetVolume(VOLUME);
    return source;
}

void EffectSound::PlayOneShot(std::string_view path) {
    if (!GameOption::EffectSound()) return;
    Audio::PlayOnce(path, mListener()->Volume());
}
