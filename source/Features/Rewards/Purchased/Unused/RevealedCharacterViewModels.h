#pragma once

#include "source/Features/Rewards/Screen/CharacterPiecesViewModel.h"
#include "source/Features/Rewards/Screen/PromotionCardViewModels.h"
#include "source/Features/Store/StorePurchasedItems.h"

namespace Engine {
struct UiRect;
}

namespace Quib {

class StorePurchasedCharacterViewModel : public CharacterPiecesViewModel {
 public:
  PropertyBinding<bool> HasSpecialReveal;

  void SetData(const Engine::Any& data) override;  // a StorePurchasedCharacterData
  void OnHide() override;
  void OnClick(Engine::Ref<Engine::UiRect> clickedRect);

 private:
  void HandleRevealing(Engine::Ref<Engine::SceneObject> lookupObject);
  void HandleSkipped();
  void Forget();

  std::shared_ptr<StorePurchasedCharacterData> _purchase;
  bool _isRevealed = false;
  DESCRIBED(StorePurchasedCharacterViewModel)
};

// A promotion that comes in once it is revealed.
class StorePurchasedCharacterPromotionAnimatedViewModel : public AnimatedPromotionViewModel {
 public:
  void SetData(const Engine::Any& data) override;
  void OnShow() override;
  void OnHide() override;

 private:
  void HandleRevealing(Engine::Ref<Engine::SceneObject> lookupObject);
  void HandleSkipped() { Skip(); }
  void Forget();

  std::shared_ptr<StorePurchasedCharacterPromotionData> _purchase;
  DESCRIBED(StorePurchasedCharacterPromotionAnimatedViewModel)
};

}  // namespace Quib
