#pragma once

#include <cstdint>
#include <string>

namespace Quib {

// A character that is staged for a battle, as the synergies see it.
struct SynergyCharacter {
  std::string CharacterId;
  int32_t Evolution = 0;
  int32_t HashId = 0;
  int32_t Flag = 0;  // of SynergyTrigger and SynergyTarget: what it is to the one whose skill carries the synergy
  bool IsEnemy() const { return (Flag & 16) != 0; }
};

}  // namespace Quib
