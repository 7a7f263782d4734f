#pragma once

#include <map>
#include <memory>
#include <string>

#include "core/json/Record.h"
#include "engine/base/Error.h"

namespace Practice {

// What the server keeps beside the records that the client sees. Each feature declares its own page where it needs it:
//
//     struct MineNotes {
//         static constexpr const char* PAGE = "mine";
//         int lives = 0;
//         FIELDS(lives);
//     };
//     player.notes.Page<MineNotes>().lives = 3;
class Notebook {
public:
    template <class T>
    T& Page() {
        Opened& page = opened[T::PAGE];
        if (!page.value) {
            auto value = std::make_shared<T>();
            if (const Json::Raw* stored = pages.Find(T::PAGE)) Json::DecodeInto(stored->json, *value);
            page = {std::move(value), &Json::codecOf<T>};
        }
        if (page.codec != &Json::codecOf<T>) throw GameError(std::string("Two features write on the page ") + T::PAGE);
        return *static_cast<T*>(page.value.get());
    }

    void Load(const std::string& json) {
        opened.clear();
        Json::DecodeInto(json, pages);
    }

    std::string Save() {
        for (const auto& [name, page] : opened)
            if (page.value) pages[name].json = Json::EncodeWith(*page.codec, page.value.get());
        return Json::Encode(pages);
    }

private:
    struct Opened {
        std::shared_ptr<void> value;
        const Json::Codec* codec = nullptr;
    };

    OrderedMap<std::string, Json::Raw> pages;
    std::map<std::string, Opened> opened;
};

}  // namespace Practice
