#pragma once
#include "engine/base/Geometry.h"
#include "engine/base/Ref.h"

class Node;
class Template;

// Hidden copies of a node, kept for reuse: the rows of list screens. A copy keeps the state of its last use.
namespace Core::SimplePool {

constexpr int DEFAULT_POOL_SIZE = 3;

void Init(const Ref<Node>& original, int qty = DEFAULT_POOL_SIZE);
void Preload(const Ref<Node>& original, int qty);

// An active copy at that world position, named "Original (1)", "Original (2)", ...
Ref<Node> Spawn(const Ref<Node>& original, Vec3 position = {}, Vec3 rotation = {});

// An active copy of a template, as the last child of `parent`.
Ref<Node> Spawn(const Template& original, const Ref<Node>& parent);

// Hides a copy and keeps it; destroys any other node.
void Despawn(const Ref<Node>& node);

}  // namespace Core::SimplePool
