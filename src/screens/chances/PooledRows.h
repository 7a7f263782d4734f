#pragma once

#include "core/pools/SimplePool.h"
#include "engine/content/Template.h"
#include "engine/scene/Node.h"

// The rows that a list has taken from the simple pool.
class PooledRows {
public:
    // A row as the last child of `list`; gives its component.
    template <class Row>
    Ref<Row> Add(const Template& from, const Component& list) {
        const Ref<Node> node = Core::SimplePool::Spawn(from, list.GetNode());
        rows.emplace_back(node);
        return node->Get<Row>();
    }

    void Release() {
        for (const Lease<Node>& row : std::exchange(rows, {}))
            if (row) Core::SimplePool::Despawn(row.Lock());
    }

    int Count() const { return static_cast<int>(rows.size()); }

private:
    std::vector<Lease<Node>> rows;
};
