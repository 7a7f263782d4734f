#pragma once
#include <algorithm>
#include <map>
#include <set>
#include <string>
#include <vector>

#include "core/links/Panels.h"
#include "core/links/Popups.h"

// A panel manager that notes what it is told: auto& panels = Core::Panels::Use<RecordedPanels>();
// Like the real one, it does not open a panel that is open.
struct RecordedPanels : Core::Panels {
    struct Shown {
        Id id;
        Args args;
    };

    size_t TimesShown(Id id) const { return std::ranges::count(shown, id, &Shown::id); }
    // What the last screen was opened with.
    template <class Opening>
    Opening Last() const {
        return shown.back().args.Get<Opening>(0);
    }

    void End(Id id) override {
        if (open.erase(id)) calls.push_back("End " + EnumName(id));
    }
    bool IsOpen(Id id) const override { return open.contains(id); }
    bool IsActivePowerSavingMode() const override { return powerSaving; }
    void LoadScene(std::string_view name, bool) override {
        scene = name;
        calls.push_back("LoadScene " + scene);
    }
    void LoadStageScene(bool) override { calls.push_back("LoadStageScene"); }
    std::string SceneName() const override { return scene; }

    std::vector<Shown> shown;
    std::vector<std::string> calls;  // "Show POPUP_PANEL", "End POPUP_PANEL", "LoadScene Map", "LoadStageScene"
    std::set<Id> open;
    std::map<Id, Ref<Object>> screens;  // what As<I> finds while that id is open
    std::string scene;
    bool powerSaving = false;

protected:
    void Open(Id id, Args args) override {
        if (!open.insert(id).second) return;
        shown.push_back({id, std::move(args)});
        calls.push_back("Show " + EnumName(id));
    }
    Object* Screen(Id id) const override { return IsOpen(id) && screens.contains(id) ? screens.at(id).Get() : nullptr; }
};
