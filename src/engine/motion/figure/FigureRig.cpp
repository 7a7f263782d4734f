// The nodes that belong to a figure: its rig in the world, and those that follow bones.

#include "engine/base/Service.h"
#include "engine/draw/Picture.h"
#include "engine/draw/atlas/Bitmap.h"
#include "engine/motion/figure/Figure.h"
#include "engine/motion/figure/FigureShadow.h"
#include "engine/scene/Node.h"

namespace {

constexpr float MEASURING_SCALE = 0.25f;                   // pixels to a unit
constexpr float SHADOW_WIDTH = 0.42f, SHADOW_FLAT = 0.2f;  // radii: of the figure's width, of the first radius
constexpr float HEAD_ROOM = 10;                            // canvas units above the highest paper

struct Outlines {
    std::map<const FigureData*, Rect> byFigure;
};

// The box on the canvas that a figure fills, without what it holds.
Rect Measure(const FigureData& figure, const FigurePose& pose, const FigureDress& dress) {
    std::optional<Rect> all;
    for (int slot = 0; slot < int(figure.slots.size()); slot++) {
        const Picture* picture = dress.Shown(figure, slot, pose.slots[slot].picture);
        if (!picture || figure.slots[slot].name.starts_with("weapon")) continue;
        Vec2 pixels = picture->Size() * MEASURING_SCALE;
        PixelArea area = Bitmap::FromSvg(picture->Source(), int(pixels.x), int(pixels.y)).Inked();
        Rect inked{Vec2(area.x, area.y) / MEASURING_SCALE,
                   Vec2(area.x + area.width, area.y + area.height) / MEASURING_SCALE};
        if (inked.IsEmpty()) continue;
        inked = pose.sheets[figure.slots[slot].bone] * inked;
        all = all ? all->Union(inked) : inked;
    }
    return all.value_or(Rect{{}, figure.size});
}

}  // namespace

Ref<Node> Figure::Create(std::string_view art, const Ref<Node>& parent) {
    Ref<FigureData> data = FigureData::Find(art);
    if (!data) return nullptr;
    Ref<Node> body = Node::Create(data->name.substr(data->name.rfind('/') + 1), parent);
    Ref<Figure> figure = Build<Figure>();
    figure->art = data->name;
    figure->world = true;
    body->Attach(figure);
    body->Wake();
    return body;
}

// A copy of a body brings its rig along; any other gets one, measured on the figure as it stands.
void Figure::SetUpRig() {
    auto [outline, isNew] = Service<Outlines>().byFigure.try_emplace(data.Get());
    if (isNew) outline->second = Measure(*data, Pose(), dress);
    Vec2 top{data->feet.x, outline->second.min.y - HEAD_ROOM};

    Ref<Node> root = GetNode()->FindPath("RigRoot/root");
    if (!root) {
        root = Node::Create("root", Node::Create("RigRoot", GetNode()));
        root->Parent()->SetAsFirstSibling();
        Node::Create("eff_head", root)->SetLocalPosition(CanvasToNode() * top);
        float radius = outline->second.Size().x * SHADOW_WIDTH * CanvasToNode().xAxis.x;
        Node::Create("shadow", root)->Add<FigureShadow>()->radius = {radius, radius * SHADOW_FLAT};
    }
    shadow = root->GetBelow<FigureShadow>();
    int bone = std::max(data->FindBone("head") >= 0 ? data->FindBone("head") : data->FindBone("body"), 0);
    head = {root->FindChild("eff_head"), bone, Pose().sheets.at(bone).Inverse() * top};
}

void Figure::Follow(std::string_view name, const Ref<Node>& node) {
    int bone = data->FindBone(name);
    if (bone < 0) throw GameError("The figure " + art + " has no bone \"" + std::string(name) + "\"");
    std::erase_if(followers, [&](const Follower& follower) { return follower.node == node; });
    followers.push_back({node, bone, data->bones[bone].pin});
    Place(followers.back(), true);
}

// Nodes between the figure and a follower are taken to stand at the figure's origin.
void Figure::Place(const Follower& follower, bool turned) {
    if (!follower.node) return;
    Affine sheet = CanvasToNode() * Pose().sheets[follower.bone];
    follower.node->SetLocalPosition(sheet * follower.point);
    if (turned) follower.node->SetLocalRotation({0, 0, std::atan2(sheet.yAxis.x, -sheet.yAxis.y) / DEGREE});
}
