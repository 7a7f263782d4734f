#pragma once

#include <map>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

#include "engine/audio/AudioClip.h"
#include "engine/content/Template.h"

namespace App::Manager {

// Hands out copies of templates and takes them back for the next use; also keeps the sound clips. A copy comes back as
// its last user left it. Giving it back ends its leases, so hold what may end by itself as a Lease<Node>.
class Resource {
public:
    // A component on a copy's root that wants to know when the copy is handed out again, as effects do.
    class Reusable {
    public:
        virtual ~Reusable() = default;
        virtual void OnInitialize() = 0;
    };

    // Marks a copy as belonging to a pool.
    class ObjectID : public Component {
        COMPONENT(ObjectID, Component)

        ObjectID();
        int64_t UUID() const { return uuid; }

        std::string Name;        // the template's path
        int64_t AccessTime = 0;  // the server second at which it was last handed out

    private:
        int64_t uuid;
    };

    // The pool of one template.
    class Item {
    public:
        Item(std::string name, Template original);

        const std::string& Name() const { return name; }
        const Template& Original() const { return original; }
        int Count() const { return static_cast<int>(available.size()); }
        int InUseCount() const { return static_cast<int>(inUse.size()); }

        // Makes the root under which free copies wait, unless it stands already.
        void Settle(const Ref<Node>& parent);

        Ref<Node> Get(bool bPooled);
        void Free(const Ref<Node>& go, bool bTerminated);
        void DestroyAll();

    private:
        void HandOutAgain(const Ref<Node>& go);

        std::string name;
        std::string postfix;
        Template original;
        std::vector<Ref<Node>> available;  // the last one freed stands at the back, and goes out first
        std::vector<Ref<Node>> inUse;
        Ref<Node> pool;
    };

    // A new copy has no parent; one used before stands under Scene::GoLocal. They throw when there is no such template.
    Ref<Node> LoadResource(std::string_view name, bool bPooled);
    Ref<Node> LoadUiResource(std::string_view name, bool bPooled);
    Ref<Node> LoadResource(std::string_view name, bool bPooled, const Ref<Node>& parent);

    // False, and nothing happens, when the node belongs to no pool. With bTerminated it is destroyed.
    bool Release(Ref<Node> go, bool bTerminated = false);

    // Back to its pool, or destroyed when it has none. Harmless on an empty reference or an ended lease.
    void ReleaseOrDestroy(Ref<Node> go);

    // Forgets the pools; their copies stay where they are.
    void Clear() { items.clear(); }

    // nullptr while nobody has asked for that template.
    const Item* FindItem(std::string_view name) const;

    // By its path; none when missing. Those of the Sound table are played by Table::PlaySound.
    Ref<AudioClip> LoadAudioClip(const std::string& name);

private:
    std::map<std::string, std::shared_ptr<Item>, std::less<>> items;
    std::unordered_map<std::string, Ref<AudioClip>> audioMap;
};

}  // namespace App::Manager

namespace Global::Manager {
App::Manager::Resource& Resource();
}
