/*
 * Flattens the node tree into one sorted list, which is drawn from back to front or searched for
 * touches from front to back. Collect lists the live cameras as views, walks the tree with Visit,
 * which hands each node its own copy of the inherited context, and sorts the entries at the end.
 * Entries name their view and clip by index into lists of one shared object. The next Collect
 * empties these, so no entry may be kept beyond it.
 */
#include "engine/draw/DrawList.h"

#include "engine/base/Service.h"
#include "engine/draw/Aside.h"
#include "engine/draw/Blur.h"
#include "engine/draw/Camera.h"
#include "engine/draw/DrawPanel.h"
#include "engine/draw/Pictures.h"
#include "engine/draw/Renderer.h"
#include "engine/draw/Screen.h"

namespace {

// Context::views has 32 bits, one for each view. Live cameras beyond that number are passed over.
constexpr size_t MOST_VIEWS = 32;

// Asked of every component in every frame; the member lists answer faster than a dynamic_cast.
template <class T>
T* As(Component& component, const TypeInfo& type) {
    // Types are told apart by the address of their TypeInfo. The walk goes from the component's
    // own type up through its bases, so a derived renderer is found as a Renderer too.
    const TypeInfo* wanted = &T::StaticType();
    for (const TypeInfo* each = &type; each; each = each->base) {
        if (each == wanted) return static_cast<T*>(&component);
    }
    return nullptr;
}

bool Near(Vec2 a, Vec2 b, float within) {
    return std::abs(a.x - b.x) <= within && std::abs(a.y - b.y) <= within;
}

Vec2 AxisLengths(const Affine& transform) {
    return {transform.xAxis.Length(), transform.yAxis.Length()};
}

}  // namespace

// False sorts before true, which puts the battle under the interface. The turn differs for each
// entry of a list, so no two are equal and std::sort, which isn't stable, still gives the same
// order each time.
bool DrawList::Entry::operator<(const Entry& other) const {
    return std::tie(isInterface, order, nearness, panelDepth, depth, turn) <
           std::tie(other.isInterface, other.order, other.nearness, other.panelDepth, other.depth, other.turn);
}

bool DrawList::Target::Holds(Vec2 screenPoint) const {
    if ((clip && !clip->Contains(screenPoint)) || (toScreen * box).IsEmpty()) return false;
    // Parallel axes, as of a node scaled to nothing in one direction, have no inverse. Such a box
    // takes no touch.
    const bool flat = toScreen.xAxis.x * toScreen.yAxis.y == toScreen.xAxis.y * toScreen.yAxis.x;
    return !flat && box.Contains(toScreen.Inverse() * screenPoint);
}

std::vector<DrawList::Target> DrawList::Targets() {
    DrawList& list = Service<DrawList>();
    list.Collect(TOUCHING);

    std::vector<Target> targets;
    targets.reserve(list.entries.size());
    for (auto entry = list.entries.rbegin(); entry != list.entries.rend(); ++entry) {
        const Clip* clip = list.ClipOf(*entry);
        // The clip's box is copied, not pointed to, so a target stays usable after the next
        // Collect has emptied the clips.
        targets.push_back({entry->node, list.views[entry->view].toScreen * entry->place, TouchBox(*entry->node),
                           clip ? std::optional(clip->box) : std::nullopt});
    }
    return targets;
}

std::vector<Ref<Node>> DrawList::Hits(Vec2 screenPoint) {
    std::vector<Ref<Node>> hits;
    for (const Target& target : Targets())
        if (target.Holds(screenPoint)) hits.push_back(target.node);
    return hits;
}

std::optional<Rect> DrawList::ShownBox(const Node& node) {
    // This reads the tree directly and needs no Collect.
    const Ref<Camera> camera = node.IsActiveInHierarchy() ? Camera::Drawing(node) : nullptr;
    if (!camera) return std::nullopt;
    const Affine toScreen = camera->WorldToScreenTransform();
    Rect box = (toScreen * node.WorldTransform() * TouchBox(node)).Intersection({{}, Screen::Size()});
    // The search begins at the node itself, so a panel on it cuts its box as well as those further
    // up.
    for (Ref<DrawPanel> panel = node.GetAbove<DrawPanel>(); panel; panel = panel->Outer()) {
        if (panel->clip && panel->IsLive())
            box = box.Intersection(toScreen * panel->OwnNode().WorldTransform() * panel->VisibleBox());
    }
    return box.IsEmpty() ? std::nullopt : std::optional(box);
}

Rect DrawList::TouchBox(const Node& node) {
    const Ref<DrawPanel> panel = node.Get<DrawPanel>();
    const Rect box = panel ? panel->VisibleBox() : node.Box();
    // A touch size replaces the box's size but keeps its centre: a box from 0 to 20 with a touch
    // size of 40 reaches from -10 to 30.
    return node.touchSize ? Rect::Around(box.Centre(), *node.touchSize) : box;
}

