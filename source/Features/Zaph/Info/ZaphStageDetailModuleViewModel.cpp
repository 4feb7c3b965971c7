#include "source/Features/Zaph/Info/ZaphStageDetailModuleViewModel.h"

#include "engine/core/Text.h"
#include "source/Battle/DataImport/CharacterData.h"
#include "source/Battle/DataImport/Providers.h"
#include "source/Battle/Skills/ISkill.h"
#include "source/Common/Localization/Localized.h"
#include "source/Features/BattleView/Hud/ArchetypeIconSetup.h"
#include "source/Features/Characters/CharacterUtils.h"
#include "source/Features/Characters/Models/RiggedCharacterAttributeData.h"
#include "source/Game/BattleData/BattleTexts.h"
#include "source/Game/BattleData/VadovDataProviderFactory.h"
#include "source/Game/Catalogue/Models/GICharacter.h"

namespace Quib {

DESCRIBE(ZaphStageDetailModuleViewModel, InitializableViewModel, ModuleType, Title, Description, Character,
         CharacterIsBoss, Power, Attack, Defense, Health, Speed, CriticalChance, ArchetypeIconPath, ArchetypeName,
         Skill, IsPassiveSkill, _archetypeIcons);

void ZaphStageDetailModuleViewModel::OnShow() {
  ViewModelOf::OnShow();
  ClearBindings();
  if (!_data) return;
  ModuleType = int32_t(_data->Type);
  _data->Type == ZaphStageInfoModuleType::Character ? ShowCharacter() : ShowSkill();
}

void ZaphStageDetailModuleViewModel::OnHide() {
  ClearBindings();
  ViewModelOf::OnHide();
}

// ---- A character

void ZaphStageDetailModuleViewModel::ShowCharacter() {
  if (!_data->Character) return;
  const RiggedCharacterAttributeData& character = *_data->Character;
  Character = ZaphEventStageInfo::Strengths{_data->Character};
  CharacterIsBoss = character.IsBoss;
  Title = Localized(_data->Title);
  Description = Localized(_data->Description);
  Power = character.Power();
  Attack = character.AttackOverride();
  Defense = character.DefenseOverride();
  Health = character.HealthOverride();
  Speed = character.SpeedOverride();
  CriticalChance = character.CriticalChanceOverride();
  ShowArchetype();
}

void ZaphStageDetailModuleViewModel::ShowArchetype() {
  const GICharacter& character = *_data->Character->GameItem;
  const auto battles = VadovDataProviderFactory::GetFactory();
  const auto data = battles ? battles->GetCharacterDataProvider()->GetCharacterData(character.Id()) : nullptr;
  const std::string tag = data ? CharacterUtils::GetCharacterArchetypeTag(data->CombatTags) : "";
  if (tag.empty()) return;
  if (_archetypeIcons) ArchetypeIconPath = _archetypeIcons->GetCharacterArchetypeIcon(data->CombatTags);
  ArchetypeName = Localized(Engine::ToLower(Engine::EnumName(character.Rarity())) + "_" + tag);
}

// ---- A skill

void ZaphStageDetailModuleViewModel::ShowSkill() {
  const auto battles = VadovDataProviderFactory::GetFactory();
  const auto skill = battles ? battles->GetSkillDataProvider()->GetSkill(_data->SkillId) : nullptr;
  const std::string name = skill ? skill->Name : _data->SkillId, version = skill ? skill->SkillVersion : "";
  Title = GetSkillName(name, version);
  Description = _data->Description.empty() ? GetSkillDescription(name, version) : Localized(_data->Description);
  Skill = skill;
  IsPassiveSkill = !skill || skill->IsRepresentedAsPassive();
}

}  // namespace Quib
