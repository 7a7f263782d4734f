#pragma once

#include "core/enums/ASSET.h"

// What the event window shows beside its list for one kind of event. Its component derives from this.
class EventGroup {
public:
    virtual ~EventGroup() = default;

    virtual void SetPosition() {}  // another one is shown: back to the start of its list
    virtual void UpdateAsset(App::Enum::ASSET /*type*/) {}
};
