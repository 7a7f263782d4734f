#pragma once

#include "net/connection/Ask.h"
#include "net/operations/Events.h"
#include "ui/panels/base/TSBasePanel.h"
#include "ui/panels/links/EventScreens.h"

class Label;
class Progress;
class Sprite;

// The lucky coins of this journey. A boost counts only once it was chosen, so until then the toss stays in here.
class MainLuckyCoinPanel : public TSBasePanel {
    COMPONENT(MainLuckyCoinPanel, TSBasePanel)
    using Opening = App::UI::LuckyCoinOpening;
    struct Coin {
        RECORD(Coin)
        void SetData(int place) const;

        Ref<Node> go, objLight, objBuff, objReady, objLocked;
        Ref<Sprite> iconCoin;
        Ref<Label> labelOrder, labelBuff, labelValue, labelLocked;
    };

    void Init(UI_PANEL id, const Args& arguments) override;
    void Reload() override;
    void ClickCloseBtn(const Ref<Node>& go) override;
    void UpdateAsset(App::Enum::ASSET type) override;

private:
    void OnFrame() override;
    void ShowCoins();
    void Toss(bool retry);
    void BeginSpin();
    void EndSpin();
    void ShowToss();
    int RetryPrice() const;
    void ShowRetryPrice();
    void ShowTimer();
    void OnClickRetry();
    void OnClickChoose();
    void OnClickPercent();
    bool IsChoosing() const { return toss && secondsOfSpin <= 0 && asking.IsOpen() && !IsClosing(); }

    Ref<Node> buttonClose, objShowCoins, objPlayCoins, buttonRetry, objRetryDisable, buttonChoose, buttonPercent;
    std::vector<Coin> coins;
    Ref<Sprite> iconToss;
    Ref<Label> labelTossBuff, labelTossValue, labelTimer, labelRetryCost;
    Ref<Progress> progressTimer;

    Ref<const App::Net::UseLuckyCoin::Ack> toss;  // none before the first answer
    App::Net::Gate asking;
    int retries = 0;
    float secondsLeft = 0;    // to choose
    float secondsOfSpin = 0;  // until the coin has come down
};
