#pragma once

#include "source/Common/ViewModels/InitializableViewModel.h"
#include "source/Features/Characters/CharacterHighlightedTagManager.h"

namespace Quib {

class TeamSelectionViewModel;

// The screen on which teams are chosen. It shows one of three screens, depending on the purpose of the team.
class TeamSelectionActivatorViewModel : public InitializableViewModel, public ICharacterTagger {
 public:
  PropertyBinding<bool> EnableAttackScreen, EnableDefenseScreen, EnableCreateScreen;

  void Initialize() override;
  void OnShow() override;
  void OnHide() override;
  const std::vector<std::string>& TaggedCharacterIds() const override { return _taggedCharacterIds; }

 private:
  Engine::Ref<TeamSelectionViewModel> _attackScreen, _defenseScreen, _createScreen;
  Engine::Ref<TeamSelectionViewModel> _currentScreen;
  std::vector<std::string> _taggedCharacterIds;  // all of the catalogue
  DESCRIBED(TeamSelectionActivatorViewModel)
};

}  // namespace Quib
