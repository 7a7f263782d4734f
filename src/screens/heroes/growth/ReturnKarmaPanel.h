#pragma once

#include "ui/panels/base/TSBasePanel.h"

class Label;
class Sprite;
class TableLayout;
class UIButtonSet;

// Takes the grade and the skills of a hero, or of the helper, back to the start and gives back what they cost.
class ReturnKarmaPanel : public TSBasePanel {
    COMPONENT(ReturnKarmaPanel, TSBasePanel)
    struct Opening {
        static constexpr UI_PANEL PANEL = UI_PANEL::RETURN_KARMA_PANEL;
        int unit = 0;
    };

    // Stands in the button's place while a return is not allowed.
    struct ConditionGuideGroup {
        RECORD(ConditionGuideGroup)
        bool Show(int nowIdx) const;

        Ref<Node> go;
        Ref<Label> label;
    };

    void Init(UI_PANEL id, const Args& arguments) override;
    void Reload() override;

private:
    void SetReturnKarmaValue();
    void SetDiaCost();
    void OnClickReturnKarmaBtn();

    ConditionGuideGroup conditionGuideGroup;
    Ref<Node> buttonClose, grpReturnSeal;
    Ref<UIButtonSet> buttonReset;
    Ref<Label> labelExp, labelSealExp;
    Ref<Sprite> characterImage, sprSealIcon;
    Ref<TableLayout> grid;
    int charIdx = 0;
    int returnDiaCost = 0;
};
