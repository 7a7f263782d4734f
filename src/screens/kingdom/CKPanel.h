#pragma once

#include "tables/rows/CCapsuleKingdom.h"
#include "ui/panels/base/TSBasePanel.h"

class Arranger;
class CKPanelTeamEditGroup;
class CapsuleMachine;
class Label;
class UIButtonSet;

// The lobby of the capsule tower: turn the machine for three weapons, then choose who fights the floor's boss for them.
class CKPanel : public TSBasePanel {
    COMPONENT(CKPanel, TSBasePanel)

    void Init(UI_PANEL id, const Args& arguments) override;
    void Reload() override { ShowPlace(); }
    // Where the player stands, from the server if need be.
    void ShowPlace();
    void OpenAniEndEvent() override;
    void ClickCloseBtn(const Ref<Node>& go) override;
    void UpdateAsset(App::Enum::ASSET type) override;

    // What the one at the machine says: about the capsules, or that text key.
    void SetBubble();
    void SetBubble(const std::string& key);

private:
    enum class View { LOBBY, PARTY, ALL_CLEAR };

    void OnCreate() override;
    void SetView(View view);

    void ReqKingdomGet();
    void SetData();
    void SetEndStage();
    void RemoveNotUseChar();
    void Refresh();  // once a second
    void SetTime();
    void SetNotice();
    void SetSlotBtn();
    void UpdateAssetValue();
    void OnChangeAsset();
    bool IsEndStage() const { return !ckTableInfo || remainTime < 1; }

    void OnClickButtonReset();
    void OnClickeButtonAds();
    void ConfirmRoll(Action roll);
    void ShowVideo();
    void ReqKingdomRewardReset(bool isAds);

    void OnClickButtonNext();
    void BackToDungeonLobby();
    void OnClickButtonBuyGems();
    void OnClickButtonBuyKeys();
    void OnClickButtonRewardDetail();
    void OnClickButtonFloorDetail();
    void OnClickButtonRuleBook();
    void ShowWeapon(int weapon);

    Ref<Label> labelFloor, labelBossName, labelTimer, labelBubble, labelKeys, labelNotice, labelAllClear, labelAdsCount;
    Ref<Node> lobbyGroup, allClearGroup, noticeGroup, timerGroup, assetKeyGroup, goTopBarDepth1, goTopBarDepth2,
        buttonSetNormal, buttonSetClose;
    Ref<Arranger> assetGrid;
    Ref<CKPanelTeamEditGroup> teamEditGroup;
    Ref<Node> buttonClose, buttonBuyGems, buttonBuyKeys, buttonDetail, buttonFloorDetail, buttonRuleBook, buttonAds;
    Ref<UIButtonSet> buttonNext, buttonReset;

    Ref<CapsuleMachine> machine;
    TBL::Data::CCapsuleKingdom ckTableInfo;  // the floor; empty until it is known
    int64_t remainTime = 0;                  // until play closes
};
