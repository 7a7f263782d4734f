/*
 * Hands its three widgets to a PresentFace, which fills them, so the rules for pictures and texts
 * stay there.
 */
#include "screens/events/EventRewardItem.h"

#include "engine/draw/Label.h"
#include "engine/draw/Sprite.h"
#include "screens/events/PresentFace.h"

DESCRIBE(EventRewardItem) {
    FIELD(iconReward, labelName, labelAmount);
}

void EventRewardItem::SetData(const PresentFace& face) {
    face.Show(*iconReward, *labelName, *labelAmount);
}
