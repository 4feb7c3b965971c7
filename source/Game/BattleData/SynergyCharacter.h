#pragma once

#include <cstdint>
#include <string>

namespace Quib {

// A character that is staged for a battle, as the synergies see it.
struct SynergyCharacter {
  std::string CharacterId;
  int32_t Evolution = 0;
  int32_t HashId = 0;
  // Bits of SynergyTrigger and SynergyTarget: its relation to the character whose skill has the synergy.
  int32_t Flag = 0;
  bool IsEnemy() const { return (Flag & 16) != 0; }
};

}  // namespace Quib
