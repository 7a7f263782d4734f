/*
 * Picks the atlas for a box by its id and hands the sprite that atlas with the icon's name.
 */
#include "screens/common/BoxPicture.h"

#include "engine/draw/Sprite.h"
#include "tables/Tables.h"
#include "tables/lookups/ArmsBoxDesc.h"

namespace BoxPicture {

const char* AtlasOf(int boxId, Usual usual) {
    // Each entry starts a run of three ids: 1111204 to 1111206 and 1031205 to 1031207 match.
    constexpr int FIRSTS[] = {1111204, 1031205}, RUN = 3;
    for (const int first : FIRSTS)
        if (boxId >= first && boxId < first + RUN) return "Atlas/Common/Event Icon";
    return usual == HEROES ? "Atlas/Common/Common Character" : "Atlas/Common/Shop Icon";
}

void Show(Sprite& picture, int boxId, Usual usual) {
    const auto box = Table::GenData().ArmsBoxDesc[boxId];
    // An id without a row gets an empty sprite name.
    picture.SetSprite(AtlasOf(boxId, usual), box ? box.IconSprite() : "");
}

}  // namespace BoxPicture
