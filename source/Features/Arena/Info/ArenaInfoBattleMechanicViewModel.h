#pragma once

#include "source/Features/Raids/Search/InjectedSkillsTotemViewModel.h"

namespace Quib {

// A skill that a tournament's totem gives. Its texts show even if this client doesn't know the skill.
class ArenaInfoBattleMechanicViewModel : public InjectedSkillsTotemItemViewModel {
 public:
  void SetData(const Engine::Any& data) override;  // an ArenaBattleMechanic
  void OnShow() override;
  void OnHide() override;
  DESCRIBED(ArenaInfoBattleMechanicViewModel)
};

}  // namespace Quib
