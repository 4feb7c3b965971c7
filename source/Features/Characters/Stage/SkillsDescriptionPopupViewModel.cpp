#include "source/Features/Characters/Stage/SkillsDescriptionPopupViewModel.h"

#include "source/Common/Localization/Localized.h"

namespace Quib {

using Battle::ESkillType;

DESCRIBE(SkillsDescriptionPopupViewModel, CharacterStatsSkillsItemViewModel, UpgradeSkills, IsFriendshipSkill,
         IsRivalrySkill, IsPersonalitySkill, ClosePopup);
DESCRIBE(SkillsDescriptionPopupItemViewModel, ViewModel, Description, IsUnlocked);

void SkillsDescriptionPopupViewModel::SetData(const Engine::Any& data) {
  CharacterStatsSkillsItemViewModel::SetData(data);
  if (!_entry) return;
  UpgradeSkills = _entry->UpgradeSkills;
  if (!_entry->Skill) return;
  const Battle::ISkill& skill = *_entry->Skill;
  if (skill.Cooldown > 0) SkillType = _entry->SkillType + " " + Localized("skill_cooldown", skill.Cooldown);
  IsFriendshipSkill = skill.SkillType == ESkillType::Friendship;
  IsRivalrySkill = skill.SkillType == ESkillType::Rivalry || skill.SkillType == ESkillType::Nemesis;
  IsPersonalitySkill = IsFriendshipSkill || IsRivalrySkill;
}

void SkillsDescriptionPopupItemViewModel::SetData(const Engine::Any& data) {
  ViewModel::SetData(data);
  ClearBindings();
  const auto* upgrade = data.As<UpgradeSkill>();
  if (!upgrade) return;
  Description = upgrade->UpgradeDescription;
  IsUnlocked = upgrade->IsUnlocked;
}

}  // namespace Quib
