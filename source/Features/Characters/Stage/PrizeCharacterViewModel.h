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

// The selected character himself. He celebrates each level and rank, and then tells that he has.
class PrizeCharacterViewModel : public ViewModel {
 public:
  PropertyBinding<bool> Unlocked, CharacterReady;
  PropertyBinding<std::string> CharacterLevel, FragmentUpText;

  void HandleCreation() override;
  void OnShow() override;
  void OnHide() override;

  // By the animations of his surroundings.
  void CharacterLevelUpAnimationEnded();
  void CharacterRankUpAnimationEnded();
  void PlayRankUpSting();

 private:
  void Load();
  void ShowLevel(int32_t level);
  bool Celebrate(const char* trigger, float secondsUntilRewards);  // false: he isn't there
  void HandleSelection(const CollectionSelectedCharacterChanged&);
  void HandleLevelUp(const CharacterLevelUpMessage& message);
  void HandleRankUp(const CharacterRankUpMessage& message);
  void HandleReveal(const CharacterPiecePrizeMessage& step);

  Engine::Ref<Engine::SceneObject> _place;                    // on which he stands, as the kit's podium has it
  Engine::Ref<Engine::SceneObject> TargetRankUpStarPosition;  // goes where the new star will be; may be missing
  ShownCharacter _character;
  std::shared_ptr<const RankUpAnimationInfo> _rankUp;
  DESCRIBED(PrizeCharacterViewModel)
};

}  // namespace Quib
