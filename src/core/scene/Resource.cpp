/*
 * Keeps a pool of copies for each template path and a cache of sound clips. LoadResource finds or
 * makes the Item of a path, settles its root and takes a copy from it; the ObjectID put on a
 * pooled copy carries the path by which Release finds the Item again. Within an Item a copy moves
 * between `available` and `inUse`. Nodes can be destroyed without the pool being told, so both
 * lists may hold empty references, which are skipped or swept out along the way.
 */
#include "core/scene/Resource.h"

#include "core/scene/Scene.h"
#include "core/time/CUtils.h"
#include "engine/audio/Audio.h"
#include "engine/base/Service.h"

DESCRIBE(App::Manager::Resource::ObjectID) {}

namespace App::Manager {

namespace {

struct ObjectCounter {
    int64_t next = 1;
};

// Copies that were destroyed behind the pool's back leave the list on the way.
void Drop(std::vector<Ref<Node>>& list, const Ref<Node>& go) {
    std::erase_if(list, [&](const Ref<Node>& entry) { return !entry || entry == go; });
}

}  // namespace

Resource::ObjectID::ObjectID() : uuid(Service<ObjectCounter>().next++) {}

// "Effects/Fire" gives the postfix "Fire"; without a slash rfind answers npos, which plus 1 is 0,
// so the whole name is taken. `name` is declared before `postfix` and must stay so, since
// `postfix` is cut from it.
Resource::Item::Item(std::string path, Template original)
    : name(std::move(path)), postfix(name.substr(name.rfind('/') + 1)), original(original) {}

// A root that was destroyed counts as missing and is made anew under the parent given now; while
// it stands, `parent` is ignored.
void Resource::Item::Settle(const Ref<Node>& parent) {
    if (!pool) pool = Node::Create(name, parent);
}

// A free copy is used whatever `bPooled` says. The flag matters only for a new one: without it the
// copy gets no ObjectID, and Release will not take it.
Ref<Node> Resource::Item::Get(bool bPooled) {
    while (!available.empty()) {
        const Ref<Node> go = std::move(available.back());
        available.pop_back();
        if (!go) continue;
        if (Guard("Resource.Item.Get", [&] { HandOutAgain(go); })) return go;
        // HandOutAgain had already listed the copy as in use. One that fails to start again is
        // given up, and the loop tries the next.
        Drop(inUse, go);
        if (go) go->Destroy();
    }

    const Ref<Node> go = original.Instantiate();
    go->SetName(postfix);
    if (bPooled) {
        const Ref<ObjectID> id = go->Add<ObjectID>();
        id->Name = name;
        id->AccessTime = Global::Utils().Secs();
        // The new copy is not listed yet; this sweeps out the destroyed ones, so that the list
        // does not grow with them.
        Drop(inUse, go);
        inUse.push_back(go);
    }
    return go;
}

void Resource::Item::HandOutAgain(const Ref<Node>& go) {
    inUse.push_back(go);
    if (const Ref<ObjectID> id = go->Get<ObjectID>()) id->AccessTime = Global::Utils().Secs();
    const Ref<Node>& local = Global::Manager::Scene().GoLocal;
    go->SetParent(local ? local : pool);
    go->SetActive(true);
    // Comes last, so that the component finds its node active and under its new parent.
    if (const Ref<Reusable> reusable = go->Get<Reusable>()) reusable->OnInitialize();
}

// A copy that is already free is not listed twice, or two callers could get the same node.
void Resource::Item::Free(const Ref<Node>& go, bool bTerminated) {
    Drop(inUse, go);
    if (bTerminated) {
        Drop(available, go);
        go->Destroy();
    } else if (std::ranges::find(available, go) == available.end()) {
        available.push_back(go);
        go->EndLives();
        go->SetParent(pool);
        go->SetActive(false);
    }
}

void Resource::Item::DestroyAll() {
    // Each list is emptied before its nodes are destroyed, so whatever their end sets off cannot
    // change the list being walked.
    for (std::vector<Ref<Node>>* list : {&available, &inUse})
        for (const Ref<Node>& go : std::exchange(*list, {}))
            if (go) go->DestroyNow();
}

Ref<Node> Resource::LoadResource(std::string_view name, bool bPooled) {
    return LoadResource(name, bPooled, Global::Manager::Scene().GoPool);
}

Ref<Node> Resource::LoadUiResource(std::string_view name, bool bPooled) {
    return LoadResource(name, bPooled, Global::Manager::Scene().UiPool);
}

Ref<Node> Resource::LoadResource(std::string_view name, bool bPooled, const Ref<Node>& parent) {
    auto found = items.find(name);
    if (found == items.end()) {
        const Template original = Template::Find(name);
        // Thrown before anything is stored, so a wrong name leaves no Item behind.
        if (!original) throw GameError("__not_found_prefab:" + std::string(name));
        found = items.emplace(name, std::make_shared<Item>(std::string(name), original)).first;
    }
    // This share keeps the Item alive if OnInitialize calls Clear while Get is still running.
    const std::shared_ptr<Item> item = found->second;
    item->Settle(parent);
    return item->Get(bPooled);
}

// After Clear the path may be unknown: the answer is then false, and ReleaseOrDestroy destroys the
// copy.
bool Resource::Release(Ref<Node> go, bool bTerminated) {
    const Ref<ObjectID> id = go ? go->Get<ObjectID>() : nullptr;
    const auto found = id ? items.find(id->Name) : items.end();
    if (found == items.end()) return false;
    const std::shared_ptr<Item> item = found->second;
    return Guard("Resource.Release", [&] { item->Free(go, bTerminated); });
}

void Resource::ReleaseOrDestroy(Ref<Node> go) {
    if (!Release(go) && go) go->Destroy();
}

const Resource::Item* Resource::FindItem(std::string_view name) const {
    const auto found = items.find(name);
    return found == items.end() ? nullptr : found->second.get();
}

// A missing clip is cached as well, so it is looked up only once. Clear does not touch this cache.
Ref<AudioClip> Resource::LoadAudioClip(const std::string& name) {
    if (const auto cached = audioMap.find(name); cached != audioMap.end()) return cached->second;
    return audioMap[name] = Audio::Clip(name);
}

}  // namespace App::Manager

App::Manager::Resource& Global::Manager::Resource() {
    return Service<App::Manager::Resource>();
}
