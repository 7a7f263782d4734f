/*
 * Keeps the preferences as one JSON object in memory, loaded when the store is made. Getters look
 * in that object, setters alter it and mark it changed, and saving writes the whole object again
 * if the mark is set. Nothing reaches the file at the moment of a Set call.
 */
#include "engine/system/Prefs.h"

#include <boost/json/parse.hpp>
#include <boost/json/serialize.hpp>

#include "engine/base/Log.h"
#include "engine/base/Service.h"
#include "engine/system/Files.h"

namespace Prefs {
namespace {
class Store {
public:
    Store() {
        try {
            boost::json::parse_options options;
            options.allow_invalid_utf8 = true;
            // A missing file is no failure and gives no warning. Broken JSON, or JSON that is not
            // an object, throws before `values` is assigned, so it stays empty.
            if (const auto text = files->Read(path)) values = boost::json::parse(*text, {}, options).as_object();
        } catch (const std::exception&) {
            Log::Warning("The preferences cannot be read and start empty: " + path);
        }
    }
    ~Store() { Save(); }

    const boost::json::value* Find(const std::string& key) const { return values.if_contains(key); }

    boost::json::object& Change() {
        changed = true;
        return values;
    }

    void Save() {
        // The mark stays set when the write fails, so the next Save tries again.
        if (changed) changed = !Guard("Prefs.Save", [&] { files->Write(path, boost::json::serialize(values)); });
    }

private:
    // Held for the store's whole life, so the last save goes to the files it was loaded from even
    // if others were put in use since. Must stay above `path`, which is built from it.
    std::shared_ptr<Files> files = Files::Shared();
    std::string path = files->PathOf("preferences.json");
    boost::json::object values;
    bool changed = false;
};
}  // namespace

bool HasKey(const std::string& key) {
    return Service<Store>().Find(key);
}

int GetInt(const std::string& key, int fallback) {
    const boost::json::value* value = Service<Store>().Find(key);
    return value && value->is_int64() ? static_cast<int>(value->get_int64()) : fallback;
}

std::string GetString(const std::string& key, const std::string& fallback) {
    const boost::json::value* value = Service<Store>().Find(key);
    return value && value->is_string() ? std::string(value->get_string()) : fallback;
}

void SetInt(const std::string& key, int value) {
    Service<Store>().Change()[key] = value;
}

void SetString(const std::string& key, const std::string& value) {
    Service<Store>().Change()[key] = value;
}

void DeleteKey(const std::string& key) {
    Service<Store>().Change().erase(key);
}

void Save() {
    Service<Store>().Save();
}

}  // namespace Prefs
