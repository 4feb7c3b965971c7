#pragma once

#include "source/Battle/Skills/ISkill.h"
#include "source/Common/ViewModels/ViewModel.h"
#include "source/Features/Characters/CharacterSkillModel.h"
#include "source/Features/Characters/Models/GICharacterAttributeData.h"
#include "source/Features/Gadgets/GadgetDescriptions.h"
#include "source/Game/Catalogue/Models/GIRegion.h"

namespace Quib {

class CharacterDataInfo;
class CharacterStatsSkillsViewModel;

// All stats of a character, and what boosts and gadgets add to each. For a character that a stage adds to the team, the
// skills show, too.
class AdvancedCharacterStatsViewModel : public ViewModel {
 public:
  PropertyBinding<std::vector<std::shared_ptr<GICharacterAttributeData>>> Character;  // the shown one
  PropertyBinding<std::string> Name, Description, Tags, TotalPowerTitle;
  PropertyBinding<std::shared_ptr<GIRegion>> Region;
  PropertyBinding<std::shared_ptr<const Battle::ISkill>> Archetype;

  PropertyBinding<std::string> TotalPower, Attack, Defense, Health, Speed;
  PropertyBinding<std::string> Piercing, CriticalDamage, CriticalDefense, DebuffResistance, DebuffAccuracy;
  PropertyBinding<std::string> StatsBoostPower, AttackBoost, DefenseBoost, HealthBoost, SpeedBoost;
  PropertyBinding<std::string> PiercingBoost, CriticalDamageBoost, CriticalDefenseBoost, DebuffResistanceBoost,
      DebuffAccuracyBoost;
  PropertyBinding<std::string> GadgetsBoostPower, AttackGadgetsTotalBoost, DefenseGadgetsTotalBoost,
      HealthGadgetsTotalBoost, SpeedGadgetsTotalBoost;
  PropertyBinding<std::string> PiercingGadgetsTotalBoost, CriticalDamageGadgetsTotalBoost,
      CriticalDefenseGadgetsTotalBoost, DebuffResistanceGadgetsTotalBoost, DebuffAccuracyGadgetsTotalBoost;

  PropertyBinding<bool> IsPredefinedCharacter, IsUncollectable, ShowGadgets;
  PropertyBinding<std::vector<GadgetSetDescriptionItemContext>> SetDescriptionItemContexts;
  PropertyBinding<std::vector<std::shared_ptr<CharacterSkillModel>>> PersonalitySkills;
  PropertyBinding<std::string> MustUsePredefinedAttackerText;

  void HandleCreation() override;
  void SetData(const Engine::Any& data) override;  // a CharacterDataInfo or a GICharacterAttributeData
  void OnShow() override;
  void ClosePopup();

 private:
  void UpdateAttributes();
  void DescribeFighter();

  std::shared_ptr<CharacterDataInfo> _character;
  std::shared_ptr<GICharacterAttributeData> _attributes;  // null: the current strength of the player's character
  Engine::Ref<CharacterStatsSkillsViewModel> _skills;
  DESCRIBED(AdvancedCharacterStatsViewModel)
};

}  // namespace Quib
