/*
 * Describes the requests that change a character, the helper, a costume or a battle pet, with the
 * reply to each. An operation is a struct that pairs Req with Ack, which is how Ask<Operation>
 * finds the type to send and the type to decode. Each Req constructor hands Api to ReqBase, and a
 * default-built request is filled by assigning its members. An Ack without members of its own
 * brings nothing to apply beyond the grant itself.
 */
#pragma once

#include <optional>
#include <string>
#include <vector>

#include "net/protocol/AckBase.h"
#include "net/protocol/ReqBase.h"
#include "net/protocol/StringMap.h"
#include "net/records/Asset.h"
#include "net/records/Character.h"
#include "net/records/Costume.h"
#include "net/records/Helper.h"
#include "net/records/JumpReward.h"
#include "net/records/StageReward.h"

namespace App::Net {

// Raises a character or the helper by one grade.
struct PcGradeUp {
    struct Req : ReqBase {
        static constexpr const char* Api = "_pc_grade_up";
        Req() : ReqBase(Api) {}
        // Leaves `cost` unset; a caller that wants to send one assigns it afterwards.
        Req(int idx, int grade, int isHelper) : ReqBase(Api), idx(idx), grade(grade), isHelper(isHelper) {}

        int idx = 0;
        int grade = 0;  // the one to reach
        int isHelper = 0;
        // Optional, so that no cost differs from an empty string.
        std::optional<std::string> cost;
        HAS_FIELDS;
    };

    struct Ack : AckBase {
        Ref<Asset> karmaRemain;
        Ref<Asset> redTransSeal;
        Ref<Asset> blueTransSeal;
        int grade = 0;
        HAS_FIELDS;
    };
};

// Reports a run of level-ups of one skill.
struct PcSkillLevelUp {
    struct Req : ReqBase {
        static constexpr const char* Api = "_pc_skill_level_up";
        Req() : ReqBase(Api) {}
        // Describes a single step up to `level`: 5 gives before 4 and after 5. For a longer run,
        // `before` or `after` has to be changed afterwards.
        Req(int idx, int skill, int kind, int level)
            : ReqBase(Api), idx(idx), skill(skill), kind(kind), before(level - 1), after(level) {}

        int idx = 0;
        int skill = 0;
        int kind = 0;  // a SKILL_KIND
        // The level the run started from, so after - before is the number of level-ups reported.
        int before = 0;
        int after = 0;
        HAS_FIELDS;
    };

    struct Ack : AckBase {
        Ref<Asset> redTransSealRemain;
        Ref<Asset> blueTransSealRemain;
        Ref<Asset> remain;
        int level = 0;
        HAS_FIELDS;
    };
};

// Reports the weapon a character now holds.
struct PcEquipWeapon {
    struct Req : ReqBase {
        static constexpr const char* Api = "_pc_equip_weapon";
        Req() : ReqBase(Api) {}
        // The character comes first, then the weapon; both are plain ints, so the compiler does
        // not notice a swap.
        Req(int idx, int weapon) : ReqBase(Api), idx(idx), weapon(weapon) {}

        int idx = 0;
        int weapon = 0;
        HAS_FIELDS;
    };

    struct Ack : AckBase {};
};

// Reports the holy weapon a character now holds.
struct PcEquipHolyWeapon {
    struct Req : ReqBase {
        static constexpr const char* Api = "_pc_equip_holy_weapon";
        Req() : ReqBase(Api) {}
        Req(int characterIdx, int holyWeaponIdx)
            : ReqBase(Api), characterIdx(characterIdx), holyWeaponIdx(holyWeaponIdx) {}

        int characterIdx = 0;
        int holyWeaponIdx = 0;
        HAS_FIELDS;
    };

    struct Ack : AckBase {};
};

// Reports a stage jump.
struct PcSkillUse {
    struct Req : ReqBase {
        static constexpr const char* Api = "_pc_skill_use";
        Req() : ReqBase(Api) {}

        // No constructor takes these, so whatever the caller does not assign goes out as 0 or an
        // empty string.
        int idx = 0;
        int skill = 0;  // its sequence number
        int jump = 0;   // stages
        std::string param;
        HAS_FIELDS;
    };

    struct Ack : AckBase {
        std::string param;  // the new Character::param
        Ref<JumpReward> rewards;
        int stageNo = 0;
        // Optional, so a reply without stage rewards can be told from one with an empty map.
        std::optional<StringMap<Ref<StageReward>>> stageReward;
        HAS_FIELDS;
    };
};

// Buys a costume for diamonds.
struct CostumeBuy {
    struct Req : ReqBase {
        static constexpr const char* Api = "_costume_buy";
        Req() : ReqBase(Api) {}
        // Explicit, so that a bare number does not turn into a purchase request by conversion.
        explicit Req(int idx) : ReqBase(Api), idx(idx) {}

