/*
 * Puts ready-made strings into the labels of a small window and replays its tween at each showing.
 */
#include "screens/missions/MissionPanelPartyEditGroupStatInfo.h"

#include "engine/draw/Label.h"
#include "engine/motion/tween/Tween.h"

DESCRIBE(MissionPanelPartyEditGroupStatInfo) {
    FIELD(btnClose, labels);
    CLICK(btnClose, Hide);
}

void MissionPanelPartyEditGroupStatInfo::Show(const std::vector<std::string>& strings) {
    // The shorter list sets the limit, so surplus strings are dropped.
    for (size_t i = 0; i < std::min(labels.size(), strings.size()); ++i) labels[i]->SetText(strings[i]);
    GetNode()->SetActive(true);
    GetNode()->Get<Tween>()->Restart();
}
