#pragma once

#include "source/Features/Raids/InjectedSkillsTotemViewModel.h"

namespace Quib {

// A skill that a tournament's totem brings. Also one that this game doesn't know yet has its texts.
class ArenaInfoBattleMechanicViewModel : public InjectedSkillsTotemItemViewModel {
 public:
  void SetData(const Engine::Any& data) override;  // an ArenaBattleMechanic
  void OnShow() override;
  void OnHide() override;
  DESCRIBED(ArenaInfoBattleMechanicViewModel)
};

}  // namespace Quib
