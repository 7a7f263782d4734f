/*
 * Answers which picture a slot shows. Wear lays the figure's own skins and then the given ones
 * into a table of slots by picture names, the later over the earlier; Shown reads it unless a
 * picture was put into the slot.
 */
#include "engine/motion/figure/FigureDress.h"

#include "engine/draw/Pictures.h"

void FigureDress::Wear(const FigureData& figure, const std::vector<std::string>& skins) {
    for (const std::string& name : skins)
        if (!figure.FindSkin(name)) throw GameError("The figure " + figure.name + " has no skin \"" + name + "\"");

    size_t names = figure.pictureNames.size();
    worn.assign(figure.slots.size() * names, {});
    // Resized, not cleared: pictures put into slots outlast a change of skins.
    put.resize(figure.slots.size());
    for (const auto* list : {&figure.wear, &skins}) {
        for (const std::string& name : *list) {
            const FigureData::Skin* skin = figure.FindSkin(name);
            if (!skin) continue;
            for (const auto& entry : skin->entries) worn[entry.slot * names + entry.name].entry = &entry;
        }
    }
}

const Picture* FigureDress::Shown(const FigureData& figure, int slot, int name) const {
    if (put[slot]) return put[slot];
    Worn* ofSlot = &worn[slot * figure.pictureNames.size()];
    // A name that no worn skin dresses falls back to the slot's usual picture.
    Worn& shown = ofSlot[ofSlot[name].entry ? name : figure.slots[slot].usual];
    if (!shown.picture && shown.entry && shown.entry->file)
        shown.picture = Pictures::Of(shown.entry->file, shown.entry->dye);
    return shown.picture;
}
