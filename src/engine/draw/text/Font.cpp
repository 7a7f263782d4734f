/*
 * Shapes text with HarfBuzz and draws its glyphs with FreeType into the atlas. A Font owns the
 * face, the shaper and one buffer, which its sizes share; each SizedFont adds its own FreeType
 * size and a shaper on top of the font's. Shape() places glyphs using the measures of the hinted
 * ones, and Draw() later gives the picture for such a glyph, made on first use and kept for as
 * long as the atlas holds it. Since all sizes work on one face, each load has to activate its own
 * size first.
 */
#include "engine/draw/text/Font.h"

#include "engine/base/Cost.h"
#include "engine/base/Error.h"
#include "engine/base/Service.h"
#include "engine/content/Resources.h"
#include "engine/draw/atlas/Atlas.h"
#include "engine/draw/atlas/Workshop.h"

#include <ft2build.h>
#include FT_FREETYPE_H
#include FT_GLYPH_H
#include FT_OUTLINE_H
#include FT_SIZES_H
#include FT_STROKER_H
#include <hb.h>

namespace {

// A typewriter shows, and a tag colours, one letter at a time.
constexpr hb_feature_t NO_LIGATURES{HB_TAG('l', 'i', 'g', 'a'), 0, HB_FEATURE_GLOBAL_START, HB_FEATURE_GLOBAL_END};

// The font's own glyph, else the small box. Blanks, marks without a shape and what can be put together from two signs
// are left to the shaper, which knows more ways.
hb_bool_t FindGlyph(hb_font_t* font, void*, hb_codepoint_t sign, hb_codepoint_t* glyph, void*) {
    // The sized shaper calls this function itself, so the question goes to its parent, which reads
    // the font's table.
    hb_font_t* own = hb_font_get_parent(font);
    if (hb_font_get_nominal_glyph(own, sign, glyph)) return true;
    hb_unicode_funcs_t* facts = hb_unicode_funcs_get_default();
    hb_codepoint_t first = 0, second = 0, found = 0;
    switch (hb_unicode_general_category(facts, sign)) {
        case HB_UNICODE_GENERAL_CATEGORY_CONTROL:
        case HB_UNICODE_GENERAL_CATEGORY_FORMAT:
        case HB_UNICODE_GENERAL_CATEGORY_SPACE_SEPARATOR:
        case HB_UNICODE_GENERAL_CATEGORY_LINE_SEPARATOR:
        case HB_UNICODE_GENERAL_CATEGORY_PARAGRAPH_SEPARATOR:
        case HB_UNICODE_GENERAL_CATEGORY_NON_SPACING_MARK: return false;
        default: break;
    }
    // If the font has an e but no é, the answer no makes the shaper try the e with its accent.
    if (hb_unicode_decompose(facts, sign, &first, &second) && hb_font_get_nominal_glyph(own, first, &found))
        return false;
    return hb_font_get_nominal_glyph(own, Font::UNKNOWN, glyph);
}

int Floor64(long value) {
    // The shift rounds down below zero as well: -1 becomes -1, not 0.
    return static_cast<int>(value >> 6);
}

int Ceil64(long value) {
    // 64 gives 1 and 65 gives 2.
    return Floor64(value + 63);
}

// How much of each pixel the glyph in a face's slot covers, after it was made thicker by some 64ths of a pixel.
class Coverage {
public:
    Coverage(FT_GlyphSlot slot, int thicker) {
        // On failure width and height stay 0, which reads as a glyph without ink.
        if (FT_Get_Glyph(slot, &glyph) != 0) return;
        FT_Stroker stroker = nullptr;
        if (thicker > 0 && FT_Stroker_New(slot->library, &stroker) == 0) {
            // The stroke lies on both sides of the contour; the glyph itself fills what remains inside.
            FT_Stroker_Set(stroker, thicker, FT_STROKER_LINECAP_ROUND, FT_STROKER_LINEJOIN_ROUND, 0);
            // Replaces the glyph by its stroke, which reaches `thicker` 64ths beyond the contour.
            FT_Glyph_Stroke(&glyph, stroker, true);
            FT_Stroker_Done(stroker);
            // Reads the slot a second time, so the slot must still hold the same glyph.
            inside = std::make_unique<Coverage>(slot, 0);
        }
        // The glyph is replaced once more, by its bitmap. `bitmap` points into it and lives as
        // long as `glyph` does.
        if (FT_Glyph_To_Bitmap(&glyph, FT_RENDER_MODE_NORMAL, nullptr, true) != 0) return;
        const auto drawn = reinterpret_cast<FT_BitmapGlyph>(glyph);
        bitmap = &drawn->bitmap;
        left = drawn->left;
        top = drawn->top;
        width = static_cast<int>(bitmap->width);
        height = static_cast<int>(bitmap->rows);
    }
    Coverage(const Coverage&) = delete;
    ~Coverage() { FT_Done_Glyph(glyph); }

