#pragma once

#include "source/Common/ViewModels/ViewModel.h"
#include "source/Game/Catalogue/Models/GICharacter.h"

namespace Quib {

class CharacterDataInfo;
struct GenericSoundMessage;

// The player has all pieces of a character: does he want him?
class CharacterManualClaimViewModel : public ViewModel {
 public:
  PropertyBinding<std::string> Title, CharacterName, Ratio;
  PropertyBinding<std::shared_ptr<GICharacter>> Character;

  void HandleCreation() override;
  void SetData(const Engine::Any& data) override;  // a CharacterDataInfo
  void ResetData(const Engine::Any& data) override { SetData(data); }

  void UnlockCharacterButton();
  void IgnoreCharacterUnlockButton();  // for good
  void ClosePopup();                   // until the game is played again

 private:
  void OnGenericSoundMessage(const GenericSoundMessage& message);

  std::shared_ptr<CharacterDataInfo> _character;
  DESCRIBED(CharacterManualClaimViewModel)
};

}  // namespace Quib
