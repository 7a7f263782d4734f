// A busy battle: 40 figures, 400 sprites, 150 labels of which half change. FrameStepAndList is to stay under 2 ms with
// no allocation and at most 40 batches; FrameDraw within 1.3 times FrameDrawSdlAlone.
#include <SDL.h>
#include <benchmark/benchmark.h>

#include <charconv>

#include "bench/Allocations.h"
#include "engine/base/Service.h"
#include "engine/content/Resources.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Display.h"
#include "engine/draw/DrawList.h"
#include "engine/draw/Label.h"
#include "engine/draw/Pictures.h"
#include "engine/draw/Sprite.h"
#include "engine/draw/UIRoot.h"
#include "engine/draw/atlas/Atlas.h"
#include "engine/motion/figure/Figure.h"
#include "engine/scene/Engine.h"
#include "engine/scene/Loop.h"
#include "engine/widgets/Layout.h"

namespace {

// Builds the scene once and then plays it frame by frame. The benchmarks either time Frame itself
// or take the batches of one frame and draw them repeatedly.
class BusyBattle {
public:
    BusyBattle() {
        Camera::CreateMain();
        AddFigures();
        AddSprites();
        AddLabels();
        // Runs after everything has been added, so that the layout covers all sprites and labels
        // under root.
        Layout::Apply(*root);
        // Warm-up: pools, lists and caches reach their working size here, so that later frames can
        // be held to zero allocations.
        for (int i = 0; i < 600; ++i) Frame();
    }

    // The result is a reference into the draw list, not a copy, so use it before the next frame is
    // rendered.
    const Batches& Frame() {
        for (const Ref<Label>& label : changing) {
            char digits[16];
            // Stays within 0 to 899,999, so that adding 100,000 gives exactly six digits. From 0
            // the first labels show 100007 and 100224. All labels share the counter, so the text
            // differs from one label to the next.
            counter = (counter * 31 + 7) % 900000;
            // The digits are written into the array on the stack, so that making the text costs no
            // allocation that would be counted.
            label->SetText({digits, std::to_chars(digits, std::end(digits), 100000 + counter).ptr});
        }
        Loop::Step();
        return DrawList::Render().batches;
    }

private:
    void AddFigures() {
        const char* kinds[] = {"PC/PC1001", "PC/PC1002", "PC/PC1003", "PC/PC1004", "PC/PC1005",
                               "PC/PC1006", "PC/PC1007", "PC/PC1008", "PC/PC1009", "PC/PC1010"};
        for (int i = 0; i < 40; ++i) {
            const Ref<Node> body = Figure::Create(kinds[i % std::size(kinds)]);
            // Ten to a row; the integer division i / 10 gives the row. Figure 13 stands in column
            // 3 of row 1, at x -2.6, y -1.2 and z -1.
            body->SetLocalPosition(Vec3(i % 10 * 1.8f - 8, i / 10 * -1.2f, i / 10 * -1.0f));
            body->Get<Figure>()->SetAnimation(i % 2 ? "run" : "idle", true);
        }
    }

    // Every fourth one is a sliced plate.
    void AddSprites() {
        const std::vector<const ResourceFile*> icons = Resources::List(ResourceKind::PICTURE, "icons");
        for (size_t i = 0; i < 400; ++i) {
            const Ref<Sprite> sprite = Place(i % 25 * 50.0f - 600, i / 25 * 42.0f - 320)->Add<Sprite>();
            // Needs at least 120 icons in the list. As 120 is a multiple of 4, the plates fall on
            // the same indices in each round, and 90 different icons are shown.
            sprite->SetPicture(i % 4 ? Pictures::Of(icons[i % 120]) : Pictures::Find("ui/pill"));
            sprite->SetSize({40, 36});
        }
    }

    void AddLabels() {
        for (int i = 0; i < 150; ++i) {
            const Ref<Label> label = Place(i % 10 * 125.0f - 560, i / 10 * 46.0f - 320)->Add<Label>();
            // A hundred labels get the first style and fifty the second, so that both are in the
            // frame.
            label->SetStyle(i % 3 ? "damage" : "label");
            label->SetText("Level 248");
            // The 75 odd ones get new digits in Frame; the others keep their text.
            if (i % 2) changing.push_back(label);
        }
    }

    Ref<Node> Place(float x, float y) {
        const Ref<Node> node = Node::Create("thing", root);
        node->placement.x = x;
        node->placement.y = y;
        node->SetLocalPosition({x, y});
        return node;
    }

