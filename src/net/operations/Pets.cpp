/*
 * Lists the members of the pet and egg messages, including the records nested inside them, such as
 * EggBoxInfo within a request. PetChangeLeader::Ack has no entry because it is empty and declares
 * no HAS_FIELDS.
 */
#include "net/operations/Pets.h"

namespace App::Net {

FIELDS_OF(PetSlotUnlock::Req, characterIdx);
FIELDS_OF(PetSlotUnlock::Ack, diamond, unlockCount);
FIELDS_OF(PetEquip::Req, petId);
FIELDS_OF(PetEquip::Ack, leaderChanged);
FIELDS_OF(PetChangeLeader::Req, petId);
FIELDS_OF(EggHatching::Req, boxID, count);
FIELDS_OF(EggHatching::Ack, hatchingResult, pet, count, releasedRewardList);
FIELDS_OF(EggHatchingMulti::Req::EggBoxInfo, boxID, count);
FIELDS_OF(EggHatchingMulti::Req, eggList);
FIELDS_OF(EggHatchingMulti::Ack::ReleasedPetInfo, tablePetId, preferredDealerId);
// Qualified in full, since this record shares its name with the enum that EggHatching::Ack uses
// for hatchingResult.
FIELDS_OF(EggHatchingMulti::Ack::EggHatchingResult, petList, releasedPetInfoList, releasedRewardList);
FIELDS_OF(EggHatchingMulti::Ack, resultList);
FIELDS_OF(PetRelease::Req, petId);
FIELDS_OF(PetRelease::Ack, rewardList);
FIELDS_OF(PetLevelUp::Req, petId);
FIELDS_OF(PetLevelUp::Ack, petLevel, petFood, petPassives);
FIELDS_OF(PetChangePassiveSkills::Req, petId);
FIELDS_OF(PetChangePassiveSkills::Ack, changeDrug, petPassives);
FIELDS_OF(PetEggGradeUp::Req, boxID);
FIELDS_OF(PetEggGradeUp::Ack, count, petEggPotion, rewardList);
// This list and the next hold the same members, because the request and the reply use separate
// types.
FIELDS_OF(PetEggGradeUpAll::EggUpgradeInfo, eggArmBoxID, count);
FIELDS_OF(PetEggGradeUpAll::ResultEgg, eggArmBoxID, count);
FIELDS_OF(PetEggGradeUpAll::Req, eggUpgradeInfoList);
FIELDS_OF(PetEggGradeUpAll::Ack, petEggPotion, rewardList, resultEggArmBoxInfoList);

}  // namespace App::Net
