/*
 * Teaches a journey the check "screen", which reads a panel id from the line's first word, asks
 * the panel manager whether that id is open, and lists the open ids in its finding.
 */
#include "ui/panels/PanelLines.h"

#include "engine/journey/Journey.h"
#include "ui/panels/Panel.h"

namespace App::UI {

void TeachPanelLines(Journey& journey) {
    journey.AddCheck("screen", [](const JourneyLine& line) {
        const auto id = ParseEnum<Enum::UI_PANEL>(line.Word(0));
        if (!id) throw JourneyFailure("no screen has the id " + line.Word(0));
        std::string open;
        for (const Enum::UI_PANEL other : Global::UI::Panel().OpenIds()) open += " " + EnumName(other);
        // While power saving is active, BLACKOUT_PANEL counts as open even if IsOpen denies it.
        const bool saving = *id == Enum::UI_PANEL::BLACKOUT_PANEL && Global::UI::Panel().IsActivePowerSavingMode();
        return Finding{saving || Global::UI::Panel().IsOpen(*id),
                       open.empty() ? "no screen is open" : "open are" + open};
    });
}

}  // namespace App::UI
