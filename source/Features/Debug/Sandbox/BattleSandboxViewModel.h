#pragma once

#include "source/Common/ViewModels/ViewModel.h"

namespace Engine {
struct DropDown;
}

namespace Quib {

class BattleSandboxDropdownHackViewModel;
class CharacterBattleSandboxViewModel;

// Lets developers fight against any enemies. Their choices are kept for the next battle.
class BattleSandboxViewModel : public ViewModel {
 public:
  PropertyBinding<int32_t> TotalPower;
  std::vector<Engine::Ref<CharacterBattleSandboxViewModel>> Characters;

  void HandleEnable() override;
  void CalculateTotalPower();
  void OnClickAttackButton();
  void OnDocumentChosen(int32_t index);  // starts the battle that the document describes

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
