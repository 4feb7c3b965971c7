#pragma once

#include "source/Common/Bindings/Lists/RecyclerContext.h"
#include "source/Features/Tower/Screen/EnduranceTowerPart.h"

namespace Quib {

class EnduranceTowerFloorInfo;
class EnduranceTowerState;
struct FloorSelectedMessage;
struct StoreContextUpdate;

// The stages of the selected floor in a row, with an offer of the store before or after them.
class EnduranceTowerFloorViewModel : public EnduranceTowerPart {
 public:
  PropertyBinding<RecyclerContext> Stages;
  PropertyBinding<std::string> FloorTitle;

  void Initialize() override;
  void OnShow() override;
  void OnHide() override;

 private:
  void ApplyState(const std::shared_ptr<EnduranceTowerState>& state);
  void HandleFloor(const FloorSelectedMessage& message);
  void HandleStore(const StoreContextUpdate&);
  void ShowFloor();
  void ShowOffer();
  void RequestRewards() const;
  void ShowFirstRewards();
  bool IsOwnFloor() const;  // whether the player is on the shown floor

  Engine::Ref<ViewModel> _firstOffer, _lastOffer;  // may be missing
  int32_t _firstOfferPadding = 0, _lastOfferPadding = 0;
  std::shared_ptr<EnduranceTowerFloorInfo> _floor;  // none: no floor is selected yet
  std::shared_ptr<EnduranceTowerState> _state;      // none: not known yet
  RecyclerContext _stages;
  SharedGuard _following;
  DESCRIBED(EnduranceTowerFloorViewModel)
};

}  // namespace Quib
