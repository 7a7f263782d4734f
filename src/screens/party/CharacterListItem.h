#pragma once

#include "engine/scene/Node.h"

class DrawPanel;
class Label;
class Sprite;
class ZYUISoundPlay;
namespace TBL::Data {
struct CCharacter;
struct CHelper;
}  // namespace TBL::Data

// A screen with a strip of faces: GAME_INFO_PANEL, GUILD_PANEL and SHOP_PANEL.
class CharacterStripScreen {
public:
    virtual ~CharacterStripScreen() = default;
    virtual int NowIdx() const = 0;
    virtual void SelectedCharacter(int /*idx*/, bool /*isForce*/) {}
};

// One entry of such a strip: a face with its grade, party mark and dot, or the shop's box.
class CharacterListItem : public Component {
    COMPONENT(CharacterListItem, Component)
    static constexpr int BOX = 999;

    void Init();  // an empty entry
    void Init(const TBL::Data::CCharacter& item);
    void Init(const TBL::Data::CHelper& item);
    void InitBox();

    void SetData();
    void SetInParty();
    void SetAlarm();
    void SelectIcon(bool isSelect);
    // Without one, a click selects the character on the character screen.
    void SetSelectAction(Handler<int> action) { selectAction = std::move(action); }
    void SetCosutmeAlarm(bool /*isVisible*/) {}
    void SetCharInfo();

    int idx = 0;
    bool isBox = false;

private:
    struct UIPanelInItem {
        Lease<DrawPanel> panel;
        int initDepth;
    };

    void InitFace(int unitIdx, std::string iconName);
    void ShowPicture(bool box);
    void SetPanelsInItem();
    void SetIcon();
    void SetGrade();
    void SetEvent();
    void SetSelectIcon();

    Ref<ZYUISoundPlay> sound;
    Ref<Node> mainContainer, selectedGroup, levelBackGroup, partyGroup, alarmGroup;
    Ref<Sprite> characterIcon, characterBackground, boxImage, characterIcon2;
    Ref<Label> levelLabel;
    std::string icon;
    std::vector<UIPanelInItem> panels;
    Handler<int> selectAction;
};
