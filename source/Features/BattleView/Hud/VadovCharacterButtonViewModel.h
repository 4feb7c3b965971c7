#pragma once

#include "source/Common/ViewModels/ViewModel.h"
#include "source/Features/BattleView/Hud/FighterTags.h"

namespace Quib {

namespace Battle {
class VadovCharacter;
}
struct AddStatusBarMessage;

// An invisible button over a fighter. A tap selects the fighter as target, a long press shows the gadgets.
class VadovCharacterButtonItemViewModel : public ViewModel {
 public:
  PropertyBinding<std::string> TutorialMarkerName;

  void SetFighter(const AddStatusBarMessage& fighter);
  void SelectCharacter();
  void OnTapAndHoldCharacter();

 private:
  std::string _characterGameItemId, _characterSceneObjectName;
  Engine::Ref<Battle::VadovCharacter> _vadovCharacter;
  DESCRIBED(VadovCharacterButtonItemViewModel)
};

// The buttons of all fighters.
class VadovCharacterButtonViewModel : public ViewModel {
 public:
  void HandleCreation() override;
  void OnHide() override;

 private:
  void Add(const AddStatusBarMessage& message);

  FighterTags<VadovCharacterButtonItemViewModel> _buttons;
  DESCRIBED(VadovCharacterButtonViewModel)
};

}  // namespace Quib
