#pragma once

#include "model/units/PC.h"

namespace App::Data {

// The helper, who works on quests behind the party.
class Helper : public PC {
public:
    explicit Helper(const Ref<Net::Helper>& record) : PC(record), pBase(record) {}

    int Progress() const { return pBase->progress; }
    void SetProgress(int progress) { pBase->progress = progress; }

    Ref<Net::Helper> pBase;
};

}  // namespace App::Data
