#pragma once

#include "engine/content/Template.h"
#include "tables/rows/CRuleBook.h"

class Arranger;
class Label;
class ScrollView;

// The rules of one thing, page by page: a part of the screens that have a tab for them. Such a screen gives it a group
// of the table RuleBook and the room that the pages may take, once, and shows it with its tab.
class RuleBookGroupPanel : public Component {
    COMPONENT(RuleBookGroupPanel, Component)

    void Init(int id, const Ref<Node>& room);
    // From the first page on.
    void ShowRuleBook();

    void OpenAniEndEvent();

private:
    void OnCreate() override;
    void CheckGroup();
    void CreatePage();
    void NavigateTO(int page);
    void OnClickedNext();
    void OnClickedPrev();

    Ref<Node> mainPanel, nextButton, prevButton, backgroundWidget;
    Ref<Label> mainText, subText, contentText;
    Ref<Arranger> grid, gridText;
    Ref<ScrollView> mPanel;
    Template pageCirclePref;

    int groupID = 1;
    int originGroupID = 0;  // whose pages stand ready; 0: none
    int pageIndex = 0;
    std::vector<TBL::Data::CRuleBook> ruleBookList;
    std::vector<Ref<Node>> pageCircleList;
    Vec3 startPosPrev, startPosNext;
};
