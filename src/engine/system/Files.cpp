/*
 * Picks the in-memory files as the default and holds the path and name tests that the
 * implementations share.
 */
#include "engine/system/Files.h"

#include "engine/base/Error.h"
#include "engine/base/Text.h"
#include "engine/system/MemoryFiles.h"

std::shared_ptr<Files> Files::MakeDefault() {
    return std::make_shared<MemoryFiles>();
}

bool Files::IsPlainName(std::string_view name) {
    constexpr std::string_view plain = "abcdefghijklmnopqrstuvwxyzABCDEFGHIJKLMNOPQRSTUVWXYZ0123456789_";
    return !name.empty() && name.find_first_not_of(plain) == name.npos;
}

// With the root "/data/files", "/data/files/a/.." is refused, as the added "/" turns its end into
// "/../"; "/data/files-old" passes as a neighbour without a further "/".
const std::string& Files::Checked(const std::string& path) const {
    if (path.starts_with(root) && path.find('\0') == path.npos) {
        const std::string rest = path.substr(root.size());
        const bool inside = rest.starts_with('/') && !Text::Contains(rest + "/", "/../");
        if (inside || !Text::Contains(rest, "/")) return path;
    }
    throw GameError("The path leaves the persistent folder: " + path);
}
