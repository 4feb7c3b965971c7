#pragma once

#include "source/Common/ViewModels/ToggleItemViewModel.h"
#include "source/Features/Alliance/AllianceEnumerations.h"
#include "source/Features/Alliance/AllianceFlagSourceAndPaletteAssetIds.h"

namespace Quib {

struct SearchAllianceResult;

// An alliance that was found. The selected one is shown in full beside the list.
class AllianceSearchRowViewModel : public ToggleItemViewModel {
 public:
  PropertyBinding<std::string> AllianceName;
  PropertyBinding<EAlliancePolicy> Policy;
  PropertyBinding<AllianceFlagSourceAndPaletteAssetIds> FlagSourceAndPaletteAssetIds;

  void HandleCreation() override;
  void SetData(const Engine::Any& data) override;
  void OnShow() override;
  void OnSelect() override;

 private:
  void ShowPolicy(const std::shared_ptr<SearchAllianceResult>&);

  std::shared_ptr<SearchAllianceResult> _data;
  DESCRIBED(AllianceSearchRowViewModel)
};

}  // namespace Quib
