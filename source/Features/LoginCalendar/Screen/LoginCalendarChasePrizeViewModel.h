#pragma once

#include "source/Battle/Model/CharacterStarsData.h"
#include "source/Common/ViewModels/InitializableViewModel.h"
#include "source/Features/Characters/Figures/ShownCharacter.h"

namespace Quib {

struct LoginCalendarInfo;

// The main prize of a calendar: a character on a podium, or a picture.
class LoginCalendarChasePrizeViewModel : public InitializableViewModel {
 public:
  PropertyBinding<bool> IsCharacterPrize;
  PropertyBinding<std::string> CharacterName, CharacterRarity;  // keys
  PropertyBinding<Battle::CharacterStarsData> CharacterStars;
  PropertyBinding<bool> ShowCharacterPieces, ShowCharacterFindButton;
  PropertyBinding<float> CharacterPiecesBar;
  PropertyBinding<std::string> CharacterPiecesLabel;
  PropertyBinding<bool> ShowLoadingWheel, ShowSpawnEffect;
  PropertyBinding<std::string> CharacterSpotlightAnimationName;
  PropertyBinding<std::string> PrizeImage, PrizeDescription;  // PrizeImage: an address; PrizeDescription: a key

  void Initialize() override;
  void OnHide() override;
  void UpdateView();  // to be called when the screen shows another calendar

 private:
  std::shared_ptr<LoginCalendarInfo> ShownCalendar() const;  // null if there is none
  void Clear();
  void SetupCharacter(const LoginCalendarInfo& calendar);
  void SetupPrizeImage(const LoginCalendarInfo& calendar);
  void HandleCharacter(const ShownCharacter::Handle& figure);
  void ScaleCharacter();
  void PlayCharacterAnimation();

  Engine::Ref<Engine::SceneObject> _place;  // the place on the kit's podium
  std::string _inAnimationName = "char_in", _outAnimationName = "char_out";
  Engine::Vector3 _defaultScale;
  std::string _characterName;  // the character's name in the catalogue
  ShownCharacter _character;
  DESCRIBED(LoginCalendarChasePrizeViewModel)
};

}  // namespace Quib
