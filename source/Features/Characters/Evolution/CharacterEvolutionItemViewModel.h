#pragma once

#include "source/Common/Bindings/Indexed2DValue.h"
#include "source/Common/ViewModels/ViewModel.h"
#include "source/Features/Characters/EvolutionModel.h"
#include "source/Game/Badges/InGameNotificationUtils.h"

namespace Quib {

struct InventoryItemsMessage;

// The card of an evolution: what it unlocks and what it takes. The card of the next one has the button to evolve.
class CharacterEvolutionItemViewModel : public ViewModel {
 public:
  PropertyBinding<bool> HasData, IsNextEvolution, CanEvolve, HasSkinUnlock, HasSkillOrStatUnlock;
  PropertyBinding<bool> IsLockedAdvStat;  // advanced stats aren't available to the player yet
  PropertyBinding<bool> IsStatAndUnlocked, UnlockedSkillOrStatIsActive, UnlockedSkillIsActive, UnlockedStatIsActive;
  PropertyBinding<bool> IsWaitingEvolveRequestResponse, TriggerEvolveAnimation, TriggerSkipAnimation;
  PropertyBinding<int32_t> NumberOfArrows, EvolutionLevel;
  PropertyBinding<std::string> Title, UnlockedSkillName, UnlockedSkillDescription, UnlockedSkillType;
  PropertyBinding<std::string> UnlockedSkill;  // the icon of the skill or the stats
  PropertyBinding<std::string> Attack, Defense, Health, Speed, NextAttack, NextDefense, NextHealth, NextSpeed;
  PropertyBinding<bool> AttackUp, DefenseUp, HealthUp, SpeedUp;
  PropertyBinding<Engine::Color> SkillTypeColor, SkillIconAddGreyColor;
  PropertyBinding<InGameNotificationUtils::Badge> NotificationBadge;
  PropertyBinding<MaterialRequirementModel::Models> Requirements;
  PropertyBinding<std::shared_ptr<GICharacter>> GameCharacter;
  PropertyBinding<CharacterSkinInfo> SkinUnlock;
  PropertyBinding<Indexed2DValue> TazoIndex;  // the look of the disc: rarity, level; none for a locked advanced stat

  void HandleCreation() override;
  void SetData(const Engine::Any& data) override;  // an EvolutionModel
  void OnShow() override;
  void OnHide() override;

  static void LetScroll(bool isOn);  // lets the player scroll the cards
  void Evolve();
  void FindResources();
  void ShowDetails();             // about the unlocked skill or stat
  void SkipAnimation();           // called by a tap anywhere
  void SetSkillAnimationEnded();  // called by the card's animation

 private:
  void Draw();
  void HandleItems(const InventoryItemsMessage&) { Draw(); }
  int32_t GetNumberOfArrowsEnabled() const;
  Engine::Routine PlayEvolution();

  std::shared_ptr<EvolutionModel> _evolution;
  bool _isAnimationOver = false;
  Engine::Color _disabledTextColor, _attackTextColor, _passiveTextColor, _enabledGreyColor, _disabledGreyColor;
  DESCRIBED(CharacterEvolutionItemViewModel)
};

}  // namespace Quib
