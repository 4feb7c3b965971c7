#pragma once

#include "source/Common/ViewModels/ViewModelOf.h"
#include "source/Features/Zaph/ZaphEventStageInfo.h"

namespace Quib {

namespace Battle {
struct ISkill;
}
class ArchetypeIconSetup;

// A paragraph about a character or a skill that matters on a stage.
class ZaphStageDetailModuleViewModel : public ViewModelOf<ZaphStageInfoModule> {
 public:
  PropertyBinding<int32_t> ModuleType;  // a ZaphStageInfoModuleType
  PropertyBinding<std::string> Title, Description;

  PropertyBinding<ZaphEventStageInfo::Strengths> Character;  // a list with this character alone
  PropertyBinding<bool> CharacterIsBoss;
  PropertyBinding<int32_t> Power, Attack, Defense, Health, Speed, CriticalChance;
  PropertyBinding<std::string> ArchetypeIconPath, ArchetypeName;

  PropertyBinding<std::shared_ptr<const Battle::ISkill>> Skill;
  PropertyBinding<bool> IsPassiveSkill;

  void OnShow() override;
  void OnHide() override;

 private:
  void ShowCharacter();
  void ShowArchetype();
  void ShowSkill();

  Engine::Ref<ArchetypeIconSetup> _archetypeIcons;
  DESCRIBED(ZaphStageDetailModuleViewModel)
};

}  // namespace Quib
