#pragma once

#include "source/Common/Bindings/RollingValueBinding.h"
#include "source/Common/ViewModels/ViewModelOf.h"
#include "source/Features/GiftGrab/Table/GiftGrabHitBlockerOverlayViewModel.h"

namespace Quib {

class GIBaseItem;
struct PreviewChangedMessage;

// Asks the player whether to pay and go on after a bust, and shows how much of the item the player has. The
// GiftGrabTable handles the buttons.
class GiftGrabBustViewModel : public ViewModelOf<GIBaseItem> {
 public:
  PropertyBinding<RollingValueContext> CurrentAmount;
  PropertyBinding<std::shared_ptr<GIBaseItem>> RecoveryItem;
  PropertyBinding<bool> SkipTrigger;
  PropertyBinding<bool> PlayMaterialFeedback;  // true for a moment when the amount changes

  void Initialize() override;
  void OnShow() override;
  void OnHide() override;
  void OnCurrencyClicked();

 private:
  void HandleAmount(const PreviewChangedMessage&);
  void HandleSkip(const GiftGrabHitBlockerOverlayViewModel::GiftGrabHitBlockerMessage&) { SkipTrigger = true; }
  void ShowAmount(bool atOnce);
  DESCRIBED(GiftGrabBustViewModel)
};

}  // namespace Quib
