#include "source/Features/Rewards/Purchased/StorePurchasedCharacterPromotionViewModel.h"

#include "source/Game/Catalogue/Models/GICharacter.h"

namespace Quib {

DESCRIBE(StorePurchasedCharacterPromotionViewModel, PromotionCardViewModel);

void StorePurchasedCharacterPromotionViewModel::SetData(const Engine::Any& data) {
  PromotionCardViewModel::SetData(data);
  _purchase = data.TryShare<StorePurchasedCharacterPromotionData>();
}
void StorePurchasedCharacterPromotionViewModel::OnShow() {
  PromotionCardViewModel::OnShow();
  if (_purchase) ShowPromotion(_purchase->Character, _purchase->Amount, _purchase->Rarity, _purchase->IsUnlocked);
}

}  // namespace Quib
