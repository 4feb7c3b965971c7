#pragma once

#include "source/Battle/Model/CharacterStarsData.h"
#include "source/Common/ViewModels/ViewModel.h"

namespace Quib {

class CharacterDataInfo;
class GICharacter;
struct CharacterPiecePrizeMessage;
struct CharacterUnlockRefusedMessage;

// The name of the new character, and the stars with which it begins.
class PrizeCharacterHeaderViewModel : public ViewModel {
 public:
  PropertyBinding<std::string> Name;
  PropertyBinding<Battle::CharacterStarsData> Stars;

  void HandleCreation() override;
  void OnShow() override;

 private:
  void HandleStep(const CharacterPiecePrizeMessage& step);
  DESCRIBED(PrizeCharacterHeaderViewModel)
};

// Counts up the character's pieces until it is unlocked. The count begins once the bar has appeared.
class PrizeCharacterFooterViewModel : public ViewModel {
 public:
  PropertyBinding<int32_t> Level;  // 0: not unlocked yet
  PropertyBinding<float> Progress;
  PropertyBinding<std::string> TicketProgress;  // "12/40"
  PropertyBinding<bool> Unlocked;
  PropertyBinding<std::shared_ptr<GICharacter>> CharacterGameItem;

  void HandleCreation() override;
  void OnShow() override;

 private:
  Engine::Routine ComeIn();
  void ShowPieces(int32_t pieces, int32_t needed);
  void HandleStep(const CharacterPiecePrizeMessage& step);
  DESCRIBED(PrizeCharacterFooterViewModel)
};

// Closes the screen, once the server has said whether the character is unlocked.
class PrizeCharacterOkViewModel : public ViewModel {
 public:
  PropertyBinding<bool> OkButtonEnabled;

  void HandleCreation() override;
  void OnShow() override;
  void OnHide() override;
  void BtnOk();

 private:
  void Check();
  void HandleUnlocked(const std::shared_ptr<CharacterDataInfo>&) { Check(); }
  void HandleRefused(const CharacterUnlockRefusedMessage&) { Check(); }
  DESCRIBED(PrizeCharacterOkViewModel)
};

}  // namespace Quib
