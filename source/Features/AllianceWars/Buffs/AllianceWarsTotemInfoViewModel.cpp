#include "source/Features/AllianceWars/Buffs/AllianceWarsTotemInfoViewModel.h"

#include <algorithm>

#include "source/Game/BattleData/BattleTexts.h"
#include "source/Game/Dialogs/ClosePopup.h"

namespace Quib {

DESCRIBE(AllianceWarsTotemInfoViewModel, InitializableViewModel, DefenseBuffItems, AttackBuffItems, HasAffectedBuff,
         HasDefenseBuff, DefenseBuffTitle, DefenseBuffDescription, DefenseBuffUpgradeLevel, DefenseBuffPaletteLoadData,
         Close);
DESCRIBE(AllianceWarsTotemBuffItemViewModel, InitializableViewModel, BuffTitle, BuffDescription, BuffUpgradeLevel,
         BuffPaletteLoadData);

void AllianceWarsTotemInfoViewModel::OnShow() {
  ViewModelOf::OnShow();
  if (!_data) return;
  if (const auto& own = _data->NodeDefenseBuffData) {
    HasDefenseBuff = true;
    DefenseBuffTitle = GetSkillName(own->SkillId);
    DefenseBuffDescription = GetSkillDescription(own->SkillId);
    DefenseBuffUpgradeLevel = own->BuffUpgradeLevel;
    DefenseBuffPaletteLoadData = own->BuffPalletLoadData;
  }
  auto defense = _data->DefenseBuffsData;
  std::ranges::stable_sort(defense, {}, [](const auto& buff) { return buff->IsInactiveSkill; });
  HasAffectedBuff = !defense.empty();
  DefenseBuffItems = std::move(defense);
  AttackBuffItems = _data->AttackBuffsData;
}

void AllianceWarsTotemInfoViewModel::OnHide() {
  ViewModelOf::OnHide();
  HasAffectedBuff = HasDefenseBuff = false;
  DefenseBuffItems.Clear();
  AttackBuffItems.Clear();
}

void AllianceWarsTotemInfoViewModel::Close() { ClosePopup(*this); }

void AllianceWarsTotemBuffItemViewModel::OnShow() {
  ViewModelOf::OnShow();
  if (!_data) return;
  BuffTitle = GetSkillName(_data->SkillId);
  BuffDescription = GetSkillDescription(_data->SkillId);
  BuffUpgradeLevel = _data->BuffUpgradeLevel;
  BuffPaletteLoadData = _data->BuffPalletLoadData;
}

}  // namespace Quib