DrawList::Frame DrawList::Render(Occasion occasion) {
    DrawList& list = Service<DrawList>();
    const bool startsAfresh = Pictures::Tidy();
    Service<Workshop>().BeginFrame(occasion == RUNNING && !startsAfresh);
    list.Collect(DRAWING);
    list.canvas.Begin(Screen::Size(), list.blurInterval.has_value());
    for (const Entry& entry : list.entries) Guard("Draw", [&] { list.Draw(entry, occasion); });

    // The battle's camera says it, or the only one that is on.
    const auto battle = std::ranges::find(list.views, false, &View::isInterface);
    const auto behind = battle == list.views.end() ? list.views.begin() : battle;
    // Without any view the ground is INK, and without a live Blur in the visited tree the interval
    // is 0.
    return {list.canvas.Result(), behind == list.views.end() ? Camera::INK : behind->camera->background,
            list.blurInterval.value_or(0)};
}

void DrawList::Collect(Purpose purpose) {
    views.clear();
    clips.clear();
    entries.clear();
    blurInterval.reset();

    Context outside;
    for (const Camera* camera : Camera::All()) {
        if (!camera->IsLive() || views.size() == MOST_VIEWS) continue;
        // A camera without a scope sees the tree from its roots on. Its bit is set before the view
        // is added, when the size is still the index it will get: the third view gets bit 2, value
        // 4.
        if (!camera->Scope()) outside.views |= 1u << views.size();
        const Affine toScreen = camera->WorldToScreenTransform();
        views.push_back({camera, camera->IsInterface(), camera->Scope(), toScreen,
                         camera->IsInterface() ? Screen::PixelsPerUnit() : toScreen.xAxis.x});
    }
    for (const Ref<Node>& root : Node::Roots()) {
        if (root) Visit(*root, outside, purpose);
    }
    std::sort(entries.begin(), entries.end());
}

void DrawList::Visit(Node& node, Context context, Purpose purpose) {
    context.alpha *= node.alpha;
    // Transparency ends the walk only for drawing; a node that can't be seen may still take
    // touches. The negated test also turns away an alpha that is not a number.
    if (!node.IsActive() || (purpose == DRAWING && !(context.alpha > 0))) return;
    if (node.OwnLayer()) context.layer = *node.OwnLayer();
    // A camera with a scope begins to see at that node, and the bit goes on to all nodes below.
    for (size_t i = 0; i < views.size(); ++i) context.views |= uint32_t(views[i].scope == &node) << i;
    // Without a view the node adds no entries, but its children are still visited: they may lie on
    // another layer or in another camera's scope.
    const int view = ViewOf(context);

    int depth = node.depth;
    const size_t first = entries.size();
    for (const Ref<Component>& held : node.Components()) {
        Component* component = held.Get();
        if (!component || !component->IsLive()) continue;
        const TypeInfo& type = component->Type();
        if (Renderer* renderer = As<Renderer>(*component, type)) {
            if (purpose == TOUCHING || view < 0) continue;
            // The part behind becomes an entry of its own, so that other things can be sorted
            // between it and its renderer.
            if (renderer->behind) entries.push_back({.renderer = renderer, .isBehind = true});
            entries.push_back({.renderer = renderer});
        } else if (const DrawPanel* panel = As<DrawPanel>(*component, type)) {
            // With a panel, the node's depth counts for the panel and no longer for the node's own
            // entries. At depth 5 within a panel depth of 10 they get panel depth 15 and depth 0.
            // The exchange keeps a second panel on the node from adding it again.
            context.panelDepth += std::exchange(depth, 0);
            EnterPanel(*panel, node, context, view);
        } else if (const Aside* aside = As<Aside>(*component, type)) {
            context.aside += aside->shift;
        } else if (const Blur* blur = As<Blur>(*component, type)) {
            blurInterval = blur->every;
        }
    }
    if (purpose == TOUCHING && node.touchable && view >= 0) entries.emplace_back();
    // This must run before the children are visited, while the entries from first on are still
    // this node's alone.
    for (size_t place = first; place < entries.size(); ++place) Complete(place, node, context, view, depth);

    for (const Ref<Node>& child : node.ChildrenView()) {
        if (child) Visit(*child, context, purpose);
    }
}

// An entry learns where it stands once all components of its node were seen: a panel may come after a renderer.
void DrawList::Complete(size_t place, Node& node, const Context& context, int view, int depth) {
    Entry& entry = entries[place];
    entry.isInterface = views[view].isInterface;
    entry.order = entry.renderer ? entry.renderer->order.value_or(context.order) : context.order;
    if (!entry.isInterface) {
        const float z = node.WorldPosition().z + context.aside.z + (entry.isBehind ? *entry.renderer->behind : 0);
        // Entries are sorted upwards, so z is negated: z 5 becomes -5 and is drawn before z 2 at
        // -2. A NaN would break the ordering that std::sort relies on. Interface entries keep 0,
        // so their z has no say.
        entry.nearness = std::isnan(z) ? 0 : -z;
    }
    entry.panelDepth = context.panelDepth;
    entry.depth = depth;
    // The place in the list before sorting is the order of the walk, so among equals a parent is
    // drawn before its children.
    entry.turn = static_cast<int>(place);
    entry.place = Affine::Shift(context.aside.XY()) * node.WorldTransform();
    entry.node = &node;
    entry.alpha = context.alpha;
    entry.view = view;
    entry.clip = context.clip;
}

