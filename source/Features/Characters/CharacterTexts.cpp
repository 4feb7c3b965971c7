#include "source/Battle/Skills/ISkill.h"
#include "source/Common/Localization/LocalizationService.h"
#include "source/Features/Characters/CharacterDataInfo.h"
#include "source/Features/Characters/Models/GICharacterAttributeData.h"

namespace Quib {

LocalizationCharacterAttributes::LocalizationCharacterAttributes(const CharacterAttributeData& character)
    : Attack(character.Attack()),
      Defense(character.Defense()),
      Health(character.Health()),
      Speed(character.Speed()),
      CriticalChance(character.CriticalChance()) {}

std::string LocalizationService::GetSynergySkillDescription(const Battle::ISkill& skill, CharacterDataInfo* owner) {
  if (!owner) return GetSkillDescription(skill.Id, skill.SkillVersion);
  return GetSkillDescription(skill.Id, skill.SkillVersion, *owner->GetAttributes());
}

}  // namespace Quib
