#include "source/Features/AllianceWars/Buffs/AllianceWarsUpgradeBuffItemViewModel.h"

#include "source/Common/ViewModels/ListenWhileShown.h"

namespace Quib {

DESCRIBE(AllianceWarsUpgradeBuffItemViewModel, InitializableViewModel, BuffDescription, BuffUnlocked,
         ShowPreviewCheckMark, DescriptionColor, ForceUnlockedState, ForcePreviewState, _unlockedTextColor,
         _lockedTextColor);
DESCRIBE(AllianceWarsBuffCentralizerComponent, ScrollRectItemCentralizer);

void AllianceWarsUpgradeBuffItemViewModel::Initialize() {
  ListenWhileShown<&AllianceWarsUpgradeBuffItemViewModel::HandleMarks>(this);
}

void AllianceWarsUpgradeBuffItemViewModel::OnShow() {
  ViewModelOf::OnShow();
  if (!_data) return;
  const auto& [level, isCurrent] = *_data;
  IsLatestSelectedItem = isCurrent;
  BuffDescription = level.GetDescription();
  Mark(level.BuffUnlocked, false);
}

void AllianceWarsUpgradeBuffItemViewModel::HandleMarks(const SetUpgradeUiCheckMarksMessage& marks) {
  if (!_data) return;
  const int32_t index = _data->first.BuffIndex;
  const bool isUnlocked = index <= marks.UnlockedIndex;
  IsLatestSelectedItem = index == marks.UnlockedIndex;
  Mark(isUnlocked, !isUnlocked && index <= marks.PreviewIndex);
}

void AllianceWarsUpgradeBuffItemViewModel::Mark(bool isReached, bool isPreview) {
  BuffUnlocked = isReached && !isPreview;
  ShowPreviewCheckMark = isPreview;
  DescriptionColor = isReached ? _unlockedTextColor : _lockedTextColor;
}

}  // namespace Quib
