#pragma once

#include "source/Common/ViewModels/ViewModel.h"

namespace Quib {

class CharacterStage;

// Whether the character on the screen is a favourite. The server hears once, when the player moves on.
class CharacterFavoriteStateViewModel : public ViewModel {
 public:
  PropertyBinding<bool> IsFavorite;

  void HandleCreation() override;
  void OnHide() override;
  void ToggleCharacterFavoriteState();

 private:
  void Draw();
  void Send();

  Engine::Ref<CharacterStage> _stage;
  std::string _character;  // whom the player sees; "": nobody
  DESCRIBED(CharacterFavoriteStateViewModel)
};

}  // namespace Quib
