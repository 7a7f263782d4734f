#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

// What a caller wants a path to be. Each kind has its own folder below the content root and its own extension.
enum class ResourceKind {
    TEMPLATE,  // templates/*.xml
    PICTURE,   // art/*.svg
    FIGURE,    // figures/*.xml
    EFFECT,    // art/*.txt
    SOUND,     // sounds/*.ogg
    TEXT,      // any other .txt, .tsv or .json below the root
};

// The text that the one * of `pattern` stands for in `path`, letter case aside; none when the pattern does not fit.
std::optional<std::string_view> MatchPath(std::string_view pattern, std::string_view path);

// One file of the content. It stays at its address until the engine stops, so the address is a good key for a cache.
struct ResourceFile {
    std::string name;  // its own path as spelled on disk, without the kind's folder and extension: "icons/icon_lock"
    std::string file;  // where to open it
    int index = 0;     // counts the files of its kind from 0

    // The whole file. Throws when it can't be read.
    std::string Read() const;
};

// A face in one of the system's font files.
struct FontFile {
    std::string file;
    int face = 0;
};

// Finds content by path: without extension, without regard to letter case, none when missing. Only files that lie
// below the content root can be found. Paths of the design data ("Sound/coin", "Atlas/Common/Common Icon") lead to
// their files through the tables in content/names.
namespace Resources {

// The content folder: the nearest one beside or above the program.
const std::string& Root();
// Uses another content folder. Call it before anything is loaded.
void SetRoot(std::string folder);

const ResourceFile* Find(ResourceKind kind, std::string_view path);
// The file that `relative` ("../../art/heroes/1001/head.svg") names as seen from the file `from`.
const ResourceFile* FindBeside(ResourceKind kind, const ResourceFile& from, std::string_view relative);
// All files of a kind in and below a folder, by name.
std::vector<const ResourceFile*> List(ResourceKind kind, std::string_view folder = "");

// An atlas is a folder of art ("icons") or a path of names/atlases.tsv ("Atlas/Common/Common Icon", "Weapon/PC1001").
bool IsAtlas(std::string_view atlas);
// The sprite of that name if the atlas holds it.
const ResourceFile* FindInAtlas(std::string_view atlas, std::string_view sprite);
// The picture for a widget that is given a sprite name: that of its atlas, else that of any other atlas.
const ResourceFile* FindSprite(std::string_view atlas, std::string_view sprite);

// "Font/Headline", or the fonts of the text styles: "head", "text", and "other" for the signs that those lack.
std::optional<FontFile> FindFont(std::string_view path);

}  // namespace Resources
