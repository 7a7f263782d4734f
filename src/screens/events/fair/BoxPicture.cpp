/*
 * Chooses the atlas by the box id first and by the caller's wish second, then sets the sprite; a
 * box without a table row gets an empty sprite name.
 */
#include "screens/events/fair/BoxPicture.h"

#include "engine/draw/Sprite.h"
#include "tables/Tables.h"
#include "tables/lookups/ArmsBoxDesc.h"

namespace BoxPicture {
namespace {

bool IsOfOneEvent(int boxId) {
    // A run covers three ids, so 1111204 to 1111206 count and 1111207 does not.
    constexpr int FIRSTS[] = {1111204, 1031205}, RUN = 3;
    return std::ranges::any_of(FIRSTS, [boxId](int first) { return boxId >= first && boxId < first + RUN; });
}

}  // namespace

void Show(Sprite& picture, int boxId, Usual atlas) {
    const char* path = IsOfOneEvent(boxId) ? "Atlas/Common/Event Icon"
                       : atlas == HEROES   ? "Atlas/Common/Common Character"
                                           : "Atlas/Common/Shop Icon";
    const auto box = Table::GenData().ArmsBoxDesc[boxId];
    picture.SetSprite(path, box ? box.IconSprite() : "");
}

}  // namespace BoxPicture