void DrawList::EnterPanel(const DrawPanel& panel, const Node& node, Context& context, int view) {
    context.order = panel.order.value_or(context.order);
    if (!panel.clip || view < 0) return;

    const Affine toScreen = views[view].toScreen * node.WorldTransform();
    const Rect box = toScreen * panel.VisibleBox();
    // The clip starts as a copy of the one around it. Soft edges from further out therefore hold
    // until a panel with its own replaces them.
    Clip clip = context.clip < 0 ? Clip{box, {}, {}} : clips[context.clip];
    clip.box = clip.box.Intersection(box);
    if (panel.soft != Vec2()) {
        // The soft width is turned into screen size and held to half the box, so that opposite
        // edges don't overlap: 80 on a box 100 wide becomes 50.
        const Vec2 soft = panel.soft * AxisLengths(toScreen), most = box.Size() / 2;
        clip.softBox = box;
        clip.soft = {std::min(soft.x, most.x), std::min(soft.y, most.y)};
        // An edge that shall not run out has its soft box moved outwards by the soft width, which
        // puts the fading outside the hard clip. With the edge at 10 and a width of 20, it runs
        // from -10 to 10.
        if (!panel.runsOut.left) clip.softBox.min.x -= clip.soft.x;
        if (!panel.runsOut.right) clip.softBox.max.x += clip.soft.x;
        if (!panel.runsOut.bottom) clip.softBox.min.y -= clip.soft.y;
        if (!panel.runsOut.top) clip.softBox.max.y += clip.soft.y;
    }
    context.clip = static_cast<int>(clips.size());
    // The outer clip stays in the list unchanged, because siblings of this node still refer to it.
    clips.push_back(clip);
}

int DrawList::ViewOf(const Context& context) const {
    for (size_t i = 0; i < views.size(); ++i) {
        // The first fitting camera wins, so a node is drawn by one view at most.
        if ((context.views >> i & 1) && views[i].camera->Shows(context.layer)) return static_cast<int>(i);
    }
    return -1;
}

void DrawList::Draw(const Entry& entry, Occasion occasion) {
    Renderer& renderer = *entry.renderer;
    const View& view = views[entry.view];
    const Affine toScreen = view.toScreen * entry.place;
    // Only the main entry stores the new place. If the part behind did so too, the main entry
    // would compare the place with itself and always seem at rest.
    const Affine before = entry.isBehind ? renderer.lastPlace : std::exchange(renderer.lastPlace, toScreen);
    const Vec2 lengths = AxisLengths(toScreen);
    const float scale = std::max(lengths.x, lengths.y), alpha = std::min(renderer.tint.a * entry.alpha, 1.0f);
    // Written so that NaN fails as well as zero. Nothing flat or endless reaches the canvas.
    if (!(alpha > 0 && lengths.x > 0 && lengths.y > 0 && std::isfinite(scale))) return;

    // What grows or shrinks is drawn from pictures of a few sizes only, among them the size it has unscaled.
    const bool unscaled = std::abs(scale / view.pixelsPerUnit - 1) < 1e-3f;
    // The tolerance for size goes with the scale, while the one for position below is a fixed
    // distance on the screen.
    const bool steady = occasion == STILL || unscaled || Near(lengths, AxisLengths(before), scale * 1e-5f);
    const bool still = occasion == STILL || Near(toScreen.origin, before.origin, 1e-3f);
    const bool upright = std::abs(toScreen.xAxis.y) + std::abs(toScreen.yAxis.x) < scale * 1e-4f;
    // At 2 pixels per unit and a zoom of 1.3, a thing at rest is drawn with a sharpness of 2.6.
    // While it grows it gets 2 times the step for 1.3, so that not every frame asks for new
    // pictures.
    const float sharpness = view.pixelsPerUnit * (unscaled ? 1 : Canvas::ZoomStep(scale / view.pixelsPerUnit));
    canvas.Enter({.toScreen = toScreen,
                  .tint = renderer.tint.WithAlpha(alpha),
                  .fill = renderer.fillColour,
                  .sharpness = steady && !unscaled ? scale : sharpness,
                  .steady = steady,
                  .snaps = view.isInterface && steady && still && upright},
                 ClipOf(entry));
    if (entry.isBehind)
        renderer.DrawBehind(canvas);
    else
        renderer.Draw(canvas);
}
