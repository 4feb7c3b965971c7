#pragma once

#include <span>

#include "source/Battle/Skills/Enumerations.h"

namespace Quib::Battle {

// The groups by which data and effects speak of status effects. Whoever walks a group does so in its order.
std::span<const EStatusEffectType> GetStatusEffectTypes(EStatusEffectSet statusEffectSet);  // OutOfRangeError
bool Contains(EStatusEffectSet statusEffectSet, EStatusEffectType type);
bool Contains(std::span<const EStatusEffectType> types, EStatusEffectType type);
EStatusEffectType GetConvertedType(EStatusEffectType type);  // the opposite, or None

}  // namespace Quib::Battle