    // 0 to 255 at a place counted from the pen, y up.
    int At(int x, int y) const {
        const int column = x - left, row = top - y;
        if (column < 0 || column >= width || row < 0 || row >= height) return 0;
        // Rows may be longer in memory than the glyph is wide, hence the pitch.
        const int own = bitmap->buffer[row * bitmap->pitch + column];
        return inside ? std::max(own, inside->At(x, y)) : own;
    }

    int left = 0, top = 0, width = 0, height = 0;

private:
    FT_Glyph glyph = nullptr;
    const FT_Bitmap* bitmap = nullptr;
    std::unique_ptr<Coverage> inside;
};

int AddToPath(void* path, char command, std::initializer_list<const FT_Vector*> points) {
    auto& text = *static_cast<std::string*>(path);
    text += command;
    // FreeType counts in 64ths with y up, an SVG path in whole units with y down: the point 96, 64
    // becomes "1.500000 -1.000000 ".
    for (const FT_Vector* point : points)
        text += std::to_string(point->x / 64.0) + ' ' + std::to_string(-point->y / 64.0) + ' ';
    // Anything but 0 would make FreeType stop in the middle of the outline.
    return 0;
}

}  // namespace

Font::Font(FT_LibraryRec_* library, const FontFile& file) {
    if (FT_New_Face(library, file.file.c_str(), file.face, &face) != 0) throw GameError("can't read font " + file.file);
    hb_blob_t* blob = hb_blob_create_from_file(file.file.c_str());
    hb_face_t* tables = hb_face_create(blob, file.face);
    shaper = hb_font_create(tables);
    // The font holds on to the tables and they to the file's bytes, so our own references can go.
    hb_face_destroy(tables);
    hb_blob_destroy(blob);
    buffer = hb_buffer_create();
}

Font::~Font() {
    // The sizes go first, while the face and the shaper they are built on still stand.
    // FT_Done_Face then frees the FreeType sizes they made.
    sizes.clear();
    hb_buffer_destroy(buffer);
    hb_font_destroy(shaper);
    FT_Done_Face(face);
}

bool Font::Has(char32_t sign) const {
    hb_codepoint_t glyph = 0;
    // Asks the font's own shaper, which never puts the small box in place of a missing sign as the
    // sized ones do.
    return hb_font_get_nominal_glyph(shaper, sign, &glyph);
}

bool Font::Inks(char32_t sign) {
    constexpr int ANY_SIZE = 20;
    std::vector<PlacedGlyph> glyphs;
    At(ANY_SIZE).Shape({&sign, 1}, &glyphs);
    // A sign that the font lacks is shaped as the small box, and then it is the box whose outline
    // counts.
    return std::ranges::any_of(glyphs, [](const PlacedGlyph& each) { return !each.font->Path(each.glyph).empty(); });
}

bool Font::IsMark(char32_t sign) {
    const hb_unicode_general_category_t kind = hb_unicode_general_category(hb_unicode_funcs_get_default(), sign);
    return kind == HB_UNICODE_GENERAL_CATEGORY_NON_SPACING_MARK || kind == HB_UNICODE_GENERAL_CATEGORY_ENCLOSING_MARK;
}

SizedFont& Font::At(int px) {
    auto& sized = sizes[px];
    // Held by pointer, so a SizedFont keeps its address when others are added; its shaper and the
    // placed glyphs point to it.
    if (!sized) sized = std::make_unique<SizedFont>(*this, px);
    return *sized;
}

