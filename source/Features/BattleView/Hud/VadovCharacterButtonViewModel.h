#pragma once

#include "source/Common/ViewModels/ViewModel.h"
#include "source/Features/BattleView/Hud/FighterTags.h"

namespace Quib {

namespace Battle {
class VadovCharacter;
}
struct AddStatusBarMessage;

// Lies unseen over a fighter. A tap aims at him, a long one shows what he wears.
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
