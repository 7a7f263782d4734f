#pragma once
#include <string>
#include <string_view>

#include "core/enums/UI_PANEL.h"
#include "engine/base/Args.h"
#include "engine/base/Ref.h"
#include "engine/system/Replaceable.h"

class Node;

namespace Core {

// What a screen is opened with, and which one that is.
template <class T>
concept ScreenOpening = requires {
    T::PANEL;
};

// The panel manager as the floors below it see it. Until it is in place (Panels::Use), nothing opens.
class Panels : public Replaceable<Panels> {
public:
    using Id = App::Enum::UI_PANEL;

    static std::shared_ptr<Panels> MakeDefault() { return std::make_shared<Panels>(); }

    void Show(Id id, Args args = {}) { Open(id, std::move(args)); }
    template <ScreenOpening T>
    void Show(T opening) {
        Open(T::PANEL, {std::move(opening)});
    }
    // A message under the usual title; the action is its button's.
    void ShowMessage(const std::string& text, Action action = nullptr);
    // A message about a failure.
    void ShowError(const std::string& text, Action action = nullptr);
    // One line that goes by itself. While another is open it is dropped.
    void ShowToast(const std::string& text);
    virtual void End(Id) {}  // nothing when it is not open
    virtual bool IsOpen(Id) const { return false; }
    virtual bool IsActivePowerSavingMode() const { return false; }

    // An open screen as the interface that the asking floor declares, or null. For this call only: don't keep it.
    template <class Interface>
    Interface* As(Id id) const {
        return dynamic_cast<Interface*>(Screen(id));
    }

    // The same for a screen that need not be open; it is loaded if it was not.
    template <class Interface>
    Interface* LoadAs(Id id) {
        return dynamic_cast<Interface*>(LoadScreen(id));
    }

    // For speech bubbles: the root of the interface, and how many screens are open above the main one.
    virtual Ref<Node> RootNode() const { return {}; }
    virtual int OpenSubPanels() const { return 0; }

    virtual void SetEnabledUICamera(bool) {}
    virtual void ShowTitleProcessLabel(const std::string& /*text*/) {}  // only while the title is shown

    virtual void LoadScene(std::string_view /*name*/, bool /*clear*/) {}
    virtual void LoadStageScene(bool /*clear*/) {}
    virtual std::string SceneName() const { return {}; }

protected:
    virtual void Open(Id, Args) {}
    virtual Object* Screen(Id) const { return nullptr; }
    virtual Object* LoadScreen(Id id) { return Screen(id); }
};

}  // namespace Core
