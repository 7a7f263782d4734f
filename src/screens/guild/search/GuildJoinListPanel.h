#pragma once

#include "ui/panels/base/TSBasePanel.h"

class Label;
class TextInput;
class ZYUIWrapContent;

// Where a player finds a guild: those of the region, of the whole world, or by name. It opens on the result of the last
// search, which whoever opens it has just made for the region.
class GuildJoinListPanel : public TSBasePanel {
    COMPONENT(GuildJoinListPanel, TSBasePanel)

    void Init(UI_PANEL id, const Args& arguments) override;
    // True when no guild can be called that; the player reads why.
    bool CheckNickName(const std::string& name);

private:
    enum ZoneType { LOCAL, GLOBAL, BY_NAME };
    static constexpr int GLOBAL_ZONE_ID = 125;

    void OnClickZone(const Ref<Node>& button);
    void ClickSearchBtn();
    void Find(ZoneType type, const std::string& name);
    void ShowList(ZoneType type);  // what the last search has found
    void Warn(const char* why = "UI_GUILD_006");  // there is no such guild

    Ref<Node> GOSearchBtn, GOCloseBtn;
    std::vector<Ref<Node>> goSelectButtons, goSelectObjects;  // by ZoneType
    Ref<TextInput> GOSearchInput;
    Ref<Label> LBSearchName;
    Ref<ZYUIWrapContent> GOItemGrid;
    ZoneType curZoneType = LOCAL;    // of the list on show
    std::optional<Color> plainTint;  // of the hint
};
