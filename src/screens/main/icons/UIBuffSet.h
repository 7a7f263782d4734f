#pragma once

#include "screens/main/icons/BubbleIcon.h"

class Label;
class Sprite;

// A battle screen that has a game-speed icon derives from this, and hears its taps.
class GameSpeedScreen {
public:
    virtual ~GameSpeedScreen() = default;
    virtual void GameSpeendBtnClick() = 0;
};

// One running boost on a battle screen. The screen takes it from the pool, chooses its kind and feeds it the time left.
class UIBuffSet : public BubbleIcon {
    COMPONENT(UIBuffSet, BubbleIcon)
    enum class BuffType { None, RunSpeed, GameSpeed, Power, Food, LuckyCoin, Booster };
    // The Shop rows whose values add up to the power buff.
    static constexpr std::array POWER_ITEMS = {10, 22};
    // What they add now; nothing once their time is over.
    static float PowerValue();
    static constexpr int WHOLE_PARTY = -1;

    BuffType Kind() const { return type; }
    int BuffOrder() const { return buffOrder; }

    // Only the game speed reads `speed`.
    void SetData(BuffType t, int speed);
    // `idx` is a Passive row, `buffIdx` a CaveBuffInfo row; the last argument plays the arrival.
    void SetLuckyCoinData(int order, int idx, bool is_new);
    void SetBoosterData(int order, int buffIdx, int charIdx, bool isEffect);
    void UpdateInfo(int64_t ttl);
    // Before it goes back to the pool.
    void ResetInfo();
    void OnClickButton();
    void OnCompleteLuckyCoinBuffAnimation();

    Ref<Node> runSpeedSet, gameSpeedSet, powerBuffSet, foodBuffSet, LuckyCoinBuffSet;
    Ref<Node> animSet, normalAnimObj, luckyCoinAnimObj, buttonSet, usualSpeed, luckyCoinIconContainer,
        luckyCoinFxContainer;
    Ref<Label> labelTime, labelPowerBuff;
    Ref<Sprite> iconGameSpeed, iconLuckyCoinBuff;
    Ref<Node> backgroundObj, luckyCoinBackgroundObj, speechBubbleObj;
    Ref<Label> labelSpeechBubble;

private:
    void OnCreate() override;
    void SetKind(BuffType kind);
    void SetCoinKind(BuffType kind, int order);
    void ToggleActivation(bool on);
    void ShowSpeed(int speed);
    void ShowSymbol(const std::string& name, bool arrives);
    void Say(const std::string& text, const Ref<Node>& part);
    std::string LuckyCoinText() const;
    std::string BoosterText() const;

    BuffType type = BuffType::None;
    int luckyCoinBuffIdx = 0, boosterBuffIdx = 0, boosterCharIdx = 0, buffOrder = 0;
    Lease<Node> arrivalEffect;
    bool isLuckyCointEffect = true;
};
