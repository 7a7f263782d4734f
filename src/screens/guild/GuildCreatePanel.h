#pragma once

#include "net/records/Guild.h"
#include "ui/panels/base/TSBasePanel.h"

class Label;
class Sprite;
class TextInput;

// Where a guild is founded, and where its officers change its flag, its rules and its words.
class GuildCreatePanel : public TSBasePanel {
    COMPONENT(GuildCreatePanel, TSBasePanel)
    enum class PANEL_TYPE { CREATE, EDIT };
    struct Opening {
        static constexpr UI_PANEL PANEL = UI_PANEL::GUILD_CREATE_PANEL;
        PANEL_TYPE type = PANEL_TYPE::CREATE;
    };

    // Two arrows, each with a cover for where the choice ends.
    struct Choice {
        RECORD(Choice)
        Ref<Node> less, more, lessCover, moreCover;
    };

    void Init(UI_PANEL id, const Args& arguments) override;
    void Reload() override;
    void UpdateAsset(App::Enum::ASSET type) override;

private:
    void OnCreate() override;
    void Bind(const Choice& choice, std::function<void(int)> turn);

    void CreateData();
    void SettingData();
    void SetFlag();
    void SetTremSelect();
    void SetTypeSelect();
    int JoinType() const;

    void OnChange();
    void ShowNameRule();
    bool CheckGuildName(const std::string& name);
    void ClickCreateBtn();
    void ClickEditBtn();

    Ref<Node> GOCloseBtn, GOCreateBtn, GOEditBtn, GOHoldGuildName, disableCreateCover, goTypeDesc;
    Ref<Label> LBGuildTitle, LBHoldGuildName, LBGuildName, labelGuildCountryCode, CountLabel, LBTrem, LBType, LBCost;
    Ref<TextInput> GOGuildNameInput, ContextInput;
    Ref<Sprite> setflagColor, setflagPattern, setflagMark, currentFlagColor, currentFlagPattern, currentFlagMark;
    Choice flag, pattern, mark, level, joining;

    PANEL_TYPE nowType = PANEL_TYPE::CREATE;
    Ref<App::Net::Guild::Emblem> emblem;
    std::string countryCode;
    int nowMinLv = 0;
    int nowJoinType = 0;             // its place among those on offer; -1: the guild keeps one that is not
    std::optional<Color> plainTint;  // of the rule for names
};
