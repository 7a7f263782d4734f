#pragma once

#include <string>

#include "core/enums/SYSTEMPOPUP_TYPE.h"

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

// SYSTEM_POPUP_PANEL
class ISystemPopupPanel {
public:
    virtual ~ISystemPopupPanel() = default;
    virtual void InsertSystemPopup(Enum::SYSTEMPOPUP_TYPE type, int param) = 0;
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

// The argument of CONFRIM_PANEL after its two texts: which buttons it shows.
enum class CONFIRM_TYPE { NORMAL_TYPE, MINE_SETTING_TYPE, MINE_MAIN_TYPE };

}  // namespace App::UI
