#pragma once

#include <string>
#include <vector>

#include "net/protocol/AckBase.h"
#include "net/protocol/ReqBase.h"

namespace App::Net {

// Gold changes too often to report each time: the changes gather in one request and leave in batches.
struct AssetApplyGold {
    struct Req : ReqBase {
        static constexpr const char* Api = "_asset_apply_gold";
        Req() : ReqBase(Api) {}

        // One change of the gold.
        struct Action : Core::Record {
            enum Type { MONSTER = 1, HELPER_QUEST = 2, HELPER_DANCE = 3, LEVEL_UP = 4 };

            int stage = 0;
            int type = 0;
            int idx = 0;        // the monster, the helper's level or the character
            int param = 0;      // the level that a level-up reached
            std::string value;  // signed
            HAS_FIELDS;
        };

        struct Helper : Core::Record {
            std::string golds;  // of one stage
            std::string quest;  // reward of one quest
            float coolTime = 0;
            int progress = 0;  // seconds into the quest
            HAS_FIELDS;
        };

        int reborn = 0;
        std::string golds;  // the total after the actions
        std::vector<Ref<Action>> actions;
        Ref<Helper> helper;
        HAS_FIELDS;

        // Notes a change, already made to the wallet, at the stage being played.
        void Add(int type, int idx, std::string value, int param = 0);
        // Moves all actions into a new request; `golds` and `helper` are the caller's to fill.
        Ref<Req> Clone();
        int HelperLv() const { return helperLv; }
        void SetHelperLv(int level) { helperLv = level; }

    private:
        int helperLv = 0;
    };

    struct Ack : AckBase {};

    // The request in which the changes gather.
    static Req& Inst();
};

}  // namespace App::Net
