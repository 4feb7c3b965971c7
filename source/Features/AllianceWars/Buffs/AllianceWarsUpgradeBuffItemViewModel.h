#pragma once

#include "source/Common/Components/GenericScrollRectItemCentralizerComponent.h"
#include "source/Common/ViewModels/ViewModelOf.h"
#include "source/Features/AllianceWars/AllianceWarsMessages.h"
#include "source/Features/AllianceWars/Models/BuffPool.h"

namespace Quib {

using UpgradeBuffItem = std::pair<NodeBuffItemData, bool>;  // a level, and whether the buff has it now

// A level in the list of a buff's levels: ticked once it is reached, marked if the chosen donation would reach it.
class AllianceWarsUpgradeBuffItemViewModel : public ViewModelOf<UpgradeBuffItem> {
 public:
  PropertyBinding<std::string> BuffDescription;
  PropertyBinding<bool> BuffUnlocked, ShowPreviewCheckMark;
  PropertyBinding<Engine::Color> DescriptionColor;
  bool IsLatestSelectedItem = false;  // the buff has this level now

  void Initialize() override;
  void OnShow() override;
  void ForceUnlockedState() { Mark(true, false); }
  void ForcePreviewState() { Mark(true, true); }

 private:
  void HandleMarks(const SetUpgradeUiCheckMarksMessage& marks);
  void Mark(bool isReached, bool isPreview);

  Engine::Color _unlockedTextColor{0.5f, 0.5f, 0.5f, 1}, _lockedTextColor{0, 0, 0, 1};
  DESCRIBED(AllianceWarsUpgradeBuffItemViewModel)
};

// Scrolls the list to the buff's current level.
class AllianceWarsBuffCentralizerComponent
    : public GenericScrollRectItemCentralizerComponent<AllianceWarsUpgradeBuffItemViewModel> {
 protected:
  bool Evaluate(const AllianceWarsUpgradeBuffItemViewModel& item) const override { return item.IsLatestSelectedItem; }
  DESCRIBED(AllianceWarsBuffCentralizerComponent)
};

}  // namespace Quib