SizedFont::SizedFont(Font& font, int px) : font(font), atlas(Service<Atlas>()) {
    FT_New_Size(font.face, &size);
    // FT_Set_Pixel_Sizes changes whichever size is active, so the new one must be activated
    // before.
    FT_Activate_Size(size);
    FT_Set_Pixel_Sizes(font.face, 0, px);

    // The shaper takes its advances from the hinted glyphs, so that letters stand evenly on whole pixels.
    const auto advance = [](hb_font_t*, void* self, hb_codepoint_t glyph, void*) -> hb_position_t {
        // Advances are in 64ths of a pixel, the same unit that the scale below sets for the
        // shaper.
        return static_cast<SizedFont*>(self)->Measure(glyph).advance;
    };
    hb_font_funcs_t* hinted = hb_font_funcs_create();
    hb_font_funcs_set_glyph_h_advance_func(hinted, advance, nullptr, nullptr);
    hb_font_funcs_set_nominal_glyph_func(hinted, FindGlyph, nullptr, nullptr);
    // What isn't replaced here, the sub-font takes from the font's shaper.
    shaper = hb_font_create_sub_font(font.shaper);
    hb_font_set_funcs(shaper, hinted, this, nullptr);
    hb_font_funcs_destroy(hinted);
    hb_font_set_scale(shaper, px * 64, px * 64);
}

SizedFont::~SizedFont() {
    hb_font_destroy(shaper);
}

int SizedFont::CapHeight() {
    return Measure(FT_Get_Char_Index(font.face, 'H')).top;
}

int SizedFont::Shape(std::span<const char32_t> run, std::vector<PlacedGlyph>* glyphs, int x, int letter) {
    hb_buffer_t* buffer = font.buffer;
    const int length = static_cast<int>(run.size());
    // The buffer still holds the last run, perhaps of another size.
    hb_buffer_clear_contents(buffer);
    hb_buffer_add_utf32(buffer, reinterpret_cast<const uint32_t*>(run.data()), length, 0, length);
    hb_buffer_set_direction(buffer, HB_DIRECTION_LTR);
    // A fixed language keeps the next line from taking the system's, which could change the
    // shaping. With the direction set too, only the script is left to guess.
    hb_buffer_set_language(buffer, hb_language_from_string("und", -1));
    hb_buffer_guess_segment_properties(buffer);
    hb_shape(shaper, buffer, &NO_LIGATURES, 1);

    unsigned count = 0;
    const hb_glyph_info_t* shaped = hb_buffer_get_glyph_infos(buffer, &count);
    const hb_glyph_position_t* places = hb_buffer_get_glyph_positions(buffer, nullptr);
    int pen = 0, left = 0, right = 0;
    for (unsigned i = 0; i < count; ++i) {
        const Metrics& own = Measure(shaped[i].codepoint);
        // The pen stays in 64ths and only the place is rounded, so errors don't add up along the
        // run.
        const int at = Floor64(pen + places[i].x_offset);
        left = std::min(left, at + own.left);
        right = std::max(right, at + own.right);
        pen += places[i].x_advance;
        if (glyphs) {
            // The cluster is the sign's index in this run; adding `letter` makes it count from
            // where the caller's text begins.
            glyphs->push_back({this, shaped[i].codepoint, letter + static_cast<int>(shaped[i].cluster), x + at,
                               Ceil64(places[i].y_offset)});
        }
    }
    if (glyphs && left < 0) {
        // A glyph that reaches left of the start moves the whole run right. With left = -2 and
        // right = 30 each glyph moves by 2, and the width is 32. Only the last ones are moved, as
        // the list may hold earlier runs.
        for (PlacedGlyph& glyph : std::span(*glyphs).last(count)) glyph.x -= left;
    }
    // The pen counts as well as the ink, so blanks at the end keep their width.
    return std::max(right, Floor64(pen)) - left;
}

const GlyphPicture& SizedFont::Draw(uint32_t glyph, Ink ink) {
    // Pictures are checked only when the atlas has changed its generation since the last call.
    if (std::exchange(generation, atlas.Generation()) != atlas.Generation())
        std::erase_if(pictures, [this](const auto& each) { return !atlas.Holds(each.second.spot); });
    // The glyph takes the low 32 bits, weight and outline ten each and the drop the last twelve.
    // Weight and outline must stay below 1024, or two inks could share a key.
    const uint64_t key = glyph | uint64_t(ink.weight) << 32 | uint64_t(ink.outline) << 42 | uint64_t(ink.drop) << 52;
    const auto [entry, isNew] = pictures.try_emplace(key);
    // A new glyph is drawn at once, whatever the time. One whose place is about to go is renewed
    // only if the frame has time left; until then the old picture serves.
    if (isNew || (atlas.IsLeaving(entry->second.spot) && Service<Workshop>().HasTime()))
        entry->second = Rasterise(glyph, ink);
    return entry->second;
}

