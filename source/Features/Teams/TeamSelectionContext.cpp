#include "source/Features/Teams/TeamSelectionContext.h"

#include "source/Features/Characters/GICharacterAttributeData.h"

namespace Quib {

int32_t SetAttackerTeamSelectionContext::GetTotalDefenderTeamPower() const {
  if (TotalPowerOverride > 0) return TotalPowerOverride;
  int32_t power = 0;
  for (const auto& defender : Defenders) power += defender->Power();
  return power;
}

}  // namespace Quib
