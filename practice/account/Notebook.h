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
        opened[T::PAGE].isWritten = true;
        return const_cast<T&>(Read<T>());
    }

    // For those who change nothing: a page that is only read isn't encoded again.
    template <class T>
    const T& Read() {
        Opened& page = opened[T::PAGE];
        if (!page.value) {
            auto value = std::make_shared<T>();
            if (const Json::Raw* stored = pages.Find(T::PAGE)) Json::DecodeInto(stored->json, *value);
            page.value = std::move(value);
            page.codec = &Json::codecOf<T>;
        }
        if (page.codec != &Json::codecOf<T>) throw GameError(std::string("Two features write on the page ") + T::PAGE);
        return *static_cast<const T*>(page.value.get());
    }

    void Load(const std::string& json) {
        opened.clear();
        Json::DecodeInto(json, pages);
    }

    std::string Save() {
        for (const auto& [name, page] : opened)
            if (page.value && page.isWritten) pages[name].json = Json::EncodeWith(*page.codec, page.value.get());
        return Json::Encode(pages);
    }

    // After Save, once nobody holds a page any more.
    void Close() {
        for (auto& [name, page] : opened) page.isWritten = false;
    }

private:
    struct Opened {
        std::shared_ptr<void> value;
        const Json::Codec* codec = nullptr;
        bool isWritten = false;  // perhaps
    };

    OrderedMap<std::string, Json::Raw> pages;
    std::map<std::string, Opened> opened;
};

}  // namespace Practice
