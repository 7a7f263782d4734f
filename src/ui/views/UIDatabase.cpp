/*
 * Lists the component's two colour vectors as its described fields.
 */
#include "ui/views/UIDatabase.h"

namespace App::UI {

DESCRIBE(UIDatabase) {
    FIELD(holySeasonColor, CharEffectColor);
}

}  // namespace App::UI
