#pragma once

#include "source/Common/Bindings/Indexed2DValue.h"
#include "source/Common/ViewModels/InitializableViewModel.h"
#include "source/Game/Catalogue/Models/GICharacter.h"
#include "source/Game/Catalogue/RewardIconContext.h"

namespace Quib {

class GIItemDropEntity;
class GiftGrabPackageShaderItemsBypass;
struct GiftGrabStage;

// Shows what a card has held. On the stages with a jackpot most gifts are wrapped, by how rare they are.
class GiftGrabGiftViewModel : public InitializableViewModel {
 public:
  PropertyBinding<std::shared_ptr<GICharacter>> CharacterGameItem;  // whose pieces they are
  PropertyBinding<Indexed2DValue> TazoIndex;
  PropertyBinding<bool> IsCharacter, IsPackedCharacter, IsPackedMaterial;
  PropertyBinding<float> CharacterPieceRarity, MaterialRarity;

 protected:
  RewardIconContext ShowGift(const GIItemDropEntity& gift, const GiftGrabStage* stage);  // what its icon shows
  void ShowNoGift();

 private:
  Engine::Ref<GiftGrabPackageShaderItemsBypass> _packageShaderItemsBypass;  // none: all are wrapped
  DESCRIBED(GiftGrabGiftViewModel)
};

}  // namespace Quib
