#pragma once

#include "source/Common/Bindings/Indexed2DValue.h"
#include "source/Features/Rewards/GadgetLook.h"
#include "source/Features/Rewards/Screen/BaseRewardAmountViewModel.h"

namespace Engine {
struct UiRect;
}

namespace Quib {

class StorePurchasedMaterialData;

// An item or a gadget that a purchase has brought. Once it is revealed a tap explains it.
class StorePurchasedMaterialViewModel : public BaseRewardAmountViewModel {
 public:
  PropertyBinding<std::shared_ptr<GIModel>> MaterialIcon;
  PropertyBinding<bool> HighlightMaterial;  // the player is looking for this item
  PropertyBinding<bool> IsCharacter;
  PropertyBinding<Indexed2DValue> TazoIndex;  // the look of the character's disc
  PropertyBinding<bool> IsGadget;
  PropertyBinding<std::string> GadgetSetIconPath;
  PropertyBinding<Engine::Ref<Engine::Sprite>> RarityFrame, PrimaryStatIcon;
  PropertyBinding<int32_t> Level;

  void SetData(const Engine::Any& data) override;  // a StorePurchasedMaterialData
  void OnShow() override;
  void OnHide() override;
  void OnClick(Engine::Ref<Engine::UiRect> clickedRect);

 private:
  void HandleRevealing();
  void HandleLook();
  void Forget();

  std::shared_ptr<StorePurchasedMaterialData> _purchase;
  GadgetLook _look;
  bool _isRevealed = false;
  DESCRIBED(StorePurchasedMaterialViewModel)
};

}  // namespace Quib
