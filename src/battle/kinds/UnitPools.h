#pragma once

#include "core/pools/GlobalPool.h"

namespace App::Unit {
class BattlePet;
class Helper;
class NPC;
class PC;
class Pet;
class Projectile;
class Summon;
}  // namespace App::Unit

// The pools of all that a battle steps. Reset empties them, but for those of pets, battle pets and bears.
namespace Global::Pool {

// The index chooses the class, and is the tag.
Ref<App::Unit::PC> AllocPC(int idx);
void ReleasePC(const Ref<App::Unit::PC>& pc);
Ref<App::Unit::Summon> AllocSummon(int idx);
void ReleaseSummon(const Ref<App::Unit::Summon>& summon);

Core::Pool<App::Unit::NPC>& NPC();  // tagged with the monster's id
Core::Pool<App::Unit::Helper>& Helper();
Core::Pool<App::Unit::Pet>& Pet();
Core::Pool<App::Unit::BattlePet>& BattlePet();
Core::Pool<App::Unit::Projectile>& Projectile();

}  // namespace Global::Pool
