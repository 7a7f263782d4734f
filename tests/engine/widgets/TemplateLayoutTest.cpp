#include <fstream>

#include "engine/base/Text.h"
#include "engine/content/Preview.h"
#include "engine/content/Resources.h"
#include "engine/widgets/Arranger.h"
#include "engine/widgets/Slider.h"
#include "tests/support/EngineTest.h"

// layouts.tsv holds what the designers' preview tool made of each template with its sample data: "width height x y" for
// every node, depth first. After changing a template on purpose, run this test with RECORD_LAYOUTS=1: it rewrites the
// lines that no longer hold.
namespace {
using Box = std::array<float, 4>;

std::string RecordFile() {
    return Resources::Root() + "/../tests/engine/widgets/layouts.tsv";
}

Box BoxOf(const Node& node) {
    return {node.size.x, node.size.y, node.LocalPosition().x, node.LocalPosition().y};
}

std::string Written(const Box& box) {
    return Text::Format("{0:0} {1:0} {2:0} {3:0}", box[0], box[1], box[2], box[3]);
}

// Those that the template wrote, without what components added.
std::vector<Ref<Node>> NodesOf(const Ref<Node>& root) {
    std::vector<Ref<Node>> nodes = root->Descendants();
    nodes.insert(nodes.begin(), root);
    std::erase_if(nodes, [](const Ref<Node>& node) { return !node->placement.laidOut; });
    return nodes;
}

// The preview puts the root at 0, leaves hidden cells there, and prints thumbs before it moves them.
bool HasTellingPosition(const Ref<Node>& node) {
    const Ref<Slider> slider = node->GetAbove<Slider>();
    if (!node->Parent()->Parent() || (slider && slider->Thumb() == node)) return false;
    return node->IsActive() || !node->Parent()->Get<Arranger>();
}

std::string FirstDifference(const std::vector<Ref<Node>>& nodes, const std::string& record) {
    const std::vector<std::string> boxes = Text::Split(record, ',');
    if (boxes.size() != nodes.size()) return Text::Format("{0} nodes instead of {1}", nodes.size(), boxes.size());
    for (size_t i = 0; i < nodes.size(); ++i) {
        const Ref<Slider> slider = nodes[i]->GetAbove<Slider>();
        if (slider && slider->Thumb() == nodes[i] && slider->Type().name == "ScrollBar") continue;
        const std::vector<std::string> numbers = Text::Words(boxes[i]);
        for (size_t k = 0; k < (HasTellingPosition(nodes[i]) ? 4 : 2); ++k)
            if (std::abs(BoxOf(*nodes[i])[k] - std::stof(numbers.at(k))) > 1.001f)
                return nodes[i]->Path() + " is " + Written(BoxOf(*nodes[i])) + " instead of " + boxes[i];
    }
    return "";
}

using TemplateLayoutTest = EngineTest;

TEST_F(TemplateLayoutTest, EveryBoxIsWithinAPixelOfThePreview) {
    const bool recording = std::getenv("RECORD_LAYOUTS");
    Preview::UseSampleTexts();
    const Ref<Node> backstage = Node::Create("Backstage");
    backstage->SetActive(false);  // so that no tween starts
    std::ifstream file(RecordFile());
    std::string kept;
    for (std::string path, record; std::getline(file, path, '\t') && std::getline(file, record);) {
        SCOPED_TRACE(path);
        Ref<Node> root;
        if (!Guard(path, [&] { root = Preview::Instantiate(path, backstage); })) continue;
        const std::vector<Ref<Node>> nodes = NodesOf(root);
        const std::string difference = FirstDifference(nodes, record);
        if (!difference.empty() && !recording) ADD_FAILURE() << difference << "; if meant, run with RECORD_LAYOUTS=1";
        if (!difference.empty()) {
            std::vector<std::string> boxes;
            for (const Ref<Node>& node : nodes) boxes.push_back(Written(BoxOf(*node)));
            record = Text::Join(boxes, ",");
        }
        kept += path + "\t" + record + "\n";
        root->DestroyNow();
    }
    ASSERT_FALSE(kept.empty());
    if (recording) std::ofstream(RecordFile()) << kept;
}
}  // namespace
