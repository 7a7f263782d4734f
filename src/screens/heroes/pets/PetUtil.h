#pragma once

#include <string>

#include "core/enums/STATS.h"
#include "core/enums/STAT_TARGET.h"

class Sprite;

// The rules of the pets that walk beside heroes. A pet is named by its own id, and must be owned.
namespace PetUtil {

int GetGrade(int64_t petId);
int GetMaxLevel(int64_t petId);
bool IsMaxLevel(int64_t petId);

// Food for the next level, and draughts for other gifts.
int GetLevelUpCost(int64_t petId);
int GetChangeEffectCost(int64_t petId);
bool CanLevelUp(int64_t petId);
bool CanChangeEffect(int64_t petId);

// Empty for what is no grade of a pet.
std::string ToGradeIconName(int grade);
std::string GetGradeIconName(int64_t petId);
std::string ToLocalizedGradeName(int grade);
std::string GetLocalizedGradeName(int64_t petId);
std::string GetPetNameBackgroundIconName(int grade);

bool IsNormalEgg(int boxId);
void SetPetIcon(int64_t petId, Sprite& sprite);

std::string GetStatTypeString(App::Enum::STAT_TARGET target, App::Enum::STATS stat);
std::string GetStatValueString(App::Enum::STAT_TARGET target, App::Enum::STATS stat, float value);

}  // namespace PetUtil
