#include "screens/tools/FPS.h"

#include "engine/base/Numbers.h"
#include "engine/base/Text.h"
#include "engine/base/Time.h"
#include "engine/draw/Label.h"
#include "engine/scene/Node.h"

DESCRIBE(FPS) {}

Routine FPS::Count() {
    constexpr float INTERVAL = 0.5f;
    const Ref<Label> text = GetNode()->Get<Label>();
    while (true) {
        co_await Wait::RealSeconds(INTERVAL);
        if (const float frame = Time::Delta(); frame > 0) fps = std::lerp(fps, 1 / frame, frame / (frame + INTERVAL));
        text->SetText(Text::Format("{0}fps", RoundToInt(fps)));
    }
}
