#pragma once

#include "engine/system/Replaceable.h"

namespace App::UI {

// What the panels ask of the application around them.
class AppLink : public Replaceable<AppLink> {
public:
    static std::shared_ptr<AppLink> MakeDefault() { return std::make_shared<AppLink>(); }

    // The text holds a banned word.
    virtual bool CheckProhibitText(const std::string& /*text*/) const { return false; }
};

}  // namespace App::UI
