/*
 * Declares the messages for equipping, leading, raising and releasing pets and for hatching and
 * upgrading eggs. A Req hands its Api name to ReqBase and carries the choice being made; the Ack
 * brings back the outcome. Requests name a pet by a 64-bit `petId` and eggs by an int box id, in
 * some cases with a count. The variants for several kinds wrap these in lists of nested records.
 * Members are listed in Pets.cpp.
 */
#pragma once

#include <cstdint>
#include <vector>

#include "core/enums/EggHatchingResult.h"
#include "net/protocol/AckBase.h"
#include "net/protocol/ReqBase.h"
#include "net/records/Asset.h"
#include "net/records/Pet.h"
#include "net/records/RewardList.h"

namespace App::Net {

// Pays for one more pet slot of a character.
struct PetSlotUnlock {
    struct Req : ReqBase {
        static constexpr const char* Api = "_pet_slot_unlock";
        // Leaves characterIdx at 0, its default member initialiser, until the caller sets it.
        Req() : ReqBase(Api) {}
        // Explicit, so that a bare number does not turn into a request by implicit conversion.
        explicit Req(int characterIdx) : ReqBase(Api), characterIdx(characterIdx) {}

        int characterIdx = 0;
        HAS_FIELDS;
    };

    struct Ack : AckBase {
        Ref<Asset> diamond;
        int unlockCount = 0;
        HAS_FIELDS;
    };
};

// Equips a pet.
struct PetEquip {
    struct Req : ReqBase {
        static constexpr const char* Api = "_pet_equip";
        Req() : ReqBase(Api) {}
        explicit Req(int64_t petId) : ReqBase(Api), petId(petId) {}

        int64_t petId = 0;
        HAS_FIELDS;
    };

    struct Ack : AckBase {
        bool leaderChanged = false;
        HAS_FIELDS;
    };
};

// Makes a pet the leader.
struct PetChangeLeader {
    struct Req : ReqBase {
        static constexpr const char* Api = "_pet_change_leader";
        Req() : ReqBase(Api) {}
        explicit Req(int64_t petId) : ReqBase(Api), petId(petId) {}

        int64_t petId = 0;  // 0 or less: none
        HAS_FIELDS;
    };

    // Empty: the reply has nothing beyond AckBase, so there is no HAS_FIELDS and no list in
    // Pets.cpp.
    struct Ack : AckBase {};
};

// Hatches an egg. Like all that follow, no screen sends it.
struct EggHatching {
    struct Req : ReqBase {
        static constexpr const char* Api = "_egg_hatching";
        Req() : ReqBase(Api) {}
        // Both parameters are int, so swapped arguments still compile; the box comes first. Req(7,
        // 3) asks for 3 eggs of box 7.
        Req(int boxID, int count) : ReqBase(Api), boxID(boxID), count(count) {}

        int boxID = 0;
        int count = 0;
        HAS_FIELDS;
    };

    struct Ack : AckBase {
        using EggHatchingResult = Enum::EggHatchingResult;

        // The braces zero the enum, so it has a defined value even before a reply fills it.
        EggHatchingResult hatchingResult{};
        Ref<Pet> pet;
        int count = 0;  // eggs left
        RewardList releasedRewardList;
        HAS_FIELDS;
    };
};

// Hatches eggs of several kinds.
struct EggHatchingMulti {
    struct Req : ReqBase {
        static constexpr const char* Api = "_egg_hatching_multi";
        Req() : ReqBase(Api) {}

        // One record per kind of egg: 2 of box 5 and 4 of box 6 make two entries in eggList.
        struct EggBoxInfo : Core::Record {
            int boxID = 0;
            int count = 0;
            HAS_FIELDS;
        };

        std::vector<Ref<EggBoxInfo>> eggList;
        HAS_FIELDS;
    };

    struct Ack : AckBase {
        struct ReleasedPetInfo : Core::Record {
            // An int, unlike the 64-bit petId of the requests; the two are not interchangeable.
            int tablePetId = 0;
            int preferredDealerId = 0;
            HAS_FIELDS;
        };

        // A record, unlike the enum of the same name in EggHatching::Ack; it keeps the pets and
        // the released pets in separate lists.
        struct EggHatchingResult : Core::Record {
            std::vector<Ref<Pet>> petList;
            std::vector<Ref<ReleasedPetInfo>> releasedPetInfoList;
            RewardList releasedRewardList;
            HAS_FIELDS;
        };

        std::vector<Ref<EggHatchingResult>> resultList;
        HAS_FIELDS;
    };
};

// Lets a pet go.
struct PetRelease {
    struct Req : ReqBase {
        static constexpr const char* Api = "_pet_release";
        Req() : ReqBase(Api) {}
        explicit Req(int64_t petId) : ReqBase(Api), petId(petId) {}

        int64_t petId = 0;
        HAS_FIELDS;
    };

    struct Ack : AckBase {
        RewardList rewardList;
        HAS_FIELDS;
    };
};

// Feeds a pet up by one level.
struct PetLevelUp {
    struct Req : ReqBase {
        static constexpr const char* Api = "_pet_level_up";
        Req() : ReqBase(Api) {}
        explicit Req(int64_t petId) : ReqBase(Api), petId(petId) {}

        int64_t petId = 0;
        HAS_FIELDS;
    };

    struct Ack : AckBase {
        int petLevel = 0;
        Ref<Asset> petFood;
        std::vector<Ref<PetPassive>> petPassives;
        HAS_FIELDS;
    };
};

// Rolls a pet's effects again.
struct PetChangePassiveSkills {
    struct Req : ReqBase {
        static constexpr const char* Api = "_pet_change_passive_skills";
        Req() : ReqBase(Api) {}
        explicit Req(int64_t petId) : ReqBase(Api), petId(petId) {}

        int64_t petId = 0;
        HAS_FIELDS;
    };

    struct Ack : AckBase {
        Ref<Asset> changeDrug;
        std::vector<Ref<PetPassive>> petPassives;
        HAS_FIELDS;
    };
};

// Upgrades an egg.
struct PetEggGradeUp {
    struct Req : ReqBase {
        static constexpr const char* Api = "_pet_egg_grade_up";
        Req() : ReqBase(Api) {}
        explicit Req(int boxID) : ReqBase(Api), boxID(boxID) {}

        // Only the box goes out; there is no count, in contrast to PetEggGradeUpAll, where each
        // entry has one.
        int boxID = 0;
        HAS_FIELDS;
    };

    struct Ack : AckBase {
        int count = 0;
        Ref<Asset> petEggPotion;
        RewardList rewardList;
        HAS_FIELDS;
    };
};

// Upgrades eggs of several kinds.
struct PetEggGradeUpAll {
    struct EggUpgradeInfo : Core::Record {
        int eggArmBoxID = 0;
        int count = 0;
        HAS_FIELDS;
    };

    // Same members as EggUpgradeInfo but a type of its own, so the reply can change without
    // touching the request.
    struct ResultEgg : Core::Record {
        int eggArmBoxID = 0;
        int count = 0;
        HAS_FIELDS;
    };

    struct Req : ReqBase {
        static constexpr const char* Api = "_pet_egg_grade_up_all";
        Req() : ReqBase(Api) {}

        std::vector<Ref<EggUpgradeInfo>> eggUpgradeInfoList;
        HAS_FIELDS;
    };

    struct Ack : AckBase {
        Ref<Asset> petEggPotion;
        RewardList rewardList;
        Ref<ResultEgg> resultEggArmBoxInfoList;  // one, despite the name
        HAS_FIELDS;
    };
};

}  // namespace App::Net
