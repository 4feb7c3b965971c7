#pragma once

#include "source/Common/Bindings/ProgressBarOnListBindingData.h"
#include "source/Features/AllianceWars/Enlistment/AllianceWarsMapsPreviewItemViewModel.h"
#include "source/Features/AllianceWars/Enlistment/WarPanelViewModel.h"

namespace Engine {
struct LayoutElement;
struct LayoutGroup;
}  // namespace Engine

namespace Quib {

// All maps, the largest on top, and how many fighters the alliance lacks for the next one.
class AllianceWarsMapsPreviewViewModel : public WarPanelViewModel {
 public:
  PropertyBinding<std::vector<AllianceWarMapsPreviewItemViewData>> PreviewItems;
  PropertyBinding<std::string> PlayersToNextMap;
  PropertyBinding<bool> ShowPlayersToNextMap;
  PropertyBinding<ProgressBarOnListBindingData> ProgressBarData;
  PropertyBinding<float> ContentHeight;  // the height of the maps that are visible at once

  void OnShow() override;
  void UpdateView() override;

 private:
  float HeightOf(size_t count) const;

  Engine::Ref<Engine::LayoutElement> _itemLayoutElement;
  Engine::Ref<Engine::LayoutGroup> _heightBoundLayoutGroup;
  DESCRIBED(AllianceWarsMapsPreviewViewModel)
};

}  // namespace Quib
