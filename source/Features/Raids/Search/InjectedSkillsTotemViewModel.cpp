#include "source/Features/Raids/Search/InjectedSkillsTotemViewModel.h"

#include "source/Battle/DataImport/Providers.h"
#include "source/Battle/Skills/ISkill.h"
#include "source/Common/Localization/Localized.h"
#include "source/Game/BattleData/BattleTexts.h"
#include "source/Game/BattleData/VadovDataProviderFactory.h"
#include "source/Game/Dialogs/ClosePopup.h"

namespace Quib {

DESCRIBE(InjectedSkillsTotemViewModel, InitializableViewModel, TitleLocKey, DescriptionLocKey, BrawlSkills,
         OnCloseButtonClick);
DESCRIBE(InjectedSkillsTotemItemViewModel, InitializableViewModel, Name, Description, Skill, IsPassiveSkill);

void InjectedSkillsTotemViewModel::OnShow() {
  ViewModelOf::OnShow();
  if (!_data) return;
  TitleLocKey = _data->Title;
  DescriptionLocKey = _data->Description;
  BrawlSkills = _data->SkillEntries;
}

void InjectedSkillsTotemViewModel::OnCloseButtonClick() { ClosePopup(*this); }

void InjectedSkillsTotemItemViewModel::OnShow() {
  ViewModelOf::OnShow();
  ClearBindings();
  const auto battles = VadovDataProviderFactory::GetFactory();
  if (!_data || !battles) return;
  const auto skill = battles->GetSkillDataProvider()->GetSkill(_data->SkillId);
  Skill = skill;
  if (skill) {
    Name = GetSkillName(skill->Name, skill->SkillVersion);
    IsPassiveSkill = skill->IsRepresentedAsPassive();
  }
  if (!_data->SkillOverrideLocKey.empty()) {
    Description = Localized(_data->SkillOverrideLocKey);
  } else if (skill) {
    // The description needs attributes; a totem's skill has no owner, so they are the default ones.
    LocalizationCharacterAttributes owner;
    owner.Health = 1000;
    owner.CriticalChance = 0;
    Description = GetSkillDescription(skill->Name, skill->SkillVersion, owner);
  }
}

}  // namespace Quib
