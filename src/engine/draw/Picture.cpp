/*
 * Turns SVG text into cuts on the atlas, each for one scale and Twin, and picks the nearest usable
 * one. CutFor is the way in: it searches the cuts, has Rasterise make one when none fits, and
 * swaps in sharper work when its order is taken. JobAt packs text, colours and pixel size so that
 * either this thread or the Workshop can do the work, and Mount puts the result on the atlas.
 */
#include "engine/draw/Picture.h"

#include <charconv>
#include <optional>

#include "engine/base/Cost.h"
#include "engine/base/Log.h"
#include "engine/base/Service.h"
#include "engine/base/Text.h"
#include "engine/base/Time.h"
#include "engine/content/Look.h"
#include "engine/content/Resources.h"
#include "engine/draw/Screen.h"
#include "engine/draw/atlas/Atlas.h"

namespace {

constexpr float LONGEST_SIDE = 4000, SHORTEST_SIDE = 8;  // of a cut, in pixels
constexpr int MOST_PIXELS_AT_ONCE = 180 * 180, NEEDS_A_SKETCH = 400 * 400, SKETCH_SIDE = 120;
constexpr float GOOD_ENOUGH = 0.85f;    // of the pixels to a unit that are wanted
constexpr float MOST_AHEAD = 1.6f;      // pixels to a unit: on a finer screen it is a good sketch at first
constexpr size_t MOST_EXACT_CUTS = 12;  // beyond that somebody animates the picture's size

// A number attribute of the <svg> element; 0 when it has none.
float SvgAttribute(std::string_view svg, std::string_view name) {
    const size_t start = svg.find("<svg");
    if (start == svg.npos) return 0;
    const std::string_view element = svg.substr(start, svg.find('>', start) - start);
    const size_t at = element.find(" " + std::string(name) + "=\"");
    float value = 0;
    // The 3 covers the space, the equals sign and the quote: " width=\"" is 5 + 3 characters. A
    // value that isn't a number leaves 0.
    if (at != element.npos) std::from_chars(&element[at] + name.size() + 3, element.data() + element.size(), value);
    return value;
}

Vec2 SvgSize(std::string_view svg) {
    return {std::max(SvgAttribute(svg, "width"), 1.0f), std::max(SvgAttribute(svg, "height"), 1.0f)};
}

// Puts every "#RRGGBB" of the text through `change`.
void Recolour(std::string& svg, const std::function<Color(Color)>& change) {
    for (size_t at = svg.find('#'); at != svg.npos && at + 7 <= svg.size(); at = svg.find('#', at + 1)) {
        // Six digits replace six, so the text keeps its length and the search can go on from `at`;
        // alpha is not written.
        if (const auto colour = Color::FromHex(std::string_view(svg).substr(at + 1, 6)))
            svg.replace(at + 1, 6, change(*colour).ToHex(), 0, 6);
    }
}

void Dye(std::string& svg, std::string_view dye) {
    // Each colour is looked up once in its original form, so "A>B B>A" swaps two colours instead
    // of merging them. The first matching pair wins.
    std::vector<std::pair<Color, Color>> exchanges;
    for (const std::string& word : Text::Words(dye)) {
        const std::vector<std::string> sides = Text::Split(word, '>');
        const auto from = Color::FromHex(sides.front()), to = Color::FromHex(sides.back());
        if (from && to) exchanges.emplace_back(*from, *to);
    }
    Recolour(svg, [&](Color colour) {
        const auto found = std::ranges::find(exchanges, colour, &std::pair<Color, Color>::first);
        return found != exchanges.end() ? found->second : colour;
    });
}

// Keeps the lightness and takes the paper from the ash row: ink, shade, lit, glint.
Color Ash(Color colour) {
    static constexpr std::pair<float, Color> RAMP[] = {{0, Color::Bytes(0x2B, 0x16, 0x38)},
                                                       {110, Color::Bytes(0x93, 0x85, 0xA6)},
                                                       {190, Color::Bytes(0xBD, 0xB0, 0xC9)},
                                                       {255, Color::Bytes(0xD3, 0xC8, 0xDC)}};
    const float light = 255 * (0.3f * colour.r + 0.59f * colour.g + 0.11f * colour.b);
    // Finds the stretch of the ramp that holds the lightness: 150 lies between 110 and 190, so the
    // result is halfway from shade to lit.
    size_t step = 1;
    while (step + 1 < std::size(RAMP) && light > RAMP[step].first) ++step;
    const auto& [low, dark] = RAMP[step - 1];
    const auto& [high, bright] = RAMP[step];
    return dark + (bright - dark) * ((light - low) / (high - low));
}

}  // namespace

