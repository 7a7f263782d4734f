/*
 * Binds the close button, the only control this panel handles itself.
 */
#include "screens/raid/RaidInfoPanel.h"

DESCRIBE(RaidInfoPanel) {
    FIELD(buttonClose);
    CLICK(buttonClose, ClickCloseBtn);
}