    // Declared before root, so the engine exists when UIRoot::Create runs and outlives the nodes
    // and labels below.
    Engine engine;
    Ref<Node> root = UIRoot::Create();
    std::vector<Ref<Label>> changing;
    int counter = 0;
};

// Reading a pixel waits until all was really drawn.
void Finish(SDL_Renderer* renderer) {
    const SDL_Rect corner{0, 0, 1, 1};
    Uint32 pixel = 0;
    // The last argument is the length of a row in bytes, here one pixel of four bytes.
    SDL_RenderReadPixels(renderer, &corner, SDL_PIXELFORMAT_RGBA32, &pixel, sizeof pixel);
}

void FrameStepAndList(benchmark::State& state) {
    BusyBattle battle;
    int64_t allocations = 0;
    for (auto _ : state) {
        // Read right around the frame, so that allocations by the benchmark library between
        // iterations are left out.
        const int64_t before = AllocationCount();
        battle.Frame();
        allocations += AllocationCount() - before;
    }
    // One more frame, outside the count, supplies the batches for the counters below.
    const Batches& batches = battle.Frame();
    state.counters["allocations"] = {static_cast<double>(allocations), benchmark::Counter::kAvgIterations};
    state.counters["batches"] = static_cast<double>(batches.runs.size());
    state.counters["triangles"] = static_cast<double>(batches.indices.size() / 3);
    // Tests the sum over all iterations, not the average shown above, so a single allocation is
    // enough to fail.
    if (allocations > 0 || batches.runs.size() > 40) state.SkipWithError("it allocates, or has over 40 batches");
}
BENCHMARK(FrameStepAndList)->Unit(benchmark::kMillisecond);

// The frame that first shows the three pictures of a place: 0 as the running game draws it, 1 waiting for them.
void FrameOfANewBackdrop(benchmark::State& state) {
    const Engine engine;
    const Ref<Node> root = UIRoot::Create();
    for (const char* art : {"places/lanternvale_far", "places/lanternvale_mid", "places/lanternvale_near"})
        Node::Create(art, root)->Add<Sprite>()->SetArt(art);
    for (auto _ : state) {
        // Without emptying the atlas each time, only the first iteration would show new pictures.
        Service<Atlas>().Clear(2048);
        DrawList::Render(state.range(0) ? DrawList::STILL : DrawList::RUNNING);
    }
}
BENCHMARK(FrameOfANewBackdrop)->Unit(benchmark::kMillisecond)->Arg(0)->Arg(1);

void FrameDraw(benchmark::State& state) {
    BusyBattle battle;
    const Batches& batches = battle.Frame();
    // One unmeasured round first, so that work needed only once stays out of the timing.
    Display::Submit(batches);
    Finish(Display::RawRenderer());
    for (auto _ : state) {
        Display::Submit(batches);
        Finish(Display::RawRenderer());
    }
}
// Real time, because waiting for the renderer may take no processor time.
BENCHMARK(FrameDraw)->Unit(benchmark::kMillisecond)->UseRealTime();

// The same triangles in one call, from one texture with the pixels of the atlas's first page.
void FrameDrawSdlAlone(benchmark::State& state) {
    BusyBattle battle;
    const Batches& batches = battle.Frame();
    std::vector<int> indices;
    for (const Batches::Batch& run : batches.runs) {
        // Indices in a run count from its first vertex, but a single call needs them counted from
        // the start of the whole list: index 2 in a run that begins at vertex 100 becomes 102.
        for (int i = 0; i < run.indexCount; ++i)
            indices.push_back(run.firstVertex + batches.indices[run.firstIndex + i]);
    }
    SDL_Renderer* renderer = Display::RawRenderer();
    const Atlas::Sheet& page = Service<Atlas>().Sheets().front();
    SDL_Texture* texture = SDL_CreateTexture(renderer, SDL_PIXELFORMAT_RGBA32, SDL_TEXTUREACCESS_STATIC,
                                             page.area.width, page.area.height);
    SDL_SetTextureBlendMode(texture, SDL_BLENDMODE_BLEND);
    SDL_SetTextureScaleMode(texture, SDL_ScaleModeLinear);
    // The page's pixels are taken from its pending bitmaps, each copied to its own place. A row is
    // width * 4 bytes, as RGBA32 has four bytes per pixel.
    for (const auto& [x, y, bitmap] : page.pending) {
        const SDL_Rect area{x, y, bitmap.width, bitmap.height};
        SDL_UpdateTexture(texture, &area, bitmap.pixels.data(), bitmap.width * 4);
    }

    const auto draw = [&] {
        SDL_RenderClear(renderer);
        // The cast relies on the batches' vertices having the same memory layout as SDL_Vertex.
        SDL_RenderGeometry(renderer, texture, reinterpret_cast<const SDL_Vertex*>(batches.vertices.data()),
                           static_cast<int>(batches.vertices.size()), indices.data(), static_cast<int>(indices.size()));
        Finish(renderer);
    };
    // Drawn once before timing starts, as in FrameDraw, so that the two stay comparable.
    draw();
    for (auto _ : state) draw();
    SDL_DestroyTexture(texture);
}
BENCHMARK(FrameDrawSdlAlone)->Unit(benchmark::kMillisecond)->UseRealTime();

}  // namespace
