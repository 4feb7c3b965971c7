#pragma once

#include "source/Common/ViewModels/ScrollableViewModel.h"
#include "source/Common/ViewModels/ToggleItemViewModel.h"

namespace Quib {

class GIRegion;

// A tab that shows the characters of one region, or of all.
class CollectionRegionViewModel : public ToggleItemViewModel {
 public:
  PropertyBinding<std::string> Name;   // or what the player has to do to open a locked region
  PropertyBinding<std::string> Items;  // "4/12": the player's characters of the region, and all of them
  PropertyBinding<bool> Blocked;
  PropertyBinding<std::vector<std::string>> NotificationText;
  PropertyBinding<std::shared_ptr<GIRegion>> Region;  // none: all regions

  void HandleCreation() override;
  void OnShow() override;
  void OnSelect() override;
  const std::string& RegionId() const { return _regionId; }

 private:
  void UpdateData();
  std::string GetTitle() const;
  int32_t CountNotifications() const;

  std::string _regionId;  // "": all
  DESCRIBED(CollectionRegionViewModel)
};

// The tabs of all regions in a row.
class CollectionRegionsViewModel : public ScrollableViewModel {
 public:
  void OnShow() override;

 private:
  std::vector<Engine::Ref<CollectionRegionViewModel>> Regions;
  DESCRIBED(CollectionRegionsViewModel)
};

}  // namespace Quib
