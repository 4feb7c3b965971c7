#pragma once

#include <optional>

#include "source/Battle/Skills/ISkill.h"
#include "source/Common/Bindings/Indexed2DValue.h"
#include "source/Common/ViewModels/ViewModel.h"
#include "source/Features/Characters/CharacterSkillModel.h"
#include "source/Features/Characters/Models/GICharacterAttributeData.h"
#include "source/Features/Characters/Stage/FeaturedEvents.h"
#include "source/Game/Catalogue/Models/GICharacter.h"

namespace Quib {

class CharacterStage;
struct CharacterLevelUpAnimationEnded;
struct CharacterLevelUpMessage;
struct CharacterPromotionActivationMessage;
struct CharacterPromotionAnimationEndedMessage;
struct CharacterRankUpAnimationEnded;
struct CharacterRankUpMessage;
struct SkillUpdateMessage;

// The description and the stats of the character on the screen. After an upgrade the old and the new values stand side
// by side.
class CharacterStatsAttributesViewModel : public ViewModel {
 public:
  PropertyBinding<std::string> CharacterName, CharacterDescription, CharacterRarityName, TotalPowerTitle, Tags;
  PropertyBinding<std::string> Region, ArchetypeTag;  // the tags whose icons show; "": none
  PropertyBinding<std::shared_ptr<GICharacter>> GameCharacter;
  PropertyBinding<std::shared_ptr<const Battle::ISkill>> Archetype;
  PropertyBinding<std::vector<std::shared_ptr<CharacterSkillModel>>> PersonalitySkills;
  PropertyBinding<bool> CharacterUnlocked;
  PropertyBinding<int32_t> EvolutionLevel;
  PropertyBinding<Indexed2DValue> TazoIndex;  // the look of the disc: rarity, evolution

  PropertyBinding<std::string> Power, PowerStats, Attack, Defense, Health, Speed;
  PropertyBinding<std::string> NextPower, NextAttack, NextDefense, NextHealth, NextSpeed;
  PropertyBinding<bool> PowerUp;  // the gain of an upgrade shows
  PropertyBinding<bool> AttackUp, DefenseUp, HealthUp, SpeedUp;
  PropertyBinding<bool> HighlightNextValues;  // a whole star, or the highest rank
  PropertyBinding<bool> LevelUpTrigger;
  PropertyBinding<bool> PromotionTextUp;
  PropertyBinding<std::string> PromotionPower;

  PropertyBinding<bool> TeamTabsAvailable, ShowFeaturedCategories;
  PropertyBinding<std::string> TeamInfo;
  PropertyBinding<std::vector<FeaturedEventElementContext>> Icons;

  void HandleCreation() override;
  void OnShow() override;
  void OnHide() override;

  void InfoClick();  // hides the gain first; without one it opens the popup with all stats
  void ShowFeaturedToonPopup();
  // Called by the panel's animations.
  void OnPromotionPowerChangeAnimation();
  void OnPromotionStatsChangeAnimation();
  void OnExitPromotionAnimationState();

 private:
  struct Gain {
    CharacterProgress From, To;
    bool IsHighlighted = false;
  };

  void Draw();
  void DescribeCharacter();
  void DescribeSkills();
  void DescribeEvents();
  void DrawStrength();
  void ShowGain(const Gain& gain);
  std::shared_ptr<GICharacterAttributeData> StrengthAt(const CharacterProgress& progress) const;
  void Trigger();

  void HandleLevelUp(const CharacterLevelUpMessage& message);
  void HandleLevelUpEnded(const CharacterLevelUpAnimationEnded&);
  void HandleRankUp(const CharacterRankUpMessage& message);
  void HandleRankUpEnded(const CharacterRankUpAnimationEnded&);
  void HandlePromotion(const CharacterPromotionActivationMessage&);
  void HandlePromotionEnded(const CharacterPromotionAnimationEndedMessage&);
  void HandleEvolution(const SkillUpdateMessage&);
  void TrackScreen() const;

  Engine::Ref<CharacterStage> _stage;
  std::shared_ptr<GICharacter> _described;
  std::optional<Gain> _gain;      // the gain that shows
  std::optional<Gain> _levelUps;  // the gain that shows after the animation
  DESCRIBED(CharacterStatsAttributesViewModel)
};

}  // namespace Quib
