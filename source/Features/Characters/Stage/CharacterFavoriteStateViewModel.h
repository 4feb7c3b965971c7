#pragma once

#include "source/Common/ViewModels/ViewModel.h"

namespace Quib {

class CharacterStage;

// The favourite mark of the character on the screen. A change is sent once, when the player leaves the character or the
// game.
class CharacterFavoriteStateViewModel : public ViewModel {
 public:
  PropertyBinding<bool> IsFavorite;

  void HandleCreation() override;
  void OnHide() override;
  void HandleFocus(bool hasFocus) override;
  void ToggleCharacterFavoriteState();

 private:
  void Draw();
  void Send();

  Engine::Ref<CharacterStage> _stage;
  std::string _character;  // the id of the shown character; "": none
  DESCRIBED(CharacterFavoriteStateViewModel)
};

}  // namespace Quib
