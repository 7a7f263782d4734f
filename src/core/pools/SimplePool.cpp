/*
 * Lends out copies of a node or a template and hides them for reuse instead of destroying them.
 * Both Spawn overloads find the pool of their original and let TakeOr pick a hidden copy or make a
 * new one marked with a PoolMember. Despawn follows that mark back to the pool, and destroys a
 * node that has none. The pools live in one shared service; that of a vanished node is dropped
 * when PoolOf next makes a new one.
 */
#include "core/pools/SimplePool.h"

#include "engine/base/Service.h"
#include "engine/content/Template.h"
#include "engine/scene/Node.h"

namespace Core::SimplePool {
namespace {
// The hidden copies of one node.
struct Pool : Object {
    int nextId = 1;
    std::vector<Ref<Node>> inactive;
};

// Marks a copy with the pool that it goes back to.
struct PoolMember : Component {
    // Only a lease: once the pool is gone, Despawn finds none and destroys the copy.
    Lease<Pool> myPool;
};

struct Pools {
    std::unordered_map<Ref<Node>, Ref<Pool>> byOriginal;
    std::map<Template, Ref<Pool>> byTemplate;
};

// `qty` only reserves room, and only on the call that makes the pool; a negative one reserves
// nothing.
Ref<Pool> PoolOf(const Ref<Node>& original, int qty) {
    if (!original) throw NullError("SimplePool has no node to copy");
    auto& pools = Service<Pools>().byOriginal;
    if (const auto found = pools.find(original); found != pools.end()) return found->second;

    std::erase_if(pools, [](const auto& entry) { return !entry.first; });  // those of past scenes
    const Ref<Pool> pool = pools[original] = Make<Pool>();
    pool->inactive.reserve(std::max(qty, 0));
    return pool;
}

template <class Copy>
Ref<Node> TakeOr(const Ref<Pool>& pool, Copy makeCopy) {
    while (!pool->inactive.empty()) {
        // Empty when the copy was destroyed while hidden: the entry is dropped and the next one
        // tried.
        const Ref<Node> kept = std::move(pool->inactive.back());
        pool->inactive.pop_back();
        if (kept) return kept;
    }
    const Ref<Node> copy = makeCopy();
    // Only new copies are numbered; a reused one keeps the name it got here.
    copy->SetName(copy->Name() + " (" + std::to_string(pool->nextId++) + ")");
    copy->GetOrAdd<PoolMember>()->myPool = pool;
    return copy;
}
}  // namespace

void Init(const Ref<Node>& original, int qty) {
    PoolOf(original, qty);
}

void Preload(const Ref<Node>& original, int qty) {
    Init(original, qty);
    std::vector<Ref<Node>> copies;
    // All are taken before any goes back, or each Spawn would get the copy just hidden. Hidden
    // copies count too: with 2 waiting and a `qty` of 3, one is made.
    for (int i = 0; i < qty; ++i) copies.push_back(Spawn(original));
    for (const Ref<Node>& copy : copies) Despawn(copy);
}

Ref<Node> Spawn(const Ref<Node>& original, Vec3 position, Vec3 rotation) {
    const Ref<Node> node = TakeOr(PoolOf(original, DEFAULT_POOL_SIZE), [&] { return Instantiate(original); });
    node->SetWorldPosition(position);
    node->SetWorldRotation(rotation);
    node->SetActive(true);
    return node;
}

Ref<Node> Spawn(const Template& original, const Ref<Node>& parent) {
    Ref<Pool>& pool = Service<Pools>().byTemplate[original];
    if (!pool) pool = Make<Pool>();
    const Ref<Node> node = TakeOr(pool, [&] { return original.Instantiate(parent); });
    node->SetParent(parent);
    // A reused copy may still stand at its old place under this parent, so it is moved to the end.
    node->SetAsLastSibling();
    node->SetActive(true);
    return node;
}

void Despawn(const Ref<Node>& node) {
    const Ref<PoolMember> member = node->Get<PoolMember>();
    const Ref<Pool> pool = member ? member->myPool.Lock() : nullptr;
    if (!pool) return node->Destroy();

    node->SetActive(false);
    node->EndLives();
    // Despawned twice, one node would be handed out as two rows.
    if (std::ranges::find(pool->inactive, node) == pool->inactive.end()) pool->inactive.push_back(node);
}

}  // namespace Core::SimplePool
