#pragma once

#include "source/Common/Bindings/Indexed2DValue.h"
#include "source/Common/ViewModels/ViewModel.h"
#include "source/Features/Characters/EvolutionModel.h"
#include "source/Game/Badges/InGameNotificationUtils.h"

namespace Quib {

struct InventoryItemsMessage;

// An evolution: what it brings and what it takes. On the card of the next one the player lets his character evolve.
class CharacterEvolutionItemViewModel : public ViewModel {
 public:
  PropertyBinding<bool> HasData, IsNextEvolution, CanEvolve, HasSkinUnlock, HasSkillOrStatUnlock;
  PropertyBinding<bool> IsLockedAdvStat;  // the advanced ones are still to come
  PropertyBinding<bool> IsStatAndUnlocked, UnlockedSkillOrStatIsActive, UnlockedSkillIsActive, UnlockedStatIsActive;
  PropertyBinding<bool> IsWaitingEvolveRequestResponse, TriggerEvolveAnimation, TriggerSkipAnimation;
  PropertyBinding<int32_t> NumberOfArrows, EvolutionLevel;
  PropertyBinding<std::string> Title, UnlockedSkillName, UnlockedSkillDescription, UnlockedSkillType;
  PropertyBinding<std::string> UnlockedSkill;  // its icon, or that of the stats
  PropertyBinding<std::string> Attack, Defense, Health, Speed, NextAttack, NextDefense, NextHealth, NextSpeed;
  PropertyBinding<bool> AttackUp, DefenseUp, HealthUp, SpeedUp;
  PropertyBinding<Engine::Color> SkillTypeColor, SkillIconAddGreyColor;
  PropertyBinding<InGameNotificationUtils::Badge> NotificationBadge;
  PropertyBinding<MaterialRequirementModel::Models> Requirements;
  PropertyBinding<std::shared_ptr<GICharacter>> GameCharacter;
  PropertyBinding<CharacterSkinInfo> SkinUnlock;
  PropertyBinding<Indexed2DValue> TazoIndex;  // the look of its disc: rarity, level; none: an advanced stat, locked

  void HandleCreation() override;
  void SetData(const Engine::Any& data) override;  // an EvolutionModel
  void OnShow() override;
  void OnHide() override;

  static void LetScroll(bool isOn);  // the cards on the screen
  void Evolve();
  void FindResources();
  void ShowDetails();             // of what it brings
  void SkipAnimation();           // a tap anywhere
  void SetSkillAnimationEnded();  // by the card's clip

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
