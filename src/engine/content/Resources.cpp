/*
 * Resolves content paths to files. The first lookup of a kind scans its folder into a Shelf, which
 * is not scanned again; a path is tried as a file's own name, then through the rules of paths.tsv.
 * Atlases and fonts have tables of their own, also read on first use, and sprites end in the same
 * picture lookup. The root has to be settled before all this, since a Shelf keeps the folder it
 * was built with. Callers get pointers into a Shelf's list, so that list must not change once
 * built.
 */
#include "engine/content/Resources.h"

#include <algorithm>
#include <array>
#include <filesystem>
#include <fstream>
#include <sstream>
#include <unordered_map>

#include "engine/base/Numbers.h"
#include "engine/base/Service.h"
#include "engine/base/Text.h"

namespace fs = std::filesystem;

namespace {

struct KindInfo {
    std::string_view word;  // in names/paths.tsv
    std::string_view folder;
    std::string_view extensions;
};

// The order must be that of ResourceKind, whose values index this array. Pictures and effects
// share a folder and are told apart by extension.
constexpr std::array<KindInfo, 6> KINDS{{
    {"template", "templates", ".xml"},
    {"picture", "art", ".svg"},
    {"figure", "figures", ".xml"},
    {"effect", "art", ".txt"},
    {"sound", "sounds", ".ogg"},
    {"text", "", ".txt .tsv .json"},
}};

// Climbs from the program's folder: for /opt/game/bin/run it tries /opt/game/bin, /opt/game and
// /opt, and stops at the root of the file system. If none holds content/look.xml, or the link
// can't be read, content in the working directory is taken.
std::string RootNearProgram() {
    std::error_code ignored;
    const fs::path program = fs::read_symlink("/proc/self/exe", ignored);
    for (fs::path folder = program.parent_path(); folder.has_relative_path(); folder = folder.parent_path())
        if (fs::exists(folder / "content/look.xml", ignored)) return folder / "content";
    return fs::absolute("content");
}

struct ContentRoot {
    std::string folder = RootNearProgram();
};

using Row = std::vector<std::string>;

// The lines of a table in content/names.
std::vector<Row> ReadNames(const std::string& table, size_t columns) {
    std::ifstream in(Resources::Root() + "/names/" + table);
    std::vector<Row> rows;
    int number = 0;
    for (std::string line; std::getline(in, line);) {
        // Skipped lines count too, so that the number in the error is the one an editor shows.
        ++number;
        if (Text::Trimmed(line).empty() || line[0] == '#') continue;
        rows.push_back(Text::Split(Text::Trimmed(line), '\t'));
        if (rows.back().size() != columns)
            throw GameError(Text::Format("names/{0}:{1}: {2} columns are needed", table, number, columns));
    }
    return rows;
}

// The files of one kind. Only what this list holds can be found, so no path leads out of the content.
class Shelf {
public:
    // The empty last part leaves a slash at the end of folder. Scan cuts names off right behind
    // it, and FindBeside can't take "art2" for "art".
    explicit Shelf(const KindInfo& kind) : folder((fs::path(Resources::Root()) / kind.folder / "").lexically_normal()) {
        Scan(Text::Words(kind.extensions));
        for (Row& row : ReadNames("paths.tsv", 3))
            if (row[0] == kind.word) rules.emplace_back(std::move(row[1]), std::move(row[2]));
    }

    const ResourceFile* Own(std::string_view path) const {
        const auto found = byName.find(Text::Lower(path));
        return found == byName.end() ? nullptr : found->second;
    }

    // Misses are kept as null too, so the rules are walked once per spelling.
    const ResourceFile* Find(std::string_view path) {
        const auto [entry, isNew] = answers.try_emplace(std::string(path));
        if (isNew) entry->second = Follow(path);
        return entry->second;
    }

    const std::string folder;
    std::vector<ResourceFile> files;

private:
    void Scan(const std::vector<std::string>& extensions) {
        std::error_code missing;
        for (const fs::directory_entry& entry : fs::recursive_directory_iterator(folder, missing)) {
            const std::string& file = entry.path().native();
            const auto extension = std::ranges::find_if(extensions, [&](auto& end) { return file.ends_with(end); });
            // Links are passed over, as they could lead out of the content folder.
            if (extension == extensions.end() || entry.is_symlink() || !entry.is_regular_file()) continue;
            files.push_back({file.substr(folder.size(), file.size() - folder.size() - extension->size()), file});
        }
        // Sorting comes before indexes and pointers are taken, because it moves the files about.
        // Of names that differ only in letter case, emplace keeps the first.
        std::ranges::sort(files, {}, &ResourceFile::name);
        for (ResourceFile& file : files) {
            file.index = static_cast<int>(&file - files.data());
            byName.emplace(Text::Lower(file.name), &file);
        }
    }

    // A rule may lead to a path that has a rule itself, but no further.
    const ResourceFile* Follow(std::string_view path, int hops = 2) const {
        if (const ResourceFile* own = Own(path); own || hops == 0) return own;
        for (const auto& [pattern, target] : rules)
            if (const auto star = MatchPath(pattern, path))
                if (const ResourceFile* file = Follow(Text::Replace(target, "*", *star), hops - 1)) return file;
        return nullptr;
    }

