#pragma once

#include "core/numbers/BigInteger.h"
#include "ui/panels/base/TSBasePanel.h"

class Label;
class Sprite;
class StatLine;

// What other gifts cost a pet.
class PetChangeEffectPanel : public TSBasePanel {
    COMPONENT(PetChangeEffectPanel, TSBasePanel)
    struct Opening {
        static constexpr UI_PANEL PANEL = UI_PANEL::PET_CHANGE_DRUG_PANEL;
        int64_t pet = 0;
        Action onWanted;
    };

    void Init(UI_PANEL id, const Args& arguments) override;
    void UpdateAsset(App::Enum::ASSET type) override;
    // The pet has other gifts. A sparkle shows that the draught is drunk.
    void Refresh();

private:
    void OnCreate() override;
    void ShowCost();
    void ClickEffectChangeBtn();

    Ref<Node> buttonChange, buttonClose, particleGrp, objInactive;
    Ref<Sprite> petIcon;
    Ref<Label> labelLevel, labelName, labelCost;
    std::vector<Ref<StatLine>> effectRows;
    Ref<Node> effect;
    int64_t petId = 0;
    Action onWanted;
    BigInteger drugsBefore;
};
