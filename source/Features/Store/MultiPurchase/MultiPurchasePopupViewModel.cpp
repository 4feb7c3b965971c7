#include "source/Features/Store/MultiPurchase/MultiPurchasePopupViewModel.h"

#include "source/Common/Localization/Localized.h"
#include "source/Features/Store/Buy.h"
#include "source/Game/Catalogue/Models/GIModel.h"
#include "source/Game/Dialogs/ClosePopup.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

DESCRIBE(MultiPurchasePopupViewModel, InitializableViewModel, ProductName, RemainingPurchases, HasInfinitePurchases,
         ProductIcon, ProductIconUrl, SliderRange, SliderValue, MaxPossibleAutoPurchases, PlusButtonEnabled,
         MinusButtonEnabled, ShowValueBalloon, ForceHideBalloon, CostIcon, TotalCostAmount, HandleAmount,
         IncrementSliderValue, DecrementSliderValue, OnPointerDownHandleCallback, OnPointerUpHandleCallback,
         OnPurchaseClicked, ClosePopup);

// When the player returns to the popup there is no context, so it keeps the last product.
void MultiPurchasePopupViewModel::SetData(const Engine::Any& data) {
  if (data.As<StoreProductViewData>()) ViewModelOf::SetData(data);
}

void MultiPurchasePopupViewModel::OnShow() {
  ViewModelOf::OnShow();
  if (!_data) return ClosePopup();
  const int32_t remaining = _data->RemainingPurchases == -1 ? StoreFacade::MaxAtOnce : _data->RemainingPurchases;
  ProductName = _data->Name;
  HasInfinitePurchases = _data->HasInfinitePurchases();
  RemainingPurchases = Localized("ui_info_button_purchase_limit_multipurchase") + " " + std::to_string(remaining);
  ProductIcon = _data;
  ProductIconUrl = _data->MainIconUrl;
  CostIcon = _data->CostItem;
  MaxPossibleAutoPurchases = The<StoreFacade>()->GetMaxMultiPurchaseAmount(*_data);
  ForceHideBalloon = true;
  ShowValueBalloon = false;
  Choose(MaxPossibleAutoPurchases);
}

void MultiPurchasePopupViewModel::Choose(int32_t amount) {
  const int32_t maximum = MaxPossibleAutoPurchases, chosen = std::clamp(amount, 1, maximum);
  SliderValue = chosen;
  SliderRange = {.Min = 1, .Max = float(maximum), .SliderValue = float(chosen)};
  TotalCostAmount = {.Value = float(chosen * _data->GetProductCost()), .SetImmediate = true};
  PlusButtonEnabled = chosen < maximum;
  MinusButtonEnabled = chosen > 1;
}
void MultiPurchasePopupViewModel::HandleAmount(float amount) {
  if (_data && int32_t(amount) != SliderValue) Choose(int32_t(amount));
}
void MultiPurchasePopupViewModel::OnPointerDownHandleCallback() {
  ForceHideBalloon = false;
  ShowValueBalloon = true;
}

void MultiPurchasePopupViewModel::OnPurchaseClicked() {
  ClosePopup();
  Buy(_data, SliderValue);
}
void MultiPurchasePopupViewModel::ClosePopup() { Quib::ClosePopup(*this); }

}  // namespace Quib
