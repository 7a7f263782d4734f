#include "engine/content/ReadAhead.h"

#include "engine/base/Error.h"
#include "engine/base/Service.h"
#include "engine/content/Resources.h"
#include "engine/motion/effect/EffectData.h"
#include "engine/motion/figure/FigureData.h"

namespace {

struct Unread {
    std::vector<const ResourceFile*> figures = Resources::List(ResourceKind::FIGURE);
    std::vector<const ResourceFile*> effects = Resources::List(ResourceKind::EFFECT, "fx");
};

template <class Data>
bool ReadNext(std::vector<const ResourceFile*>& files) {
    if (files.empty()) return false;
    try {
        Data::Find(files.back()->name);
    } catch (const GameError&) {
        // It may be no more than a part of others.
    }
    files.pop_back();
    return true;
}

}  // namespace

bool ReadAhead() {
    return ReadTemplateAhead() || ReadNext<FigureData>(Service<Unread>().figures) ||
           ReadNext<EffectData>(Service<Unread>().effects);
}
