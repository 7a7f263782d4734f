/*
 * Raises a goblin, lets it play its clips, sinks it again after a pause and shows the capsule's
 * effect along with it.
 */
#include "screens/mine/battle/MineGoblin.h"

#include "core/scene/Resource.h"
#include "engine/draw/Pictures.h"
#include "engine/motion/figure/Figure.h"
#include "engine/motion/tween/Tweens.h"

void MineGoblin::Play(const std::string& capsuleIcon) {
    constexpr float HEIGHT = -1.6f, BELOW = -15, SHOW_SECONDS = 0.1f, STAY_SECONDS = 2, LEAVE_SECONDS = 3;
    ReleaseGoblin();
    goblin = Global::Manager::Resource().LoadResource("Background/GoldenGoblin", true);
    goblin->SetWorldPosition({0, HEIGHT, goblin->WorldPosition().z});
    goblin->SetActive(true);
    const Ref<Figure> figure = goblin->GetBelow<Figure>();
    figure->Play(0, "ShowUp", false);
    Tweens::Later(goblin, SHOW_SECONDS, [figure = Lease(figure)] {
        figure->Play(0, "Touch", false);
        figure->Queue(0, "Idle", true);
    });
    // The descent waits 0.1 s, the length of "Touch" and 2 s more: with a "Touch" of one second it
    // begins at 3.1 s, and the node is given back at 6.1 s.
    leaving = Tweens::MoveY(goblin, BELOW, LEAVE_SECONDS)
                  .After(SHOW_SECONDS + figure->Length("Touch") + STAY_SECONDS)
                  .OnComplete([goblin = goblin] { Global::Manager::Resource().ReleaseOrDestroy(goblin); });
    ShowCapsule(capsuleIcon);
}

void MineGoblin::ShowCapsule(const std::string& icon) {
    // While an effect is still held no second one is loaded, and the first keeps its picture.
    if (itemEffect) return;
    itemEffect = Global::Manager::Resource().LoadResource("Effects/Common/Battle/eff_Mine_UseItem", true);
    itemEffect->GetBelow<Figure>()->SetSlotPicture("item", Pictures::FindInAtlas("Atlas/MineDefense/mineitem", icon));
    itemEffect->SetWorldPosition({});
    itemEffect->SetActive(true);
}

void MineGoblin::ReleaseGoblin() {
    // The tween goes first, or it would still be moving a node that has been given back.
    leaving.Kill();
    if (const Ref<Node> old = std::exchange(goblin, nullptr)) Global::Manager::Resource().ReleaseOrDestroy(old);
}
