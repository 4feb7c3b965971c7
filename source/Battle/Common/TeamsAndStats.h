#pragma once

#include <cstdint>

#include "engine/core/Type.h"

// The enumerations of the rules that the whole game uses. Their numbers are sent in records, and their names occur in
// data.

namespace Quib::Battle {

ENUM(EVadovTeam, Undefined = -1, Team1 = 0, Team2 = 1)  // Team1 is the attacker, the player's side
ENUM(EVadovGameMode, None, Zaph, AllianceWars, Arena, Brawl, Campaign, EnduranceTower)
ENUM(ECharacterStat, None, MaxHealth, CurrentHealth, Attack, Defense, Speed, CounterChance, CriticalChance, DodgeChance,
     Lifesteal, IgnoreDefense, IgnoreDodge, Piercing, CriticalDefense, CriticalDamage, DebuffResistance, DebuffAccuracy,
     OutgoingHealEfficiency, IncomingHealEfficiency, IgnoreCounter, OutgoingDamageMultiplier, IncomingDamageMultiplier)
ENUM(EStatBoostType, Attack, Defense, Health, Speed, Piercing, CriticalDamage, CriticalDefense, DebuffResistance,
     DebuffAccuracy)

}  // namespace Quib::Battle
