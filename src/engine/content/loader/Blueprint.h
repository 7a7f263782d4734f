#pragma once

#include <set>
#include <string>
#include <vector>

#include "engine/content/loader/Source.h"
#include "engine/scene/Node.h"

// A template with every text parsed and every id resolved: making a copy only allocates and assigns.
struct Blueprint {
    struct NodePlan {
        std::string name;
        int parent = -1;
        Placement placement;
        int of = -1;
        Vec2 pivot{0.5f, 0.5f};  // unless the placement has one
        float z = 0;
        Vec3 scale = Vec3::One();
        Vec3 turn;
        float alpha = 1;
        int depth = 0;
        bool active = true;
        bool touchable = false;
        std::optional<Vec2> touchSize;
        std::optional<Layer> layer;
    };

    // A field, and the class of the component that lists it.
    struct OwnField {
        bool operator==(const OwnField&) const = default;

        const TypeInfo* listedBy;
        const FieldInfo* field;
    };

    struct ComponentPlan {
        int node;
        Ref<Component> prototype;  // stands in no node; holds the written values
        std::vector<OwnField> written;
        std::string place;
    };

    // The way from a component through records and lists to one value.
    struct Slot {
        struct Step {
            auto operator<=>(const Step&) const = default;

            const FieldInfo* field;
            size_t entry;  // of a list
        };

        // The type of the value, and where it lies in such a component.
        const FieldType& Type() const;
        void* In(Component& component) const;

        int component = -1;
        const TypeInfo* listedBy = nullptr;
        std::vector<Step> steps;
    };

    struct Link {
        Slot slot;
        int node;
        std::string place;
    };

    // Leaves samples out, and components whose class does not exist. Throws on a mistake, with file and line.
    static Blueprint Compile(const SourceNode& root);

    // The tree with its fields filled: not laid out, not awake. `flaws` hears of what could not be bound.
    Ref<Node> Build(const Ref<Node>& parent, std::vector<std::string>* flaws = nullptr) const;

    std::vector<NodePlan> nodes;  // depth first
    std::vector<ComponentPlan> components;
    std::vector<Link> links;
    std::set<std::string> missingClasses;
    std::vector<std::string> doubleIds;
};
