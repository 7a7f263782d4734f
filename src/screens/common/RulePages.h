#pragma once

#include "engine/content/Template.h"
#include "tables/rows/CRuleBook.h"

class Arranger;
class Label;
class ScrollView;
class TSBasePanel;

// A group of the table RuleBook, one page at a time, with a dot for each page and a button to either side of them.
class RulePages : public Component {
    COMPONENT(RulePages, Component)

    // From the first page on. False when there are no such pages.
    bool ShowGroup(int group);
    // The same in a popup, which closes with a message when there are none.
    void ShowIn(TSBasePanel& popup, int group);

protected:
    Ref<Arranger> grid;

private:
    void OnCreate() override;
    void CheckGroup(int group);
    void CreatePage();
    void NavigateTO(int page);
    void OnClickedNext();
    void OnClickedPrev();

    Ref<Node> nextButton, prevButton;
    Ref<Label> mainText, subText, contentText;
    Ref<Arranger> gridText;
    Ref<ScrollView> mPanel;
    Template pageCirclePref;
    Vec3 startPosPrev, startPosNext;

    int originGroupID = 0;  // whose pages stand ready; 0: none
    int pageIndex = 0;
    std::vector<TBL::Data::CRuleBook> ruleBookList;
    std::vector<Ref<Node>> pageCircleList;
};