Picture::Picture(const ResourceFile& file, std::string dye)
    : file(&file),
      path(file.name),
      dye(std::move(dye)),
      size(SvgSize(file.Read())),
      slices(Look::FindSlice(path)),
      atlas(Service<Atlas>()) {}

// Members are set in the order of their declaration, so `svg` is filled before SvgSize measures
// it.
Picture::Picture(std::string name, std::string text)
    : path(std::move(name)), svg(std::move(text)), size(SvgSize(svg)), atlas(Service<Atlas>()) {}

std::string_view Picture::Name() const {
    // Without a slash rfind gives npos, and npos + 1 is 0: the whole path.
    return std::string_view(path).substr(path.rfind('/') + 1);
}

std::string Picture::Source(Twin twin) const {
    return JobAt(1, twin).readSvg();
}

const Picture::Cut& Picture::CutFor(Wish wish, Twin twin) const {
    if (std::exchange(generation, atlas.Generation()) != atlas.Generation())
        std::erase_if(cuts, [this](const Cut& cut) { return !atlas.Holds(cut.spot); });
    const float longest = std::max(size.x, size.y);
    const auto bounded = [&](float scale) {
        // A picture 1280 long may be cut at 0.00625 to 3.125 pixels to a unit.
        return std::clamp(scale, SHORTEST_SIDE / longest, LONGEST_SIDE / longest);
    };
    const float scale = bounded(wish.scale);

    Cut* best = nullptr;
    for (Cut& cut : cuts) {
        if (cut.twin != twin) continue;
        const float ratio = cut.scale / scale;
        const bool same = std::abs(ratio - 1) * longest < 0.5f;
        // If 2 is wanted, a cut of 1.75 does (0.875) and one of 1.5 doesn't (0.75). An exact wish
        // accepts such a neighbour only if it stands alone, awaits a sharper one, or there are
        // already 12 cuts.
        const bool willDo = (!wish.exact || cut.alone || cut.sharp || cuts.size() >= MOST_EXACT_CUTS) &&
                            ratio > GOOD_ENOUGH && ratio <= 2;
        if ((same || willDo) && (!best || std::abs(cut.scale - scale) < std::abs(best->scale - scale))) best = &cut;
    }
    // This can move the vector's contents, so a reference from an earlier CutFor of this picture
    // may no longer hold.
    if (!best) best = &cuts.emplace_back(Rasterise(bounded(wish.scale * wish.spare), twin));
    // The old spot goes on serving until the redrawn one, of the same scale, is mounted below.
    if (!best->sharp && atlas.IsLeaving(best->spot)) best->sharp = Service<Workshop>().Add(JobAt(best->scale, twin));
    if (best->sharp && (best->sharp->IsDone() || !Service<Workshop>().hurried)) {
        Mount(*best, std::exchange(best->sharp, nullptr)->Take());
    }
    if (best->alone || best->sharp) {
        // Only these cuts need the frame, since DropLargeCuts passes over the others.
        best->lastUse = Time::FrameCount();
        atlas.Use(best->spot);
    }
    return *best;
}

void Picture::DrawAhead() const {
    // A backdrop of 1280 x 720 at 1.5 has about two million pixels and is ordered; an icon of 64 x
    // 64 is not.
    Workshop::Job job = JobAt(std::min(Screen::PixelsPerUnit(), MOST_AHEAD), Twin::NONE);
    if (job.width * job.height > NEEDS_A_SKETCH) ahead = Service<Workshop>().AddAhead(std::move(job));
}

void Picture::DropLargeCuts(int64_t unusedSince) const {
    std::erase_if(cuts, [&](const Cut& cut) {
        if (!(cut.alone || cut.sharp) || cut.lastUse >= unusedSince) return false;
        // A cut that borrowed its spot in Rasterise isn't marked alone, so dropping it leaves the
        // sheet to the owner.
        if (cut.alone) atlas.Drop(cut.spot.sheet);
        return true;
    });
}

