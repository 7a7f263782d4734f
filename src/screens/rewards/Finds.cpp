/*
 * Writes the counts of found things into labels that the caller supplies. ShowBoxes first adds up
 * the boxes by type and then walks the labels, while ShowOres walks a table and the labels side by
 * side. Both end in Show, which sets the text and the paleness.
 */
#include "screens/rewards/Finds.h"

#include "engine/base/Numbers.h"
#include "engine/base/Text.h"
#include "engine/draw/Label.h"
#include "engine/scene/Node.h"
#include "tables/Tables.h"
#include "tables/lookups/ArmBox.h"
#include "tables/rows/CGuildCandy.h"

namespace {

void Show(Label& label, const std::string& count) {
    constexpr float PALE = 0.35f;
    label.SetText(count);
    // Set in both directions, so a label that was pale brightens again. The comparison is with the
    // text, so nothing found has to arrive as a bare "0".
    label.GetNode()->Parent()->alpha = count == "0" ? PALE : 1;
}

}  // namespace

void Finds::ShowBoxes(const std::vector<Ref<Label>>& labels, const App::Net::StringMap<int>& boxes,
                      std::string_view format) {
    constexpr int TYPE_STEP = 100;
    std::map<int, int> byType;
    for (const auto& [box, count] : boxes)
        if (const auto* rows = Table::GenData().ArmBox.GetBox(ToInt(box))) byType[rows->front().BoxType()] += count;
    // The first label stands for type 100, the second for 200. Two boxes of type 200 with counts 3
    // and 4 show as 7 on the second label; boxes without rows in the table are skipped.
    int type = 0;
    for (const Ref<Label>& label : labels) {
        type += TYPE_STEP;
        Show(*label, byType.contains(type) ? Text::Format(format, byType[type]) : "0");
    }
}

void Finds::ShowOres(const std::vector<Ref<Label>>& labels, const App::Net::StringMap<int>& ores) {
    // Labels are matched to rows by position, and at() throws if there are fewer labels than rows.
    size_t place = 0;
    for (const auto [candy, row] : Table::Reader().GuildCandy)
        Show(*labels.at(place++), Text::Of(ores.GetOr(row.CandyID()), "N0"));
}
