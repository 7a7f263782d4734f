#pragma once

#include "core/enums/LuckyCoinState.h"
#include "engine/scene/Node.h"

class Sprite;

// The lucky coins of this run, shown once the player has returned often enough. A tap opens their screen.
class MainPanelLuckyCoinGroup : public Component {
    COMPONENT(MainPanelLuckyCoinGroup, Component)
    struct CoinItem {
        RECORD(CoinItem)
        void SetData(App::Enum::LuckyCoinState state) const;
        void SetActive(bool shown) const { go->SetActive(shown); }
        bool IsActive() const { return go->IsActive(); }

        Ref<Node> go;
        Ref<Sprite> iconCoin;
    };

    // Also works out how many slots this run has, unless that is known.
    void Init();
    void SetData();
    void OnClickButton();

    std::vector<CoinItem> coinItems;
    Ref<Node> button, buttonReady;
};
