#pragma once

#include "net/connection/Ask.h"
#include "ui/panels/base/TSBasePanel.h"

class Label;
class TextInput;

// Where the player chooses a new name. The first one is free.
class NickNamePanel : public TSBasePanel {
    COMPONENT(NickNamePanel, TSBasePanel)

    void Init(UI_PANEL id, const Args& arguments) override;
    void Reload() override;
    void UpdateAsset(App::Enum::ASSET) override { SetSubmitBtn(); }

protected:
    static bool IsAffordable();
    virtual void SetSubmitBtn();
    virtual void SetDesc();
    // What a player reads whose wish holds this word.
    virtual std::string BannedText(const std::string& word) const;

    Ref<Node> buttonClose;
    Ref<Label> labelNickName;  // what the game thinks of the name

private:
    void SetPrice();
    void ClickNickUpdateBtn();
    void Send(const std::string& nick);
    void Refuse(const std::string& result);
    void Invite();
    void Warn(const std::string& why);
    void RejectInput(const std::string& why);

    Ref<Label> labelCost, labelWhy;
    Ref<Node> labelFree, buttonChange, objCover;
    Ref<TextInput> inputBox;
    App::Net::Gate sending;
};
