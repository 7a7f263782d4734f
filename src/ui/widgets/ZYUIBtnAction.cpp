/*
 * Builds a hidden sprite under the button's background when created, with the same picture, size
 * and pivot, and a tween that fades it from 1 to 0. SetEvent ties Init to the button's click and
 * DelEvent unties it; Init shows the sprite and restarts the fade.
 */
#include "ui/widgets/ZYUIBtnAction.h"

#include "engine/draw/Sprite.h"
#include "engine/motion/tween/TweenKinds.h"
#include "engine/widgets/Button.h"

DESCRIBE(ZYUIBtnAction) {
    FIELD(bgSelectType, SpriteName);
    OPTIONAL_FIELD(buttonBg);
    METHOD(Init);
}

namespace {
constexpr const char* FLASH = "BtnAction";
constexpr int ABOVE_THE_BUTTON = 500;
constexpr float FADE_SECONDS = 0.3f;
}  // namespace

void ZYUIBtnAction::OnCreate() {
    const Ref<Node> named = OwnNode().FindChild(SpriteName);
    const Ref<Sprite> background = bgSelectType == BG_TYPE::UI_SPRITE ? buttonBg
                                   : named                            ? named->Get<Sprite>()
                                                                      : nullptr;
    // Without a background both `ta` and `button` stay empty, which turns SetEvent, DelEvent and
    // Init into calls without effect.
    if (!background) return;

    // A copy of a live button brings its flash along.
    const Ref<Node>& ground = background->GetNode();
    // Reusing the child keeps a copied button from getting a second flash.
    Ref<Node> flash = ground->FindChild(FLASH);
    if (!flash) flash = Node::Create(FLASH, ground);
    flash->SetActive(false);
    flash->GetOrAdd<Sprite>()->SetSprite(background->AtlasPath(), background->SpriteName());
    flash->depth = ground->depth + ABOVE_THE_BUTTON;
    flash->size = ground->size;
    flash->pivot = ground->pivot;

    ta = flash->GetOrAdd<FadeTween>();
    ta->duration = FADE_SECONDS;
    ta->from = 1;
    ta->to = 0;
    button = OwnNode().Get<Button>();
}

void ZYUIBtnAction::SetEvent() {
    if (button) button->onClick.Add(On(this, &ZYUIBtnAction::Init));
}

void ZYUIBtnAction::DelEvent() {
    if (button) button->onClick.Remove(On(this, &ZYUIBtnAction::Init));
}

void ZYUIBtnAction::Init() {
    if (!ta) return;
    ta->GetNode()->SetActive(true);
    // A click during a fade starts it over.
    ta->Restart();
}
