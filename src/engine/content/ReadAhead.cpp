#include "engine/content/ReadAhead.h"

#include <malloc.h>

#include "engine/base/Error.h"
#include "engine/base/Service.h"
#include "engine/content/Resources.h"
#include "engine/draw/Display.h"
#include "engine/motion/effect/EffectData.h"
#include "engine/motion/figure/FigureData.h"

namespace {

struct Unread {
    std::vector<const ResourceFile*> figures = Resources::List(ResourceKind::FIGURE);
    std::vector<const ResourceFile*> effects = Resources::List(ResourceKind::EFFECT, "fx");
    bool isTidied = false;
};

template <class Data>
bool ReadNext(std::vector<const ResourceFile*>& files) {
    if (files.empty()) return false;
    try {
        Data::Find(files.back()->name);
    } catch (const GameError&) {
        // A file that is only a part of others can't be read alone.
    }
    files.pop_back();
    return true;
}

}  // namespace

bool ReadAhead() {
    Unread& unread = Service<Unread>();
    if (Display::MakeTextureAhead() || ReadTemplateAhead() || ReadNext<FigureData>(unread.figures) ||
        ReadNext<EffectData>(unread.effects))
        return true;
    if (!std::exchange(unread.isTidied, true)) malloc_trim(0);  // all that reading leaves scattered over the heap
    return false;
}
