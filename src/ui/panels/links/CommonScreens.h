#pragma once

#include <string>

#include "core/enums/SYSTEMPOPUP_TYPE.h"
#include "core/enums/UI_PANEL.h"
#include "engine/base/Event.h"

// What the panel manager and the modes need of the title and of the common popups.
namespace App::UI {

// The component of "UI/MainTitle".
class IMainTitle {
public:
    virtual ~IMainTitle() = default;

    virtual void SetTitleLogo() {}
    virtual void SetProcess(int /*now*/, int /*max*/) {}
    virtual void SetProgressLabel(const std::string& /*message*/) {}
    virtual void EndLoading() {}
    virtual void SetLabelTouch() {}
    virtual void ReleaseTitleTexture() {}
};

// A notice that comes down from the top; the next ones wait behind it.
struct SystemPopup {
    static constexpr auto PANEL = Enum::UI_PANEL::SYSTEM_POPUP_PANEL;

    Enum::SYSTEMPOPUP_TYPE popupType;
    int param = 0;  // the event, or the minutes
};

class ISystemPopupPanel {
public:
    virtual ~ISystemPopupPanel() = default;
    virtual void InsertSystemPopup(SystemPopup notice) = 0;
};

// SHORT_TIME_PANEL
class IShortTimeMsgPanel {
public:
    virtual ~IShortTimeMsgPanel() = default;
    // Another text for the open toast, whose time starts anew.
    virtual void Set(const std::string& txt) = 0;
};

// AUTO_PREVENTION_POPUP_PANEL
class IAutoPreventionPopupPanel {
public:
    virtual ~IAutoPreventionPopupPanel() = default;
    virtual bool IsWarningPopup() const = 0;
};

// The buttons of a question: yes and no, or those of the mine's entry and exit.
enum class CONFIRM_TYPE { NORMAL_TYPE, MINE_SETTING_TYPE, MINE_MAIN_TYPE };

// A question with two answers. Each action runs at most once, and then the question closes.
struct QuestionOpening {
    static constexpr auto PANEL = Enum::UI_PANEL::CONFRIM_PANEL;

    std::string title = "UI_ETC_140";  // "Notice". This and the text may be keys or texts
    std::string text;
    CONFIRM_TYPE type = CONFIRM_TYPE::NORMAL_TYPE;
    int wave = 0;  // that the mine's forms speak of
    Action yes;    // the right button
    Action no;     // the left one
    Action close;  // neither
};

}  // namespace App::UI
