/*
 * Finds figures by name and looks up their parts. Find keeps what it has read in a Service, by
 * resource file, and hands out the same figure again; the other lookups share two helpers that
 * search a list from the front and answer a pointer into it or an index.
 */
#include "engine/motion/figure/FigureData.h"

#include "engine/base/Service.h"
#include "engine/content/Resources.h"
#include "engine/motion/figure/FigureReader.h"

namespace {

struct ReadFigures {
    std::map<const ResourceFile*, Ref<FigureData>> byFile;
};

template <class T>
const T* Named(const std::vector<T>& things, std::string_view name) {
    auto found = std::ranges::find(things, name, &T::name);
    return found == things.end() ? nullptr : &*found;
}

template <class T>
int IndexOfNamed(const std::vector<T>& things, std::string_view name) {
    const T* found = Named(things, name);
    return found ? int(found - things.data()) : -1;
}

}  // namespace

Ref<FigureData> FigureData::Find(std::string_view name) {
    const ResourceFile* file = Resources::Find(ResourceKind::FIGURE, name);
    if (!file) return nullptr;
    Ref<FigureData>& figure = Service<ReadFigures>().byFile[file];
    // When reading throws, the entry stays empty and the next Find tries again.
    if (!figure) figure = ReadFigure(*file);
    return figure;
}

const FigureAnimation* FigureData::FindAnimation(std::string_view wanted) const {
    return Named(animations, wanted);
}

const FigureAnimation* FigureData::FindPose(std::string_view wanted) const {
    return Named(poses, wanted);
}

const FigureData::Skin* FigureData::FindSkin(std::string_view wanted) const {
    return Named(skins, wanted);
}

int FigureData::FindBone(std::string_view wanted) const {
    return IndexOfNamed(bones, wanted);
}

int FigureData::FindSlot(std::string_view wanted) const {
    return IndexOfNamed(slots, wanted);
}