    std::vector<std::pair<std::string, std::string>> rules;
    std::unordered_map<std::string, const ResourceFile*> byName, answers;
};

struct Shelves {
    std::array<std::optional<Shelf>, KINDS.size()> ofKind;
};

Shelf& ShelfOf(ResourceKind kind) {
    const auto index = static_cast<size_t>(kind);
    std::optional<Shelf>& shelf = Service<Shelves>().ofKind[index];
    if (!shelf) shelf.emplace(KINDS[index]);
    return *shelf;
}

struct Atlases {
    Atlases() {
        for (const Row& row : ReadNames("atlases.tsv", 2)) {
            folders.emplace_back(row[0], Text::Words(row[1]));
            for (const std::string& folder : folders.back().second)
                if (std::ranges::count(allFolders, folder) == 0) allFolders.push_back(folder);
        }
    }

    const Row* FoldersOf(std::string_view atlas) const {
        for (const auto& [pattern, list] : folders)
            if (MatchPath(pattern, atlas)) return &list;
        return nullptr;
    }

    std::vector<std::pair<std::string, Row>> folders;
    // Holds each folder once, in table order, which is the order in which FindSprite falls back on
    // them.
    Row allFolders;
};

const ResourceFile* FindInFolders(const Row& folders, std::string_view sprite) {
    if (sprite.empty()) return nullptr;
    for (const std::string& folder : folders)
        if (const ResourceFile* file = Resources::Find(ResourceKind::PICTURE, folder + "/" + std::string(sprite)))
            return file;
    return nullptr;
}

struct Fonts {
    std::vector<Row> rows = ReadNames("fonts.tsv", 3);
};

}  // namespace

// "Weapon/PC*" on "weapon/pc1001" gives "1001", a view into path. A pattern without a star gives
// an empty view when it fits, so test the optional, not its text. The star may also stand for
// slashes or for nothing.
std::optional<std::string_view> MatchPath(std::string_view pattern, std::string_view path) {
    const size_t star = pattern.find('*');
    if (star == pattern.npos)
        return Text::EqualsIgnoringCase(pattern, path) ? std::optional(std::string_view()) : std::nullopt;
    const std::string_view head = pattern.substr(0, star), tail = pattern.substr(star + 1);
    // Without the length test head and tail could claim the same letters: "ab*ba" would fit "aba".
    if (path.size() < head.size() + tail.size() || !Text::EqualsIgnoringCase(head, path.substr(0, head.size())) ||
        !Text::EqualsIgnoringCase(tail, path.substr(path.size() - tail.size())))
        return std::nullopt;
    return path.substr(head.size(), path.size() - head.size() - tail.size());
}

std::string ResourceFile::Read() const {
    std::ifstream in(file, std::ios::binary | std::ios::ate);
    if (!in) throw GameError("Can't read " + file);
    std::string text(static_cast<size_t>(in.tellg()), '\0');
    in.seekg(0);
    in.read(text.data(), static_cast<std::streamsize>(text.size()));
    text.resize(static_cast<size_t>(in.gcount()));  // it may have been written to meanwhile
    return text;
}

namespace Resources {

const std::string& Root() {
    return Service<ContentRoot>().folder;
}

void SetRoot(std::string folder) {
    Service<ContentRoot>().folder = fs::absolute(std::move(folder));
}

const ResourceFile* Find(ResourceKind kind, std::string_view path) {
    return ShelfOf(kind).Find(path);
}

const ResourceFile* FindBeside(ResourceKind kind, const ResourceFile& from, std::string_view relative) {
    const Shelf& shelf = ShelfOf(kind);
    // From /c/figures/heroes/a.xml, "../../art/heroes/1001/head.svg" becomes
    // /c/art/heroes/1001/head and then the name "heroes/1001/head". A result outside the kind's
    // folder gives null, and the rules are not tried.
    const std::string file = (fs::path(from.file).parent_path() / relative).lexically_normal().replace_extension();
    return file.starts_with(shelf.folder) ? shelf.Own(file.substr(shelf.folder.size())) : nullptr;
}

std::vector<const ResourceFile*> List(ResourceKind kind, std::string_view folder) {
    const std::string pattern = folder.empty() ? "*" : std::string(folder) + "/*";
    std::vector<const ResourceFile*> list;
    for (const ResourceFile& file : ShelfOf(kind).files)
        if (MatchPath(pattern, file.name)) list.push_back(&file);
    return list;
}

bool IsAtlas(std::string_view atlas) {
    // An empty name would make List return every picture, so it is ruled out first.
    return Service<Atlases>().FoldersOf(atlas) || (!atlas.empty() && !List(ResourceKind::PICTURE, atlas).empty());
}

const ResourceFile* FindInAtlas(std::string_view atlas, std::string_view sprite) {
    const Row* folders = Service<Atlases>().FoldersOf(atlas);
    return folders ? FindInFolders(*folders, sprite) : FindInFolders({std::string(atlas)}, sprite);
}

const ResourceFile* FindSprite(std::string_view atlas, std::string_view sprite) {
    const ResourceFile* own = FindInAtlas(atlas, sprite);
    return own ? own : FindInFolders(Service<Atlases>().allFolders, sprite);
}

std::optional<FontFile> FindFont(std::string_view path) {
    for (const Row& row : Service<Fonts>().rows)
        if (Text::EqualsIgnoringCase(row[0], path)) return FontFile{row[1], ParseInt(row[2])};
    return std::nullopt;
}

}  // namespace Resources
