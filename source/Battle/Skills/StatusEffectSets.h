#pragma once

#include <span>

#include "source/Battle/Skills/Enumerations.h"

namespace Quib::Battle {

// The groups of status effects that data and effects refer to. Loops over a group use its order.
std::span<const EStatusEffectType> GetStatusEffectTypes(EStatusEffectSet statusEffectSet);  // throws OutOfRangeError
bool Contains(EStatusEffectSet statusEffectSet, EStatusEffectType type);
bool Contains(std::span<const EStatusEffectType> types, EStatusEffectType type);
EStatusEffectType GetConvertedType(EStatusEffectType type);  // the opposite, or None

}  // namespace Quib::Battle
