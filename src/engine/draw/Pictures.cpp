/*
 * Owns every Picture in one Gallery and hands out pointers to them, made on first request and
 * shared from then on. Around each frame it also looks after the atlas: Tidy starts it afresh for
 * a new screen scale and drops large cuts that went unused, and DrawAhead follows the scale that
 * Tidy settled. Until Tidy has run once, DrawAhead does nothing, since both of its scales are
 * still 0.
 */
#include "engine/draw/Pictures.h"

#include "engine/base/Service.h"
#include "engine/base/Time.h"
#include "engine/content/Resources.h"
#include "engine/draw/Screen.h"
#include "engine/draw/atlas/Atlas.h"

namespace {

constexpr int64_t FRAMES_KEPT = 600;         // how long a large picture stays after it was last drawn
constexpr int64_t FRAMES_AFTER_RESIZE = 20;  // while the window is being dragged, the old pictures do

// Pages grow with the interface, so that they hold as much of it on every screen.
int PageSizeFor(float pixelsPerUnit) {
    // A screen of 1920 x 1080 has 1.5 pixels to a unit and gets pages of 3072.
    return pixelsPerUnit > 1.875f ? 4096 : pixelsPerUnit > 1.25f ? 3072 : 2048;
}

struct Gallery {
    void DropLargeCuts(int64_t unusedSince) const {
        for (const Picture& picture : all) picture.DropLargeCuts(unusedSince);
    }

    // A deque, because adding at its end leaves the earlier pictures at their addresses, which the
    // maps and callers hold.
    std::deque<Picture> all;
    std::unordered_map<const ResourceFile*, const Picture*> plain;
    std::map<std::pair<const ResourceFile*, std::string>, const Picture*> dyed;
    std::map<std::string, const Picture*> drawn;
    // Pixels to a unit: of the last frame, of the atlas, and of what was drawn ahead.
    float lastScale = 0, filledFor = 0, drawnFor = 0;
    int64_t resizedAt = 0, lastTidied = 0;
};

}  // namespace

const Picture* Pictures::Find(std::string_view path) {
    return Of(Resources::Find(ResourceKind::PICTURE, path));
}

const Picture* Pictures::FindInAtlas(std::string_view atlas, std::string_view sprite) {
    return Of(Resources::FindInAtlas(atlas, sprite));
}

const Picture* Pictures::Of(const ResourceFile* file, std::string_view dye) {
    if (!file) return nullptr;
    Gallery& gallery = Service<Gallery>();
    // The lookup leaves a null entry for a new key, and the reference fills it below. Each dye of
    // a file is a picture of its own.
    const Picture*& picture = dye.empty() ? gallery.plain[file] : gallery.dyed[{file, std::string(dye)}];
    if (!picture) picture = &gallery.all.emplace_back(*file, std::string(dye));
    return picture;
}

const Picture& Pictures::FromSvg(const std::string& name, std::string svg) {
    Gallery& gallery = Service<Gallery>();
    const Picture*& picture = gallery.drawn[name];
    if (!picture) picture = &gallery.all.emplace_back(name, std::move(svg));
    return *picture;
}

void Pictures::UnloadUnused() {
    Service<Gallery>().DropLargeCuts(Time::FrameCount() - 1);
}

void Pictures::DrawAhead() {
    Gallery& gallery = Service<Gallery>();
    // Runs once for each scale the atlas was filled for; asking again costs one comparison.
    if (std::exchange(gallery.drawnFor, gallery.filledFor) == gallery.filledFor) return;
    std::vector<const ResourceFile*> files;
    for (const char* folder : {"places", "stories"}) {
        const std::vector<const ResourceFile*> some = Resources::List(ResourceKind::PICTURE, folder);
        files.insert(files.end(), some.begin(), some.end());
    }
    // What a game can begin with comes first.
    std::ranges::stable_sort(files, {}, [](const ResourceFile* file) {
        constexpr const char* SOONEST[] = {"places/title*", "places/lanternvale_*", "*/scene1_01*", "*_far"};
        return std::ranges::find_if(SOONEST, [&](const char* each) { return MatchPath(each, file->name).has_value(); });
    });
    for (const ResourceFile* file : files) Of(file)->DrawAhead();
}

bool Pictures::Tidy() {
    Gallery& gallery = Service<Gallery>();
    Atlas& atlas = Service<Atlas>();
    const float pixelsPerUnit = Screen::PixelsPerUnit();
    if (std::exchange(gallery.lastScale, pixelsPerUnit) != pixelsPerUnit) gallery.resizedAt = Time::FrameCount();
    // The first fill doesn't wait. Later each change of scale restarts the count: after one in
    // frame 100 the atlas is cleared in frame 120, and not at all if the old scale is back by
    // then.
    const bool rests = !gallery.filledFor || Time::FrameCount() >= gallery.resizedAt + FRAMES_AFTER_RESIZE;
    const bool startsAfresh = gallery.filledFor != pixelsPerUnit && rests;
    if (startsAfresh) {
        gallery.filledFor = pixelsPerUnit;
        atlas.Clear(PageSizeFor(pixelsPerUnit));
    }
    atlas.Tidy();

    // Looks every 150 frames, so a large cut goes some 600 to 750 frames after its last use.
    if (Time::FrameCount() >= gallery.lastTidied + FRAMES_KEPT / 4) {
        gallery.lastTidied = Time::FrameCount();
        gallery.DropLargeCuts(Time::FrameCount() - FRAMES_KEPT);
    }
    return startsAfresh;
}
