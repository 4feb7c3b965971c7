#pragma once

#include "source/Common/Bindings/RollingValueBinding.h"
#include "source/Common/Bindings/SliderBinding.h"
#include "source/Common/ViewModels/ViewModelOf.h"
#include "source/Features/Store/StoreProductViewData.h"

namespace Quib {

class GIModel;

// Asks how many of a card's product the player wants to buy at once.
class MultiPurchasePopupViewModel : public ViewModelOf<StoreProductViewData> {
 public:
  PropertyBinding<std::string> ProductName, RemainingPurchases;
  PropertyBinding<bool> HasInfinitePurchases;
  PropertyBinding<std::shared_ptr<StoreProductViewData>> ProductIcon;  // for a ProductPictureBinding
  PropertyBinding<std::string> ProductIconUrl;                         // outside of the content

  PropertyBinding<SliderMinMaxValue> SliderRange;
  PropertyBinding<int32_t> SliderValue, MaxPossibleAutoPurchases;
  PropertyBinding<bool> PlusButtonEnabled, MinusButtonEnabled;
  // The number above the slider's handle, which is hidden until the player touches the slider.
  PropertyBinding<bool> ShowValueBalloon, ForceHideBalloon;

  PropertyBinding<std::shared_ptr<GIModel>> CostIcon;
  PropertyBinding<RollingValueContext> TotalCostAmount;

  void SetData(const Engine::Any& data) override;
  void OnShow() override;
  void HandleAmount(float amount);
  void IncrementSliderValue() { Choose(SliderValue + 1); }
  void DecrementSliderValue() { Choose(SliderValue - 1); }
  void OnPointerDownHandleCallback();
  void OnPointerUpHandleCallback() { ShowValueBalloon = false; }
  void OnPurchaseClicked();
  void ClosePopup();

 private:
  void Choose(int32_t amount);
  DESCRIBED(MultiPurchasePopupViewModel)
};

}  // namespace Quib
