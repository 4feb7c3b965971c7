#include "source/Features/Arena/Info/ArenaInfoBattleMechanicViewModel.h"

#include "source/Battle/Skills/ISkill.h"
#include "source/Common/Localization/Localized.h"
#include "source/Features/Arena/ArenaTournamentInfo.h"
#include "source/Game/BattleData/BattleTexts.h"

namespace Quib {

DESCRIBE(ArenaInfoBattleMechanicViewModel, InjectedSkillsTotemItemViewModel);

void ArenaInfoBattleMechanicViewModel::SetData(const Engine::Any& data) {
  const auto* mechanic = data.As<ArenaBattleMechanic>();
  InjectedSkillsTotemItemViewModel::SetData(
      mechanic ? Engine::Any(InjectedSkillsInfo{mechanic->SkillName, mechanic->SkillDescriptionOverride})
               : Engine::Any());
}

void ArenaInfoBattleMechanicViewModel::OnShow() {
  InjectedSkillsTotemItemViewModel::OnShow();
  if (!_data || Skill.Value()) return;
  Name = GetSkillName(_data->SkillId);
  if (_data->SkillOverrideLocKey.empty()) {
    Description = GetSkillDescription(_data->SkillId);
  } else {
    Description = Localized(_data->SkillOverrideLocKey);
  }
  IsPassiveSkill = true;
}

void ArenaInfoBattleMechanicViewModel::OnHide() {
  ClearBindings();
  IsPassiveSkill = true;
  InjectedSkillsTotemItemViewModel::OnHide();
}

}  // namespace Quib
