#pragma once

#include "source/Common/ViewModels/ViewModel.h"
#include "source/Features/Characters/Figures/ShownCharacter.h"

namespace Quib {

class CharacterDataInfo;
struct CharacterLevelUpMessage;
struct CharacterPiecePrizeMessage;
struct CharacterRankUpMessage;
struct CollectionSelectedCharacterChanged;
struct RankUpAnimationInfo;

// The model of the selected character. It celebrates each new level and rank, and then raises a message.
class PrizeCharacterViewModel : public ViewModel {
 public:
  PropertyBinding<bool> Unlocked, CharacterReady;
  PropertyBinding<std::string> CharacterLevel, FragmentUpText;

  void HandleCreation() override;
  void OnShow() override;
  void OnHide() override;

  // Called by the animations around the character.
  void CharacterLevelUpAnimationEnded();
  void CharacterRankUpAnimationEnded();
  void PlayRankUpSting();

 private:
  void Load();
  void ShowLevel(int32_t level);
  bool Celebrate(const char* trigger, float secondsUntilRewards);  // false: the character isn't loaded
  void HandleSelection(const CollectionSelectedCharacterChanged&);
  void HandleLevelUp(const CharacterLevelUpMessage& message);
  void HandleRankUp(const CharacterRankUpMessage& message);
  void HandleReveal(const CharacterPiecePrizeMessage& step);

  Engine::Ref<Engine::SceneObject> _place;                    // the child Figure of the kit's `figure`
  Engine::Ref<Engine::SceneObject> TargetRankUpStarPosition;  // moved to where the new star will be; may be missing
  ShownCharacter _character;
  std::shared_ptr<const RankUpAnimationInfo> _rankUp;
  DESCRIBED(PrizeCharacterViewModel)
};

}  // namespace Quib