        int idx = 0;
        HAS_FIELDS;
    };

    struct Ack : AckBase {
        std::vector<Ref<Asset>> remain;
        Ref<Costume> costume;
        HAS_FIELDS;
    };
};

// Puts a costume on or takes it off.
struct CostumeSet {
    struct Req : ReqBase {
        static constexpr const char* Api = "_costume_set";
        Req() : ReqBase(Api) {}

        // The character that wears it; `idx` below is the costume.
        int charIdx = 0;
        int idx = 0;  // 0: none
        HAS_FIELDS;
    };

    struct Ack : AckBase {};
};

// Reports a battle pet's part weapon; 99001 to 99004 stand for empty parts.
struct BattlePetEquipWeapon {
    struct Req : ReqBase {
        static constexpr const char* Api = "_battle_pet_equip_weapon";
        Req() : ReqBase(Api) {}
        // Here `idx` is the pet and `weapon` the part weapon, or one of the numbers for an empty
        // part.
        Req(int idx, int weapon) : ReqBase(Api), idx(idx), weapon(weapon) {}

        int idx = 0;
        int weapon = 0;
        HAS_FIELDS;
    };

    struct Ack : AckBase {};
};

// The reply to KarmaInit, declared outside it and brought in there by an alias, so Ask<KarmaInit>
// still finds an Ack. It has room for both a character and a helper.
struct KarmaInitAck : AckBase {
    Ref<Asset> redTransSeal;
    Ref<Asset> blueTransSeal;
    Ref<Asset> karma;
    std::vector<Ref<Asset>> remain;
    Ref<Character> character;
    Ref<Helper> helper;
    HAS_FIELDS;
};

// Resets a character and gives back the karma spent on it.
struct KarmaInit {
    struct Req : ReqBase {
        static constexpr const char* Api = "_karma_init";
        Req() : ReqBase(Api) {}
        explicit Req(int idx) : ReqBase(Api), idx(idx) {}

        // The only thing sent: unlike PcGradeUp, there is no isHelper beside it.
        int idx = 0;
        HAS_FIELDS;
    };

    using Ack = KarmaInitAck;
};

// Not sent: level-ups travel with the gold sync.
struct PcLevelUp {
    struct Req : ReqBase {
        static constexpr const char* Api = "_pc_level_up";
        Req() : ReqBase(Api) {}
        // Does not set `helper`; a caller with helper state to report assigns it after
        // construction.
        Req(int idx, int level, int isHelper, std::string cost)
            : ReqBase(Api), idx(idx), level(level), isHelper(isHelper), cost(std::move(cost)) {}

        // A type apart from AssetApplyGold::Req::Helper, which also has `progress`; a change to
        // one does not reach the other.
        struct Helper : Core::Record {
            std::string golds;
            std::string quest;
            float coolTime = 0;
            HAS_FIELDS;
        };

        int idx = 0;
        int level = 0;
        int isHelper = 0;
        std::string cost;
        Ref<Helper> helper;
        HAS_FIELDS;
    };

    struct Ack : AckBase {};
};

// Buys a character. Not sent.
struct PcShopBuy {
    struct Req : ReqBase {
        static constexpr const char* Api = "_pc_shop_buy";
        Req() : ReqBase(Api) {}
        // Takes the character first and the asset second, both as ints.
        Req(int idx, int asset) : ReqBase(Api), idx(idx), asset(asset) {}

        int idx = 0;
        int asset = 0;
        HAS_FIELDS;
    };

    struct Ack : AckBase {
        std::vector<Ref<Asset>> remain;
        Ref<Character> pc;
        HAS_FIELDS;
    };
};

// Buys a battle pet. Not sent.
struct BattlePetShopBuy {
    struct Req : ReqBase {
        static constexpr const char* Api = "_battle_pet_shop_buy";
        Req() : ReqBase(Api) {}

        // To be assigned after construction, as there is no constructor that takes them.
        int idx = 0;
        int asset = 0;
        HAS_FIELDS;
    };

    struct Ack : AckBase {
        std::vector<Ref<Asset>> remain;
        // A bought pet arrives as a Character, the same record that PcShopBuy brings.
        Ref<Character> pc;
        HAS_FIELDS;
    };
};

}  // namespace App::Net
