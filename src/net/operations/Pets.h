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
        Req() : ReqBase(Api) {}
        explicit Req(int characterIdx) : ReqBase(Api), characterIdx(characterIdx) {}

        int characterIdx = 0;
        FIELDS(characterIdx);
    };

    struct Ack : AckBase {
        Ref<Asset> diamond;
        int unlockCount = 0;
        FIELDS(diamond, unlockCount);
    };
};

// Equips a pet.
struct PetEquip {
    struct Req : ReqBase {
        static constexpr const char* Api = "_pet_equip";
        Req() : ReqBase(Api) {}
        explicit Req(int64_t petId) : ReqBase(Api), petId(petId) {}

        int64_t petId = 0;
        FIELDS(petId);
    };

    struct Ack : AckBase {
        bool leaderChanged = false;
        FIELDS(leaderChanged);
    };
};

// Makes a pet the leader.
struct PetChangeLeader {
    struct Req : ReqBase {
        static constexpr const char* Api = "_pet_change_leader";
        Req() : ReqBase(Api) {}
        explicit Req(int64_t petId) : ReqBase(Api), petId(petId) {}

        int64_t petId = 0;  // 0 or less: none
        FIELDS(petId);
    };

    struct Ack : AckBase {};
};

// Hatches an egg. Like all that follow, no screen sends it yet.
struct EggHatching {
    struct Req : ReqBase {
        static constexpr const char* Api = "_egg_hatching";
        Req() : ReqBase(Api) {}
        Req(int boxID, int count) : ReqBase(Api), boxID(boxID), count(count) {}

        int boxID = 0;
        int count = 0;
        FIELDS(boxID, count);
    };

    struct Ack : AckBase {
        using EggHatchingResult = Enum::EggHatchingResult;

        EggHatchingResult hatchingResult{};
        Ref<Pet> pet;
        int count = 0;  // eggs left
        RewardList releasedRewardList;
        FIELDS(hatchingResult, pet, count, releasedRewardList);
    };
};

// Hatches eggs of several kinds.
struct EggHatchingMulti {
    struct Req : ReqBase {
        static constexpr const char* Api = "_egg_hatching_multi";
        Req() : ReqBase(Api) {}

        struct EggBoxInfo : Core::Record {
            int boxID = 0;
            int count = 0;
            FIELDS(boxID, count);
        };

        std::vector<Ref<EggBoxInfo>> eggList;
        FIELDS(eggList);
    };

    struct Ack : AckBase {
        struct ReleasedPetInfo : Core::Record {
            int tablePetId = 0;
            int preferredDealerId = 0;
            FIELDS(tablePetId, preferredDealerId);
        };

        struct EggHatchingResult : Core::Record {
            std::vector<Ref<Pet>> petList;
            std::vector<Ref<ReleasedPetInfo>> releasedPetInfoList;
            RewardList releasedRewardList;
            FIELDS(petList, releasedPetInfoList, releasedRewardList);
        };

        std::vector<Ref<EggHatchingResult>> resultList;
        FIELDS(resultList);
    };
};

// Lets a pet go.
struct PetRelease {
    struct Req : ReqBase {
        static constexpr const char* Api = "_pet_release";
        Req() : ReqBase(Api) {}
        explicit Req(int64_t petId) : ReqBase(Api), petId(petId) {}

        int64_t petId = 0;
        FIELDS(petId);
    };

    struct Ack : AckBase {
        RewardList rewardList;
        FIELDS(rewardList);
    };
};

// Feeds a pet up by one level.
struct PetLevelUp {
    struct Req : ReqBase {
        static constexpr const char* Api = "_pet_level_up";
        Req() : ReqBase(Api) {}
        explicit Req(int64_t petId) : ReqBase(Api), petId(petId) {}

        int64_t petId = 0;
        FIELDS(petId);
    };

    struct Ack : AckBase {
        int petLevel = 0;
        Ref<Asset> petFood;
        std::vector<Ref<PetPassive>> petPassives;
        FIELDS(petLevel, petFood, petPassives);
    };
};

// Rolls a pet's effects again.
struct PetChangePassiveSkills {
    struct Req : ReqBase {
        static constexpr const char* Api = "_pet_change_passive_skills";
        Req() : ReqBase(Api) {}
        explicit Req(int64_t petId) : ReqBase(Api), petId(petId) {}

        int64_t petId = 0;
        FIELDS(petId);
    };

    struct Ack : AckBase {
        Ref<Asset> changeDrug;
        std::vector<Ref<PetPassive>> petPassives;
        FIELDS(changeDrug, petPassives);
    };
};

// Upgrades an egg.
struct PetEggGradeUp {
    struct Req : ReqBase {
        static constexpr const char* Api = "_pet_egg_grade_up";
        Req() : ReqBase(Api) {}
        explicit Req(int boxID) : ReqBase(Api), boxID(boxID) {}

        int boxID = 0;
        FIELDS(boxID);
    };

    struct Ack : AckBase {
        int count = 0;
        Ref<Asset> petEggPotion;
        RewardList rewardList;
        FIELDS(count, petEggPotion, rewardList);
    };
};

// Upgrades eggs of several kinds.
struct PetEggGradeUpAll {
    struct EggUpgradeInfo : Core::Record {
        int eggArmBoxID = 0;
        int count = 0;
        FIELDS(eggArmBoxID, count);
    };

    struct ResultEgg : Core::Record {
        int eggArmBoxID = 0;
        int count = 0;
        FIELDS(eggArmBoxID, count);
    };

    struct Req : ReqBase {
        static constexpr const char* Api = "_pet_egg_grade_up_all";
        Req() : ReqBase(Api) {}

        std::vector<Ref<EggUpgradeInfo>> eggUpgradeInfoList;
        FIELDS(eggUpgradeInfoList);
    };

    struct Ack : AckBase {
        Ref<Asset> petEggPotion;
        RewardList rewardList;
        Ref<ResultEgg> resultEggArmBoxInfoList;  // one, despite the name
        FIELDS(petEggPotion, rewardList, resultEggArmBoxInfoList);
    };
};

}  // namespace App::Net
