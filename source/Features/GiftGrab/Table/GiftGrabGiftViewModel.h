#pragma once

#include "source/Common/Bindings/Indexed2DValue.h"
#include "source/Common/ViewModels/InitializableViewModel.h"
#include "source/Game/Catalogue/Models/GICharacter.h"
#include "source/Game/Catalogue/RewardIconContext.h"

namespace Quib {

class GIItemDropEntity;
class GiftGrabPackageShaderItemsBypass;
struct GiftGrabStage;

// Shows the gift of a card. On jackpot stages most gifts are wrapped; the paper depends on their rarity.
class GiftGrabGiftViewModel : public InitializableViewModel {
 public:
  PropertyBinding<std::shared_ptr<GICharacter>> CharacterGameItem;  // the character of a gift of pieces
  PropertyBinding<Indexed2DValue> TazoIndex;
  PropertyBinding<bool> IsCharacter, IsPackedCharacter, IsPackedMaterial;
  PropertyBinding<bool> IsUnknown;  // the catalogue lacks the item, as a newer server may give it
  PropertyBinding<float> CharacterPieceRarity, MaterialRarity;

 protected:
  RewardIconContext ShowGift(const GIItemDropEntity& gift, const GiftGrabStage* stage);  // returns what the icon shows
  void ShowNoGift();

 private:
  Engine::Ref<GiftGrabPackageShaderItemsBypass> _packageShaderItemsBypass;  // null: all gifts are wrapped
  DESCRIBED(GiftGrabGiftViewModel)
};

}  // namespace Quib
