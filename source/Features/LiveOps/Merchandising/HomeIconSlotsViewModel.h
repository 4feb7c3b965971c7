#pragma once

#include "source/Common/ViewModels/ViewModel.h"
#include "source/Game/Catalogue/Models/IMerchandising.h"

namespace Quib {

struct LiveOpsEventsUpdatedMessage;
struct PurchasingServiceInitializedMessage;
struct UpdateMerchandisingSlotsMessage;

// The icons of offers beside the town: the publisher's messages first, then the events.
class HomeIconSlotsViewModel : public ViewModel {
 public:
  using Icons = std::vector<std::shared_ptr<IMerchandising>>;
  PropertyBinding<bool> ShowBackground;
  PropertyBinding<Icons> MerchandisingList;

  void HandleCreation() override;
  void OnShow() override;
  void UpdateData();

 private:
  void Show(Icons icons);
  void HandleEvents(const LiveOpsEventsUpdatedMessage&) { UpdateData(); }
  void HandleStore(const PurchasingServiceInitializedMessage&) { UpdateData(); }  // most offers wait for it
  void HandleSlots(const UpdateMerchandisingSlotsMessage& message);
  DESCRIBED(HomeIconSlotsViewModel)
};

}  // namespace Quib
