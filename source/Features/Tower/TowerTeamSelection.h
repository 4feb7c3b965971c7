#pragma once

#include "source/Features/Teams/TeamSelectionContext.h"

namespace Quib {

struct EnduranceTowerSetAttackersContext : SetAttackerTeamSelectionContext {
  std::optional<TeamHealth> HealthOf(const Team& team) const override;
  std::optional<HealthBarState> HealthBarOf(const GICharacterAttributeData& fighter, bool isDefender) const override;
  std::optional<Healing> HealingOf(const GICharacterAttributeData& fighter) const override;
  void Heal(const GICharacterAttributeData& fighter) const override;
  bool CanFight(const std::string& characterId) const override;
};

}  // namespace Quib
