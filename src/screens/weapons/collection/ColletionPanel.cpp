#include "screens/weapons/collection/ColletionPanel.h"

#include "engine/draw/Label.h"
#include "screens/weapons/collection/CollectionItem.h"
#include "tables/texts/UIText.h"
#include "ui/views/Data.h"
#include "ui/views/Unit.h"
#include "ui/widgets/Rows.h"

DESCRIBE(ColletionPanel) {
    FIELD(characterThumbnailGrid, itemGrid, buttonClose, labelTitle, characterThumbnailPref);
    CLICK(buttonClose, ClickCloseBtn);
}

namespace {

struct Line {
    std::string nameKey, value;
};

// The lines go by target, and then by the number of the stat.
std::vector<Line> CollectionOf(int unit) {
    App::UI::Data& views = Global::UI::Data();
    std::vector<Line> lines;
    for (const auto& [target, stats] : App::UI::Data::GetColletionStats(unit)) {
        std::vector<std::pair<App::Enum::STATS, float>> sorted(stats.begin(), stats.end());
        std::ranges::stable_sort(sorted, {}, [](const auto& stat) { return stat.first; });
        for (const auto& [stat, value] : sorted) {
            if (stat == App::Enum::STATS::NONE) continue;
            const auto names = views.StatsName().GetOr(target);
            lines.push_back({names.GetOr(stat), views.GetGainString(target, stat, value)});
        }
    }
    return lines;
}

}  // namespace

void ColletionPanel::Init(UI_PANEL id, const Args& arguments) {
    TSBasePanel::Init(id, arguments);
    SetCharacterThumbnails();
    Refresh(data.Get<Opening>(0).hero);
}

void ColletionPanel::Refresh(int idx) {
    labelTitle->SetText(Global::UI::Data().Unit()[idx]->Desc().Name + " " + Util::UIText("UI_Arm_09"));
    SetCollection(idx);
    for (const auto& thumbnail : characterThumbnailItems) thumbnail->SetSelected(thumbnail->Idx() == idx);
}

void ColletionPanel::SetCharacterThumbnails() {
    const std::vector<int> units = CharacterThumbnailItem::Everybody();
    characterThumbnailItems =
        Rows<CharacterThumbnailItem>(characterThumbnailGrid, characterThumbnailPref, units.size());
    for (size_t i = 0; i < units.size(); ++i) characterThumbnailItems[i]->Init(units[i]);
}

void ColletionPanel::SetCollection(int idx) {
    const std::vector<Line> lines = CollectionOf(idx);
    const auto rows = Rows<CollectionItem>(itemGrid, Template::Find("UI/Common/ColletionItem"),
                                           std::max(lines.size(), MIN_STAT_ITEM_NUM));
    for (size_t i = 0; i < rows.size(); ++i) {
        if (i < lines.size())
            rows[i]->SetData(lines[i].nameKey, lines[i].value);
        else
            rows[i]->Clear();
    }
}