Workshop::Job Picture::JobAt(float pixelsPerUnit, Twin twin) const {
    // The width is met exactly, so that pictures which repeat sideways have no seam.
    const int width = std::max(1, static_cast<int>(std::lround(size.x * pixelsPerUnit)));
    // The height follows the rounded width, not the scale, to keep the proportions: 10 x 300 at
    // 1.24 becomes 12 x 360, not 12 x 372.
    const int height = std::max(1, static_cast<int>(std::lround(size.y * width / size.x)));
    // Captures copies, so the job needs nothing of this Picture when another thread runs it. Dye
    // goes before Ash, so the greys come from the dyed colours.
    const auto readSvg = [file = file ? std::optional(*file) : std::nullopt, svg = svg, dye = dye, twin] {
        std::string text = file ? file->Read() : svg;
        if (!dye.empty()) Dye(text, dye);
        if (twin == Twin::GREY) Recolour(text, Ash);
        return text;
    };
    return {readSvg, width, height, twin == Twin::WHITE};
}

// A running game waits a few milliseconds at most for new pictures. The rest appears a moment later; until then another
// size of the same picture does, or for a backdrop, which takes a tenth of a second and more, a small sketch of it.
Picture::Cut Picture::Rasterise(float scale, Twin twin) const {
    const Cost cost("pictures");
    Cut cut{.spot = {}, .bounds = {}, .scale = scale, .twin = twin, .sharp = {}};
    Workshop& workshop = Service<Workshop>();
    Workshop::Job job = JobAt(scale, twin);
    const int pixels = job.width * job.height;
    const bool isLarge = pixels > NEEDS_A_SKETCH;
    if (workshop.hurried && (pixels > MOST_PIXELS_AT_ONCE || !workshop.HasTime())) {
        if (ahead && ahead->IsDone()) sketches[Twin::NONE] = std::exchange(ahead, nullptr)->Take();
        // What was drawn ahead can be the final picture: 1680 pixels do for a job of 1920, as the
        // limit is 1632, and then nothing is ordered.
        const bool isDrawn = isLarge && sketches[twin].width > GOOD_ENOUGH * job.width;
        if (!isDrawn) cut.sharp = workshop.Add(std::move(job));
        const auto isAtHand = [&](const Cut& other) {
            return other.twin == twin && other.spot.sheet != 0 && atlas.Holds(other.spot);
        };
        // With neither another cut nor a sketch, a small picture goes back with an empty spot and
        // only its order.
        if (const auto other = std::ranges::find_if(cuts, isAtHand); !isDrawn && other != cuts.end()) {
            cut.spot = other->spot;
            cut.bounds = other->bounds;
            return cut;
        }
        if (isLarge) {
            const Workshop::Stint stint;
            Mount(cut, Sketch(twin));
        }
        return cut;
    }
    const Workshop::Stint stint;
    Mount(cut, job.Do());
    return cut;
}

const Workshop::Work& Picture::Sketch(Twin twin) const {
    Workshop::Work& sketch = sketches[twin];
    // Mount takes its Work by value, so the kept sketch survives being mounted. A failed one has
    // width 0 and is tried again on the next call.
    if (sketch.width == 0) sketch = JobAt(SKETCH_SIDE / std::max(size.x, size.y), twin).Do();
    return sketch;
}

void Picture::Mount(Cut& cut, Workshop::Work work) const {
    const PixelArea& inked = work.inked;
    cut.spot = atlas.Add(std::move(work.bordered));
    cut.alone = atlas.StandsAlone(inked.width, inked.height);
    if (work.width == 0) return Log::Error("can't draw the picture " + path);
    // Measured by the pixels really drawn, not by cut.scale, so a sketch 120 wide covers the same
    // units as the full cut. A width of 0 has to leave before this division.
    const Vec2 unit(size.x / static_cast<float>(work.width), size.y / static_cast<float>(work.height));
    cut.bounds = {Vec2(inked.x, inked.y) * unit, Vec2(inked.x + inked.width, inked.y + inked.height) * unit};
}
