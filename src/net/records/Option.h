#pragma once

#include <string>

#include "core/json/Record.h"

namespace App::Net {

// The options that are kept with the account. The switches are 1 or 0.
struct Option : Core::Record {
    std::string _l;
    int _b = 0;
    int _e = 0;
    int _p = 0;
    HAS_FIELDS;

    const std::string& Languge() const { return _l; }
    int BackMusic() const { return _b; }
    int EffectMusic() const { return _e; }
    int Push() const { return _p; }

    void SetLanguage(std::string code) { _l = std::move(code); }
    void SetBackMusic(int on) { _b = on; }
    void SetEffectMusic(int on) { _e = on; }
    void SetPush(int on) { _p = on; }
};

}  // namespace App::Net
