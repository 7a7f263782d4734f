/*
 * Builds a template for viewing outside the game: its source is read, filled with samples,
 * stripped of game classes and event handlers, compiled, laid out and woken. Show checks the path,
 * installs the sample texts and adds a TemplateWatcher, which runs that same build and repeats it
 * when a noted file time changes. Instantiate makes one such copy without watching. Each build
 * from either side gets a new SourceReader.
 */
#include "engine/content/Preview.h"

#include <boost/json.hpp>
#include <filesystem>
#include <map>

#include "engine/base/Text.h"
#include "engine/base/Time.h"
#include "engine/content/Texts.h"
#include "engine/content/loader/Blueprint.h"
#include "engine/content/loader/EngineClasses.h"
#include "engine/content/loader/Samples.h"
#include "engine/content/loader/SourceReader.h"
#include "engine/draw/Camera.h"
#include "engine/draw/UIRoot.h"
#include "engine/widgets/Layout.h"

namespace {

constexpr double SECONDS_BETWEEN_LOOKS = 0.25;

// Cuts at the first dot, so "UI/Bag.full.ko" gives "UI/Bag"; without a dot the whole path comes
// back.
std::string_view TemplateOf(std::string_view path) {
    return path.substr(0, path.find('.'));
}

// Null is a normal answer for a path without a dot: that template simply has no sample data. A
// path with a dot asks for certain data and must have it.
const ResourceFile* DataOf(std::string_view path) {
    const ResourceFile* data = Resources::Find(ResourceKind::TEXT, "samples/" + Text::Replace(path, "/", "_"));
    if (!data && path != TemplateOf(path)) throw GameError("There is no sample data for " + std::string(path));
    return data;
}

// Handlers and clip events go even from the components that stay, since the methods they name may
// belong to classes taken out here.
void LeaveGameOut(SourceNode& node) {
    std::erase_if(node.components, [](const SourceComponent& one) { return !IsEngineClass(one.element.tag); });
    for (SourceComponent& component : node.components) {
        std::erase_if(component.element.attributes, [](const auto& attribute) { return NamesMethod(attribute.name); });
        for (Element& clip : component.element.children)
            std::erase_if(clip.children, [](const Element& child) { return child.tag == "event"; });
    }
}

Ref<Node> Build(SourceReader& reader, std::string_view path, const Ref<Node>& parent, Preview::Data data) {
    SourceNode source = reader.Read(TemplateOf(path));
    const ResourceFile* json = data == Preview::Data::NONE ? nullptr : DataOf(path);
    PutInSamples(source, json ? json->Read() : "");
    source.Walk(LeaveGameOut);
    // A root saved as switched off would show nothing. Nodes below it keep their own setting.
    source.element.Erase("active");

    const Ref<Node> root = Blueprint::Compile(source).Build(parent);
    Layout::Apply(*root);
    root->Wake();
    return root;
}

std::map<std::string, std::string> GameTexts(std::string_view table) {
    std::map<std::string, std::string> texts;
    if (const ResourceFile* file = Resources::Find(ResourceKind::TEXT, table)) {
        const boost::json::value rows = boost::json::parse(file->Read());
        for (const boost::json::value& row : rows.at("Rows").as_array())
            texts[std::string(row.at("Idx").as_string())] = row.at("Text").as_string();
    }
    return texts;
}

// Shows one template, and makes it anew when one of its files changes. While it has a mistake the last picture stays.
class TemplateWatcher : public Component {
public:
    explicit TemplateWatcher(std::string_view path) : path(path) {}

    void OnCreate() override { Reload(); }

    void OnFrame() override {
        if (Time::Real() < nextLook) return;
        nextLook = Time::Real() + SECONDS_BETWEEN_LOOKS;
        if (std::ranges::any_of(savedAt, [](const auto& seen) { return SavedAt(*seen.first) != seen.second; }))
            Reload();
    }

private:
    // A file that is gone for a moment gives the lowest time instead of an exception, so its
    // return counts as one more change.
    static std::filesystem::file_time_type SavedAt(const ResourceFile& file) {
        std::error_code whileBeingSaved;
        return std::filesystem::last_write_time(file.file, whileBeingSaved);
    }

    void Reload() {
        SourceReader reader;
        Guard("preview", [&] {
            const Ref<Node> fresh = ::Build(reader, path, GetNode(), Preview::Data::FROM_SAMPLES);
            if (fresh->GetLayer() == Layer()) ShowInWorld(*fresh);
            if (shown) shown->Destroy();
            shown = fresh;
        });
        savedAt.clear();
        // Times are noted after a failed build as well, so the same mistake is not built again at
        // every look, only after a save.
        for (const ResourceFile* file : reader.Files()) savedAt[file] = SavedAt(*file);
        if (const ResourceFile* data = DataOf(path)) savedAt[data] = SavedAt(*data);
    }

    static void ShowInWorld(Node& node) {
        if (!Camera::Main()) Camera::CreateMain();
        node.SetParent(nullptr);
    }

    std::string path;
    Lease<Node> shown;
    std::map<const ResourceFile*, std::filesystem::file_time_type> savedAt;
    double nextLook = 0;
};

}  // namespace

namespace Preview {

// The game's table wins over the samples, as emplace leaves a key that is already there. Sample
// columns are key, text and Korean text, and a row of two columns serves both languages. A key
// found in neither place is shown itself, with a written \n turned into a line break.
void UseSampleTexts(bool korean) {
    std::map<std::string, std::string> texts = GameTexts(korean ? "tables/texts/UIText.KO" : "tables/UIText");
    if (const ResourceFile* file = Resources::Find(ResourceKind::TEXT, "samples/texts"))
        for (const std::string& line : Text::Split(file->Read(), '\n'))
            if (const std::vector<std::string> row = Text::Split(line, '\t'); row.size() > 1)
                texts.emplace(row[0], Text::Replace(row[korean && row.size() > 2 ? 2 : 1], "\\n", "\n"));
    Texts::SetSource([texts = std::move(texts)](const std::string& key) {
        const auto found = texts.find(key);
        return found == texts.end() ? Text::Replace(key, "\\n", "\n") : found->second;
    });
}

Ref<Node> Instantiate(std::string_view path, const Ref<Node>& parent, Data data) {
    SourceReader reader;
    return Build(reader, path, parent, data);
}

void Show(std::string_view path) {
    if (!SourceReader().FindPath(TemplateOf(path))) throw GameError("There is no template " + std::string(path));
    // Called for its throw alone: missing data is told to the caller here, not later inside the
    // watcher.
    DataOf(path);
    UseSampleTexts();
    UIRoot::Create()->Add<TemplateWatcher>(path);
}

}  // namespace Preview
