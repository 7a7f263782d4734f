/*
 * Runs a battle effect through one life after another. OnInitialize resets its time, callbacks and
 * figures, OnFrame lets the base class count the time, and OnDestroyObject gives the node back or
 * destroys it. Managed effects also stand in one shared list, through which ClearActiveList ends
 * them together.
 */
#include "battle/show/ZYXAttachment.h"

#include "battle/managers/Battle.h"
#include "engine/base/Service.h"
#include "engine/motion/figure/Figure.h"

DESCRIBE(ZYXAttachment) {
    FIELD(enAttachSlot, isSpecialItem);
}

namespace {

struct ManagedEffects {
    std::vector<Lease<ZYXAttachment>> ActiveList;
};

}  // namespace

void ZYXAttachment::ClearActiveList() {
    auto& list = Service<ManagedEffects>().ActiveList;
    // The loop runs over a copy taken out of the list, because OnDestroyObject calls SetIsManaged,
    // which erases from the list itself.
    for (const Lease<ZYXAttachment>& effect : std::exchange(list, {})) {
        if (!effect) continue;
        Guard("ZYXAttachment.ClearActiveList", [&] {
            effect->End();
            effect->OnDestroyObject();
        });
    }
    list.clear();
}

void ZYXAttachment::SetIsManaged(bool managed) {
    auto& list = Service<ManagedEffects>().ActiveList;
    // Taking this effect out before adding it keeps it in the list at most once; empty leases go
    // with it.
    std::erase_if(list, [this](const Lease<ZYXAttachment>& effect) { return !effect || effect == this; });
    if (managed) list.push_back(this);
    bManaged = managed;
}

void ZYXAttachment::ResetAccumTime() {
    fAccumTime = 0;
    if (bSmoothDestroy) OnAdjustSmoothAlpha(1);
}

void ZYXAttachment::OnInitialize() {
    bAutoDestroy = bIsPool = true;
    bManaged = false;
    OnEndEvent = OnCallbackEvent = nullptr;
    // The first life stores the written time and later ones restore it: 2 seconds raised to 10 are
    // 2 again in the next life.
    if (!writtenLife) writtenLife = fLifeTime;
    fLifeTime = *writtenLife;
    ResetAccumTime();
    if (bSkeleton) StartFigures();
}

void ZYXAttachment::StartFigures() {
    const Ref<Figure> own = OwnNode().Get<Figure>();
    // The figures found are kept for later lives, and searched again when there are none or the
    // first has gone.
    if (figures.empty() || !figures.front()) {
        const auto found = own ? std::vector{own} : OwnNode().GetAllBelow<Figure>();
        figures.assign(found.begin(), found.end());
    }
    FollowBattleSpeed();
    if (own) {
        own->Play(0, isSpecialItem ? "eff_Mine_UseItem" : "idle", bLoop);
        return;
    }
    for (const Lease<Figure>& figure : figures)
        if (figure->Data()) figure->Play(0, figure->OwnNode().Name(), bLoop);
}

// The figures below a new copy were not made yet when its first life began.
void ZYXAttachment::OnStart() {
    // An effect with a figure of its own was already started by OnInitialize.
    if (bSkeleton && !OwnNode().Get<Figure>()) StartFigures();
}

void ZYXAttachment::FollowBattleSpeed() {
    for (const Lease<Figure>& figure : figures)
        if (figure) figure->timeScale = Global::Manager::Battle().Now()->TimeScale();
}

void ZYXAttachment::OnFrame() {
    // The speed goes first, as the time stamp may end this effect.
    FollowBattleSpeed();
    OnUpdateTimeStamp();
}

void ZYXAttachment::OnDestroyObject() {
    if (bManaged) SetIsManaged(false);
    // Taken out first: the callback may show this very effect again, with a handler of its own.
    const OnZYXEnd onEnd = std::exchange(OnEndEvent, nullptr);
    OnCallbackEvent = nullptr;

    const Ref<Node> go = GetNode();
    go->SetActive(false);
    go->SetParent(nullptr);
    for (const Lease<Figure>& figure : figures) {
        if (!figure) continue;
        figure->loop = false;
        figure->ClearAnimation();
    }
    if (!Global::Manager::Resource().Release(go, !bIsPool)) Base::OnDestroyObject();
    onEnd();
}

void ZYXAttachment::OnCallback() {
    // The base class calls this in every frame from the event time on; emptying the member first
    // leaves the handler to the first call alone.
    std::exchange(OnCallbackEvent, nullptr)();
}

void ZYXAttachment::OnDestroy() {
    OnEndEvent = OnCallbackEvent = nullptr;
}
