/*
 * Names the fields of the character, costume and battle pet operations, one line for each type
 * that declares HAS_FIELDS; replies that add nothing to AckBase have none.
 */
#include "net/operations/Characters.h"

namespace App::Net {

FIELDS_OF(PcGradeUp::Req, idx, grade, isHelper, cost);
FIELDS_OF(PcGradeUp::Ack, karmaRemain, redTransSeal, blueTransSeal, grade);
FIELDS_OF(PcSkillLevelUp::Req, idx, skill, kind, before, after);
FIELDS_OF(PcSkillLevelUp::Ack, redTransSealRemain, blueTransSealRemain, remain, level);
FIELDS_OF(PcEquipWeapon::Req, idx, weapon);
FIELDS_OF(PcEquipHolyWeapon::Req, characterIdx, holyWeaponIdx);
FIELDS_OF(PcSkillUse::Req, idx, skill, jump, param);
FIELDS_OF(PcSkillUse::Ack, param, rewards, stageNo, stageReward);
FIELDS_OF(CostumeBuy::Req, idx);
FIELDS_OF(CostumeBuy::Ack, remain, costume);
FIELDS_OF(CostumeSet::Req, charIdx, idx);
FIELDS_OF(BattlePetEquipWeapon::Req, idx, weapon);
// Listed under its own name, because KarmaInit::Ack is only an alias for it.
FIELDS_OF(KarmaInitAck, redTransSeal, blueTransSeal, karma, remain, character, helper);
FIELDS_OF(KarmaInit::Req, idx);
// A nested record needs its own line besides that of the request holding it.
FIELDS_OF(PcLevelUp::Req::Helper, golds, quest, coolTime);
FIELDS_OF(PcLevelUp::Req, idx, level, isHelper, cost, helper);
FIELDS_OF(PcShopBuy::Req, idx, asset);
FIELDS_OF(PcShopBuy::Ack, remain, pc);
FIELDS_OF(BattlePetShopBuy::Req, idx, asset);
FIELDS_OF(BattlePetShopBuy::Ack, remain, pc);

}  // namespace App::Net