std::string SizedFont::Path(uint32_t glyph) {
    using Point = const FT_Vector*;
    const FT_Outline_Funcs pen{
        .move_to = [](Point to, void* path) { return AddToPath(path, 'M', {to}); },
        .line_to = [](Point to, void* path) { return AddToPath(path, 'L', {to}); },
        .conic_to =
            [](Point by, Point to, void* path) {
                return AddToPath(path, 'Q', {by, to});
            },
        .cubic_to =
            [](Point by, Point then, Point to, void* path) {
                return AddToPath(path, 'C', {by, then, to});
            },
        .shift = 0,
        .delta = 0,
    };
    std::string path;
    // A glyph that can't be loaded or has no contour gives an empty path, on which Inks() relies.
    if (Load(glyph)) FT_Outline_Decompose(&font.face->glyph->outline, &pen, &path);
    return path;
}

const SizedFont::Metrics& SizedFont::Measure(uint32_t glyph) {
    const auto [entry, isNew] = metrics.try_emplace(glyph);
    // A glyph that fails to load keeps its default entry and isn't tried again. The sides are
    // rounded outwards: a bearing of 40 and a width of 500 give left 0 and right 9.
    if (isNew && Load(glyph)) {
        const FT_Glyph_Metrics& own = font.face->glyph->metrics;
        entry->second = {static_cast<int>(own.horiAdvance), Floor64(own.horiBearingX),
                         Ceil64(own.horiBearingX + own.width), Floor64(own.horiBearingY)};
    }
    return entry->second;
}

bool SizedFont::Load(uint32_t glyph) {
    FT_Activate_Size(size);
    // Bitmaps inside the font are passed over, because the path and the stroker need outlines.
    return FT_Load_Glyph(font.face, glyph, FT_LOAD_NO_BITMAP) == 0;
}

GlyphPicture SizedFont::Rasterise(uint32_t glyph, Ink ink) {
    const Cost cost("glyphs");
    // Counts the time until the return, so that HasTime() can put off further glyphs.
    const Workshop::Stint stint;
    if (!Load(glyph)) return {};
    const Coverage body(font.face->glyph, ink.weight);
    if (body.width == 0 || body.height == 0) return {};
    std::optional<Coverage> edge;
    // The weight is in 64ths of a pixel, the outline in whole ones.
    if (ink.outline > 0) edge.emplace(font.face->glyph, ink.weight + ink.outline * 64);

    const auto alpha = [&](int x, int y) {
        if (!edge) return body.At(x, y);
        if (body.At(x, y) == 255) return 0;  // a fading text must not show the outline's colour through its letters
        int sum = 0;
        // Lays the edge over itself, once more for each pixel of the drop; looking up at y + fall
        // moves the copy down. Each covers a share of what is still open: 128 and 128 give 128 +
        // 63 = 191, so the sum can't pass 255.
        for (int fall = 0; fall <= ink.drop; ++fall) sum += edge->At(x, y + fall) * (255 - sum) / 255;
        return sum;
    };
    const Coverage& outer = edge ? *edge : body;
    // Leaves a clear pixel on each side, and room for the drop below: 10 by 12 with a drop of 2
    // becomes 12 by 16.
    GlyphPicture picture{{}, outer.left - 1, outer.top + 1, outer.width + 2, outer.height + ink.drop + 2};
    Bitmap bitmap(picture.width, picture.height);
    // Rows count down while the glyph's y goes up from the pen, so row y lies at top - y.
    for (int y = 0; y < bitmap.height; ++y) {
        for (int x = 0; x < bitmap.width; ++x)
            bitmap.At(x, y) = {255, 255, 255, static_cast<uint8_t>(alpha(picture.left + x, picture.top - y))};
    }
    picture.spot = atlas.Add(bitmap, {0, 0, bitmap.width, bitmap.height});
    return picture;
}
