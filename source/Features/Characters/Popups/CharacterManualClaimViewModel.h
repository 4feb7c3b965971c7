#pragma once

#include "source/Common/ViewModels/ViewModel.h"
#include "source/Game/Catalogue/Models/GICharacter.h"

namespace Quib {

class CharacterDataInfo;
struct GenericSoundMessage;

// Asks whether the player wants to unlock a character whose pieces are complete.
class CharacterManualClaimViewModel : public ViewModel {
 public:
  PropertyBinding<std::string> Title, CharacterName, Ratio;
  PropertyBinding<std::shared_ptr<GICharacter>> Character;

  void HandleCreation() override;
  void SetData(const Engine::Any& data) override;  // a CharacterDataInfo
  void ResetData(const Engine::Any& data) override { SetData(data); }

  void UnlockCharacterButton();
  void IgnoreCharacterUnlockButton();  // never asks again for this character
  void ClosePopup();                   // asks again after the next start of the game

 private:
  void OnGenericSoundMessage(const GenericSoundMessage& message);

  std::shared_ptr<CharacterDataInfo> _character;
  DESCRIBED(CharacterManualClaimViewModel)
};

}  // namespace Quib
