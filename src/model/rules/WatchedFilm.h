#pragma once

#include "engine/base/Text.h"
#include "engine/system/Device.h"
#include "model/rules/DeviceNotes.h"

namespace App::Data {

// A film that was watched, until the server has granted the request that it pays for. That request carries its name:
// the server takes each only once, and the account lists the last that it took.
struct WatchedFilm : Core::Record {
    std::string name = Text::Format("{0}.{1}", Device::Inst().facts.uniqueId, Device::Inst().UnixMilliseconds());
    FIELDS(name);
};

// Those that have paid for nothing yet, also not by a request whose answer was lost.
template <class Film>
std::vector<Ref<Film>> UnusedFilms() {
    auto& films = DeviceNotes<Film>::Inst();
    for (const Ref<Film>& film : films.All())
        if (std::ranges::count(Global::Data::User().data->films, film->name) > 0) films.Remove(film);
    return films.All();
}

}  // namespace App::Data
