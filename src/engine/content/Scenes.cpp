#include "engine/content/Scenes.h"

#include "engine/base/Service.h"
#include "engine/content/Template.h"
#include "engine/scene/Loop.h"

namespace {

std::vector<Ref<Node>> PassingRoots() {
    std::vector<Ref<Node>> roots;
    for (const Ref<Node>& root : Node::Roots())
        if (!root->persistent) roots.push_back(root);
    return roots;
}

// What is switched off may move other nodes to safety, or make new ones, which go in the next round.
void ClearScene() {
    for (std::vector<Ref<Node>> roots; !(roots = PassingRoots()).empty();) {
        const auto passing = [](const Ref<Node>& root) { return root && !root->Parent() && !root->persistent; };
        for (const Ref<Node>& root : roots)
            if (passing(root)) root->SetActive(false);
        for (const Ref<Node>& root : roots)
            if (passing(root)) root->DestroyNow();
    }
}

// The children leave the root before anything wakes, so that each can make itself persistent.
void MakeScene(Template scene) {
    const Ref<Node> root = scene.InstantiateAsleep();
    std::vector<Ref<Node>> roots = root->Children();
    for (const Ref<Node>& child : roots) child->SetParent(nullptr);
    roots.insert(roots.begin(), root);
    Node::WakeAll(roots);
}

struct SceneState {
    SceneState() {
        Loop::At(Loop::Phase::FRAME_END).Add([this] { LoadWanted(); });
    }

    void LoadWanted() {
        const Template scene = std::exchange(wanted, {});
        if (!scene) return;
        ClearScene();
        active = scene.Name();
        MakeScene(scene);
    }

    Template wanted;
    std::string active;
};

}  // namespace

namespace Scenes {

void Load(std::string_view name) {
    const Template scene = Template::Find("scenes/" + std::string(name));
    if (!scene) throw GameError("There is no scene \"" + std::string(name) + "\"");
    Service<SceneState>().wanted = scene;
}

bool IsLoading() {
    return static_cast<bool>(Service<SceneState>().wanted);
}

const std::string& ActiveName() {
    return Service<SceneState>().active;
}

}  // namespace Scenes
