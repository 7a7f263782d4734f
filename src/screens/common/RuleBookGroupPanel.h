#pragma once

#include "screens/common/RulePages.h"

// The rules of one thing, page by page: a part of the screens that have a tab for them. Such a screen gives it a group
// of the table RuleBook and the room that the pages may take, once, and shows it with its tab.
class RuleBookGroupPanel : public RulePages {
    COMPONENT(RuleBookGroupPanel, RulePages)

    void Init(int id, const Ref<Node>& room);
    // From the first page on.
    void ShowRuleBook();

    void OpenAniEndEvent();

private:
    Ref<Node> mainPanel, backgroundWidget;
    int groupID = 1;
};
