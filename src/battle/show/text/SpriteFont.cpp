/*
 * Builds bitmap fonts from recipes and answers for their signs. Load finds a recipe by its path,
 * has Import make the pages at the first request and shares that font afterwards. The constructor
 * indexes the records by sign and by pair, and the lookups work from those indexes.
 */
#include "battle/show/text/SpriteFont.h"

#include "engine/base/Error.h"
#include "engine/base/Service.h"
#include "engine/base/Text.h"
#include "engine/draw/BitmapFont.h"
#include "engine/draw/Picture.h"

namespace {

// A font is the printable ASCII signs of a text style of look.xml.
struct Recipe {
    std::string_view path, style;
    int px, pixelToUnits;
};

constexpr Recipe RECIPES[] = {{"Font/Numbers", "damage", 48, 125}};

struct LoadedFonts {
    std::map<const Recipe*, std::shared_ptr<const SpriteFont>> byRecipe;
};

// What numbers are written with stands on a page of its own; the other one is seldom drawn.
constexpr std::string_view NUMBERS = " +-.,%0123456789abcdefghijklmnopqrstuvwxyz";

std::shared_ptr<const SpriteFont> Import(const Recipe& recipe) {
    std::string others;
    // Space to tilde are 95 signs; 42 of them stand in NUMBERS, so 53 go to the other page.
    for (char sign = ' '; sign <= '~'; ++sign)
        if (NUMBERS.find(sign) == NUMBERS.npos) others += sign;

    FontData data;
    data.Info.Face = recipe.style;
    data.Info.Size = recipe.px;
    std::vector<const Picture*> pages;
    for (const std::string_view signs : {NUMBERS, std::string_view(others)}) {
        const BitmapFont source = BitmapFont::Make(recipe.style, recipe.px, signs);
        const Vec2 page = source.page->Size();
        const auto share = [&](int x, int y) { return Vec2(x / page.x, y / page.y); };
        // Taken before the page is pushed, so it is the index of that page in both pages and
        // data.Pages.
        const int number = static_cast<int>(pages.size());
        for (const BitmapFont::Glyph& g : source.glyphs) {
            // On a page 256 wide, a glyph at x 64 with a width of 32 runs from 0.25 to 0.375.
            const Rect uv{share(g.x, g.y), share(g.x + g.width, g.y + g.height)};
            data.Chars.push_back(
                {{}, g.sign, g.x, g.y, g.width, g.height, g.xOffset, g.yOffset, g.advance, number, 0, uv});
        }
        pages.push_back(source.page);
        data.Pages.push_back({number, {}});
        // Written in each round, so the measures of the second page remain and Pages ends as 2.
        data.Common = {source.lineHeight, source.base, static_cast<int>(page.x), static_cast<int>(page.y), number + 1};
    }
    return std::make_shared<SpriteFont>(std::move(data), std::move(pages), recipe.pixelToUnits);
}

}  // namespace

std::shared_ptr<const SpriteFont> SpriteFont::Load(std::string_view path) {
    for (const Recipe& recipe : RECIPES) {
        if (!Text::EqualsIgnoringCase(recipe.path, path)) continue;
        // Entries of a map stay in place, so the reference holds while Import runs. When Import
        // throws, the entry stays empty and the next Load tries again.
        auto& font = Service<LoadedFonts>().byRecipe[&recipe];
        return font ? font : font = Import(recipe);
    }
    throw GameError(Text::Format("no bitmap font \"{0}\"", path));
}

SpriteFont::SpriteFont(FontData records, std::vector<const Picture*> pages, int pixelToUnits)
    : data(std::move(records)), textures(std::move(pages)), pixelToUnits(static_cast<float>(pixelToUnits)) {
    // The index holds places in data.Chars, and try_emplace keeps the first record when a sign
    // comes twice.
    for (size_t index = 0; index < data.Chars.size(); ++index) glyphs.try_emplace(data.Chars[index].Id, index);
    for (const FontKerning& pair : data.Kernings) kernings.try_emplace({pair.First, pair.Second}, pair.Amount);
}

const FontChar* SpriteFont::operator[](char32_t sign) const {
    const auto found = glyphs.find(sign);
    return found != glyphs.end() ? &data.Chars[found->second] : nullptr;
}

// The order of the pair counts. Import fills no kernings, so its fonts give 0 here.
int SpriteFont::Kerning(char32_t first, char32_t second) const {
    const auto found = kernings.find({first, second});
    return found != kernings.end() ? found->second : 0;
}

float SpriteFont::Advance(char32_t sign) const {
    const FontChar* glyph = (*this)[sign];
    // A sign that the font lacks takes no room, not even the spacing.
    return glyph ? static_cast<float>(glyph->XAdvance) + data.Info.Spacing.x : 0;
}

// An unknown path throws before the assignment, so font then keeps its old value.
void ParseValue(std::string_view text, std::shared_ptr<const SpriteFont>& font) {
    font = SpriteFont::Load(text);
}
