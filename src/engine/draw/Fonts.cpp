/*
 * Opens fonts on first use and picks one for each sign. Find remembers the answer for each path,
 * and For and CanWrite go through a fixed order of fallbacks when the preferred font lacks a sign.
 * All share one shelf, which owns the fonts and the FreeType library.
 */
#include "engine/draw/Fonts.h"

#include <ft2build.h>
#include FT_FREETYPE_H

#include "engine/base/Error.h"
#include "engine/base/Service.h"
#include "engine/content/Resources.h"
#include "engine/draw/text/Font.h"

namespace {

// Other players write in any script, whatever the language of this one.
constexpr std::string_view LAST_RESORTS[] = {"Font/NanumBarunGothicBold", "Font/NotoSansThaiBold",
                                             "Font/NotoSansJPBold"};

struct FontShelf {
    FontShelf() {
        if (FT_Init_FreeType(&library) != 0) throw GameError("can't start FreeType");
    }
    ~FontShelf() {
        // The fonts must go first, as their faces belong to the library.
        files.clear();
        FT_Done_FreeType(library);
    }

    Font* Open(std::string_view path) {
        const std::optional<FontFile> file = Resources::FindFont(path);
        if (!file) return nullptr;
        // Fonts are kept by file and face, so several paths that lead to the same one share a
        // Font.
        std::unique_ptr<Font>& font = files[{file->file, file->face}];
        if (!font) Guard("Fonts", [&] { font = std::make_unique<Font>(library, *file); });
        return font.get();
    }

    FT_Library library = nullptr;
    std::map<std::pair<std::string, int>, std::unique_ptr<Font>> files;
    std::map<std::string, Font*, std::less<>> paths;
    std::string language;
    const Font* other = nullptr;
};

}  // namespace

Font* Fonts::Find(std::string_view path) {
    FontShelf& shelf = Service<FontShelf>();
    const auto known = shelf.paths.find(path);
    // A failure is remembered as null too, so a missing font is not searched for again under that
    // path.
    return known != shelf.paths.end() ? known->second : shelf.paths[std::string(path)] = shelf.Open(path);
}

void Fonts::SetLanguageFont(std::string_view path) {
    Service<FontShelf>().language = path;
}

namespace {
// The first font that has the sign, apart from the styles' own.
Font* FontWith(char32_t sign) {
    FontShelf& shelf = Service<FontShelf>();
    const auto having = [&](std::string_view path) {
        Font* font = path.empty() ? nullptr : Fonts::Find(path);
        return font && font->Has(sign) ? font : nullptr;
    };
    if (Font* other = having("other")) {
        // IsThin compares with this pointer, so it says no until this font has first supplied a
        // sign.
        shelf.other = other;
        return other;
    }
    if (Font* font = having(shelf.language)) return font;
    for (const std::string_view path : LAST_RESORTS) {
        if (Font* font = having(path)) return font;
    }
    return nullptr;
}
}  // namespace

Font& Fonts::For(char32_t sign, Font& own) {
    if (own.Has(sign)) return own;
    if (Font* font = FontWith(sign)) return *font;
    // If the text's own font has the box sign it is used, and so it is when no font has it; the
    // caller always gets a font.
    Font* boxed = own.Has(Font::UNKNOWN) ? nullptr : FontWith(Font::UNKNOWN);
    return boxed ? *boxed : own;
}

bool Fonts::CanWrite(char32_t sign) {
    constexpr std::u32string_view BLANKS = U" \u00A0\u3000";
    Font* usual = Find("Font/Headline");
    Font* font = usual && usual->Has(sign) ? usual : FontWith(sign);
    // Blanks leave no ink in any font, so for them having the sign is enough.
    return font && (BLANKS.find(sign) != BLANKS.npos || font->Inks(sign));
}

bool Fonts::IsMark(char32_t sign) {
    return Font::IsMark(sign);
}

bool Fonts::IsThin(const Font& font) {
    return &font == Service<FontShelf>().other;
}
