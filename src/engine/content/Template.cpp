/*
 * Turns paths into handles on shared entries and makes copies from them. Find only resolves a path
 * and queues its entry; the file is read and compiled by the first copy or by ReadTemplateAhead,
 * whichever comes first. A copy is built and laid out asleep, and Instantiate then wakes it.
 */
#include "engine/content/Template.h"

#include <map>
#include <unordered_map>

#include "engine/base/Cost.h"
#include "engine/base/Log.h"
#include "engine/base/Service.h"
#include "engine/base/Text.h"
#include "engine/content/ReadAhead.h"
#include "engine/content/loader/Blueprint.h"
#include "engine/content/loader/SourceReader.h"
#include "engine/widgets/Layout.h"

struct TemplateEntry {
    std::string path;
    std::optional<Blueprint> blueprint;
    bool wasCopied = false;
};

namespace {

struct Library {
    SourceReader reader;
    // Handles point straight into this map, whose entries stay in place as it grows. The answers
    // beside it add other spellings and, as null, the paths without a template.
    std::map<std::string, TemplateEntry> byOwnPath;
    std::unordered_map<std::string, TemplateEntry*> answers;
    std::deque<TemplateEntry*> unread;
};

void Read(TemplateEntry& entry) {
    // A failed compile leaves the blueprint empty, so the next copy reads the file again and
    // throws again.
    if (!entry.blueprint) entry.blueprint = Blueprint::Compile(Service<Library>().reader.Read(entry.path));
}

// The first copy tells what a template lacks; the game goes on without it.
Ref<Node> BuildFirst(TemplateEntry& entry, const Ref<Node>& parent) {
    Read(entry);
    std::vector<std::string> flaws;
    const Ref<Node> root = entry.blueprint->Build(parent, &flaws);
    for (const std::string& flaw : flaws) Log::Warning(flaw);
    if (const auto& missing = entry.blueprint->missingClasses; !missing.empty())
        Log::Info(entry.path + ": no class " + Text::Join({missing.begin(), missing.end()}, ", "));
    // Set only once Build has succeeded, so after a throw the next copy still reports the flaws.
    entry.wasCopied = true;
    return root;
}

}  // namespace

Template Template::Find(std::string_view path) {
    Library& library = Service<Library>();
    auto answer = library.answers.find(std::string(path));
    if (answer == library.answers.end()) {
        const std::optional<std::string> own = library.reader.FindPath(path);
        TemplateEntry* entry = own ? &library.byOwnPath.try_emplace(*own, *own).first->second : nullptr;
        // Two spellings of one unread template may queue it twice; ReadTemplateAhead drops entries
        // that have a blueprint by then.
        if (entry && !entry->blueprint) library.unread.push_back(entry);
        answer = library.answers.emplace(path, entry).first;
    }
    Template found;
    found.entry = answer->second;
    return found;
}

TemplateEntry& Template::Entry() const {
    if (!entry) throw NullError("an empty template was used");
    return *entry;
}

const std::string& Template::Path() const {
    return Entry().path;
}

std::string Template::Name() const {
    // Without a slash rfind gives npos, and npos + 1 is 0, so the whole path is the name.
    return Path().substr(Path().rfind('/') + 1);
}

Ref<Node> Template::Instantiate(const Ref<Node>& parent) const {
    const Ref<Node> root = InstantiateAsleep(parent);
    root->Wake();
    return root;
}

Ref<Node> Template::InstantiateAsleep(const Ref<Node>& parent) const {
    const Cost cost("templates");
    const Ref<Node> root = Entry().wasCopied ? entry->blueprint->Build(parent) : BuildFirst(*entry, parent);
    Layout::Apply(*root);
    return root;
}

void ParseValue(std::string_view text, Template& value) {
    value = Template::Find(text);
    if (!value) throw GameError("There is no template \"" + std::string(text) + "\"");
}

Ref<Node> Instantiate(std::string_view path, const Ref<Node>& parent) {
    Template found;
    ParseValue(path, found);
    return found.Instantiate(parent);
}

bool ReadTemplateAhead() {
    Library& library = Service<Library>();
    std::deque<TemplateEntry*>& unread = library.unread;
    while (!unread.empty() && unread.front()->blueprint) unread.pop_front();
    if (unread.empty()) {
        library.reader.Forget();
        return false;
    }
    TemplateEntry& next = *unread.front();
    // Taken off before it is read, so a broken template does not hold up those behind it.
    unread.pop_front();
    try {
        Read(next);
    } catch (const GameError&) {
        // The mistake is told when the first copy is made.
    }
    return true;
}
