#pragma once

#include <optional>
#include <vector>

#include "engine/draw/Canvas.h"
#include "engine/scene/Node.h"

class Camera;
class DrawPanel;
class Renderer;

// All that live cameras see, in one order. Read from the back it is the picture; from the front, who gets a touch.
// The battle comes first: by sorting order, then z (smaller is nearer). The interface lies above it: by sorting order,
// panel depth and depth. What is equal in all that goes by its place in the tree. Each call reads the tree as it is.
class DrawList {
public:
    // A node's touch box as it lies on the screen at one moment.
    struct Target {
        bool Holds(Vec2 screenPoint) const;

        Lease<Node> node;
        Affine toScreen;
        Rect box;
        std::optional<Rect> clip;  // on the screen
    };

    // The touch boxes of all touchable nodes, front first.
    static std::vector<Target> Targets();
    // The nodes whose box holds a screen point and is not clipped there.
    static std::vector<Ref<Node>> Hits(Vec2 screenPoint);

    // What shows of a node's touch box, in screen points. None when it is hidden, clipped away or off the screen.
    static std::optional<Rect> ShownBox(const Node& node);

    // The box in which a node takes touches, in its own space.
    static Rect TouchBox(const Node& node);

    // A frame as the display needs it.
    struct Frame {
        const Batches& batches;
        Color ground;
        float blurInterval;
    };

    // Of a frame that is one of a run, what grows or shrinks makes do with the pictures at hand. A still is all sharp.
    enum Occasion { RUNNING, STILL };
    static Frame Render(Occasion occasion = RUNNING);

private:
    enum Purpose { DRAWING, TOUCHING };

    struct View {
        const Camera* camera;
        bool isInterface;
        const Node* scope;  // it sees what hangs below this; nullptr: everything
        Affine toScreen;
        float pixelsPerUnit;
    };

    // What a node takes over from those above it.
    struct Context {
        Layer layer;
        uint32_t views = 0;  // a bit for each that has it in its scope
        float alpha = 1;
        int order = 0, panelDepth = 0;
        int clip = -1;
        Vec3 aside;
    };

    struct Entry {
        bool operator<(const Entry& other) const;

        bool isInterface = false;
        int order = 0;
        float nearness = 0;
        int panelDepth = 0, depth = 0, turn = 0;

        Node* node = nullptr;
        Renderer* renderer = nullptr;  // nullptr: the node's touch box
        bool isBehind = false;
        float alpha = 1;
        int view = 0, clip = -1;
        Affine place;  // in the world, as drawn
    };

    void Collect(Purpose purpose);
    void Visit(Node& node, Context context, Purpose purpose);
    void Complete(size_t place, Node& node, const Context& context, int view, int depth);
    void EnterPanel(const DrawPanel& panel, const Node& node, Context& context, int view);
    int ViewOf(const Context& context) const;
    const Clip* ClipOf(const Entry& entry) const { return entry.clip < 0 ? nullptr : &clips[entry.clip]; }
    void Draw(const Entry& entry, Occasion occasion);

    std::vector<View> views;
    std::vector<Clip> clips;
    std::vector<Entry> entries;
    std::optional<float> blurInterval;
    Canvas canvas;
};
