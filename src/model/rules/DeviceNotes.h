#pragma once

#include <utility>
#include <vector>

#include "core/json/NJson.h"
#include "engine/base/Service.h"
#include "engine/system/Prefs.h"
#include "model/user/User.h"

namespace App::Data {

// What the account that is loaded has earned and the server has not confirmed yet. The device keeps it, so neither a
// crash nor a lost answer takes it away. `Note::NAME` is its name among the device's settings.
template <class Note>
class DeviceNotes {
public:
    static DeviceNotes& Inst() {
        auto& notes = Service<DeviceNotes>();
        const std::string uid = Global::Data::User().Uid();
        if (std::exchange(notes.uid, uid) != uid) notes.Load();
        return notes;
    }

    std::vector<Ref<Note>> All() const { return all; }

    void Add(const Ref<Note>& note) {
        all.push_back(note);
        Save();
    }
    void Remove(const Ref<Note>& note) {
        if (std::erase(all, note)) Save();
    }

private:
    void Load() {
        all = NJson::Decode<std::vector<Ref<Note>>>(Prefs::GetString(Key(), "[]")).value_or(decltype(all)());
    }
    void Save() const {
        all.empty() ? Prefs::DeleteKey(Key()) : Prefs::SetString(Key(), Json::Encode(all));
        Prefs::Save();
    }
    std::string Key() const { return Note::NAME + uid; }

    std::string uid;
    std::vector<Ref<Note>> all;
};

}  // namespace App::Data
