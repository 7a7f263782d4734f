/*
 * Lays items ahead of the party, moves them by the step it is given and calls back once when the
 * front character is near enough. Show takes a node and starts the item; after that the caller
 * keeps asking CheckDistanceAndTrigger and CheckDestroyAndMove until the latter reports that the
 * item is gone. Taking an item doesn't end it: its nodes go back only in Destroy.
 */
#include "modes/cave/CaveItem.h"

#include "core/scene/Resource.h"
#include "engine/motion/figure/Figure.h"
#include "tables/Sounds.h"

namespace App::Unit {
namespace {

constexpr Vec3 PLACE{17, -1.5f, 0};
constexpr float ITEM_SCALE = 2;
constexpr int PICK_UP_SOUND = 10009;

Ref<Node> Take(std::string_view path) {
    const Ref<Node> taken = Global::Manager::Resource().LoadResource(path, true);
    // GiveBack switches nodes off, so one that is used again must be switched on.
    taken->SetActive(true);
    return taken;
}

void GiveBack(Lease<Node>& taken) {
    // Emptying the lease first makes a second call do nothing.
    const Ref<Node> node = std::exchange(taken, {});
    if (!node) return;
    node->SetActive(false);
    Guard("CaveItem.Destroy", [&] { Global::Manager::Resource().Release(node); });
}

}  // namespace

void CaveItem::Place(std::string_view path) {
    idleObj = Take(path);
    idleObj->SetWorldPosition(PLACE);
    bRun = true;
}

bool CaveItem::IsWithin(float reach, float pcX) const {
    // There is no lower bound: an item at 2 with the party at 3 gives -1, which is still within
    // reach.
    return bRun && !isTriggered && idleObj && idleObj->WorldPosition().x - pcX < reach;
}

bool CaveItem::CheckDestroyAndMove(float screenX, float step) {
    if (!bRun || !idleObj) return false;
    // Tested before the step, so an item that crosses the edge in this call is destroyed in the
    // next.
    if (screenX > idleObj->WorldPosition().x) {
        Destroy();
        return true;
    }
    idleObj->Translate({step, 0});
    return false;
}

void CaveItem::Destroy() {
    bRun = false;
    GiveBack(idleObj);
}

void PickUpItem::Show(const std::string& effectSkin, Callback callback, float value) {
    triggeredCallback = std::move(callback);
    triggeredValue = value;
    curSkinName = effectSkin;
    Place("Effects/Common/Battle/eff_GetCandy_Idle");
    idleObj->SetLocalScale(Vec3::One() * ITEM_SCALE);
    Figure& figure = *idleObj->Get<Figure>();
    figure.SetSkin(curSkinName);
    figure.Play(0, "Idle", true);
}

bool PickUpItem::CheckDistanceAndTrigger(float pcX) {
    if (!IsWithin(0.5f, pcX)) return false;
    Table::PlaySound(PICK_UP_SOUND);
    ShowCollected();
    // Set before the callback, so that the item can't fire again from within it.
    isTriggered = true;
    if (triggeredCallback) triggeredCallback(triggeredValue);
    return true;
}

// The hidden item rides on to the edge, while this stays where it was taken.
void PickUpItem::ShowCollected() {
    // Hidden but not given back: CheckDestroyAndMove needs its position to reach Destroy, which
    // also returns the node taken below.
    idleObj->SetActive(false);
    getObj = Take("Effects/Common/Battle/eff_GetCandy_Get");
    getObj->SetLocalScale(Vec3::One() * ITEM_SCALE);
    getObj->SetWorldPosition(idleObj->WorldPosition());
    Figure& figure = *getObj->Get<Figure>();
    figure.SetSkin(curSkinName);
    figure.Play(0, "Get", false);
    Table::PlaySound(PICK_UP_SOUND);
}

void PickUpItem::Destroy() {
    CaveItem::Destroy();
    // Puts the figure back to its idle loop while the lease still holds it. An item that was never
    // taken has no such node.
    if (getObj) getObj->Get<Figure>()->Play(0, "Idle", true);
    GiveBack(getObj);
}

void ForkItem::Show(Action callback) {
    triggeredCallback = std::move(callback);
    Place("Background/Stage_07_CaveSign");
}

// Also when a long step has carried the sign past the party.
bool ForkItem::CheckDistanceAndTrigger(float pcX) {
    if (!IsWithin(2, pcX)) return false;
    TriggerCallback();
    return true;
}

void ForkItem::TriggerCallback() {
    isTriggered = true;
    triggeredCallback();
}

}  // namespace App::Unit
