#pragma once

#include "source/Common/ViewModels/ViewModel.h"

namespace Engine {
struct DropDown;
}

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
  void OnDocumentChosen(int32_t index);  // a battle begins that somebody has written down

 private:
  Engine::Routine SetUp();
  void OnCharacterSelected(CharacterBattleSandboxViewModel& slot);
  void SetInjectableSkills();

  Engine::Ref<BattleSandboxDropdownHackViewModel> _injectableSkillsDropdown;
  Engine::Ref<Engine::DropDown> _documents;  // the first entry is its title
  bool _isReady = false;
  DESCRIBED(BattleSandboxViewModel)
};

}  // namespace Quib
