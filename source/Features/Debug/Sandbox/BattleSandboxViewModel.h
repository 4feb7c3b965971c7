#pragma once

#include "source/Common/ViewModels/ViewModel.h"

namespace Quib {

class BattleSandboxDropdownHackViewModel;
class CharacterBattleSandboxViewModel;

// Developers fight against whom they want. All stays chosen.
class BattleSandboxViewModel : public ViewModel {
 public:
  PropertyBinding<int32_t> TotalPower;
  std::vector<Engine::Ref<CharacterBattleSandboxViewModel>> Characters;

  void HandleEnable() override;
  void CalculateTotalPower();
  void OnClickAttackButton();

 private:
  Engine::Routine SetUp();
  void OnCharacterSelected(CharacterBattleSandboxViewModel& slot);
  void SetInjectableSkills();

  Engine::Ref<BattleSandboxDropdownHackViewModel> _injectableSkillsDropdown;
  bool _isReady = false;
  DESCRIBED(BattleSandboxViewModel)
};

}  // namespace Quib
