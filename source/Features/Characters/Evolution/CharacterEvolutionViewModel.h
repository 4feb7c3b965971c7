#pragma once

#include "source/Common/ViewModels/ViewModel.h"
#include "source/Features/Characters/EvolutionModel.h"

namespace Quib {

class CharacterEvolutionItemViewModel;
struct OnFinishCharacterEvolutionMessage;

// The coming evolutions of the selected character: the next one on a large card, the others in a row.
class CharacterEvolutionViewModel : public ViewModel {
 public:
  using Evolutions = std::vector<std::shared_ptr<EvolutionModel>>;
  PropertyBinding<bool> AllTuneUpsCompleted;
  PropertyBinding<std::string> CharacterName;
  PropertyBinding<CharacterSkinInfo> Skin;  // after the next evolution; unchanged if it brings no new skin
  PropertyBinding<Evolutions> LaterEvolutions;

  void HandleCreation() override;
  void OnShow() override;
  void OnHide() override;

 private:
  void FetchEvolutionProgress();
  void HandleProgress(const Evolutions& evolutions);
  void ShowNext(const std::shared_ptr<EvolutionModel>& evolution);
  void HandleFinishCharacterEvolutionMessage(const OnFinishCharacterEvolutionMessage&) {
    FetchEvolutionProgress();
    UpdateTopBarForCurrentCharacter();  // a hero's first evolution may have unlocked the advanced ones
  }
  void UpdateTopBarForCurrentCharacter();

  Engine::Ref<CharacterEvolutionItemViewModel> NextEvolutionViewModel;
  SharedGuard _topBar;
  DESCRIBED(CharacterEvolutionViewModel)
};

}  // namespace Quib
