#pragma once

#include <cstdint>

namespace Quib {

class RewardDrop;

// The order in which the prizes of a wheel are listed: pieces, materials, potions, money and tickets, the rest; equal
// kinds by the catalogue's names.
struct GachaInfoComparer {
  int32_t operator()(const RewardDrop& x, const RewardDrop& y) const;  // below 0: x comes first
};

}  // namespace Quib
