#include "source/Features/GiftGrab/Popups/GiftGrabBustViewModel.h"

#include "source/Common/ViewModels/ListenWhileShown.h"
#include "source/Features/GiftGrab/GiftGrabConfig.h"
#include "source/Features/GiftGrab/GiftGrabFacade.h"
#include "source/Features/GiftGrab/GiftGrabStatus.h"
#include "source/Game/Catalogue/GameItemFacade.h"
#include "source/Game/Catalogue/Models/GIModel.h"
#include "source/Game/Inventory/InventoryFacade.h"
#include "source/Game/Services/ServiceLookup.h"
#include "source/Game/TopBar/TopBarMessages.h"

namespace Quib {

DESCRIBE(GiftGrabBustViewModel, InitializableViewModel, CurrentAmount, RecoveryItem, SkipTrigger, PlayMaterialFeedback,
         OnCurrencyClicked);

static std::optional<GIQuantifiedGameItemReference> Price() {
  const auto facade = The<GiftGrabFacade>();
  return facade->CurrentConfig()->GetItemToRecoverFromBust(facade->CurrentStatus()->BustsTaken);
}

void GiftGrabBustViewModel::Initialize() {
  ListenWhileShown<&GiftGrabBustViewModel::HandleAmount, &GiftGrabBustViewModel::HandleSkip>(this);
}

void GiftGrabBustViewModel::OnShow() {
  ViewModelOf::OnShow();
  if (const auto price = _data ? std::nullopt : Price()) {
    _data = The<GameItemFacade>()->GetGameItemById<GIBaseItem>(price->ItemId);
  }
  RecoveryItem = _data;
  ShowAmount(true);
}

void GiftGrabBustViewModel::OnHide() {
  SkipTrigger = false;
  ViewModelOf::OnHide();
}

void GiftGrabBustViewModel::HandleAmount(const PreviewChangedMessage&) {
  PlayMaterialFeedback = true;
  PlayMaterialFeedback = false;
  ShowAmount(false);
}
void GiftGrabBustViewModel::ShowAmount(bool atOnce) {
  if (!_data) return;
  CurrentAmount = RollingValueContext{float(The<InventoryFacade>()->GetItemQuantity(_data->Id())), atOnce};
}

void GiftGrabBustViewModel::OnCurrencyClicked() {
  if (const auto price = Price()) The<GiftGrabFacade>()->FindResources(*price);
}

}  // namespace Quib
