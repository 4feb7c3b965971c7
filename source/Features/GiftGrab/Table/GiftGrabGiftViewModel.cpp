#include "source/Features/GiftGrab/Table/GiftGrabGiftViewModel.h"

#include "source/Features/Characters/CharacterFacade.h"
#include "source/Features/GiftGrab/GiftGrabConfig.h"
#include "source/Features/GiftGrab/Table/GiftGrabAssets.h"
#include "source/Game/Catalogue/GameItemFacade.h"
#include "source/Game/Catalogue/Models/GICharacterPiece.h"
#include "source/Game/Catalogue/Models/GIItemDropEntity.h"
#include "source/Game/Catalogue/Models/GIResources.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

DESCRIBE(GiftGrabGiftViewModel, InitializableViewModel, CharacterGameItem, TazoIndex, IsCharacter, IsPackedCharacter,
         IsPackedMaterial, IsUnknown, CharacterPieceRarity, MaterialRarity, _packageShaderItemsBypass);

void GiftGrabGiftViewModel::ShowNoGift() { IsCharacter = IsPackedCharacter = IsPackedMaterial = IsUnknown = false; }

RewardIconContext GiftGrabGiftViewModel::ShowGift(const GIItemDropEntity& gift, const GiftGrabStage* stage) {
  const auto item = The<GameItemFacade>()->GetModelById(gift.ItemId);
  const auto* piece = dynamic_cast<const GICharacterPiece*>(item.get());
  const auto* material = dynamic_cast<const GIMaterial*>(item.get());
  const bool isNeverPacked = _packageShaderItemsBypass && _packageShaderItemsBypass->ContainItem(gift.ItemId);
  const bool isPacked = stage && stage->IsJackpotOrSuperJackpot() && !isNeverPacked;
  CharacterGameItem = piece ? The<GameItemFacade>()->GetGameItemById<GICharacter>(piece->CharacterId()) : nullptr;
  TazoIndex = The<CharacterFacade>()->GetTazoIndexByCharacterPieceId(gift.ItemId, 1);
  IsCharacter = piece && !isPacked;
  IsPackedCharacter = piece && isPacked;
  IsPackedMaterial = material && isPacked;
  IsUnknown = !item;
  CharacterPieceRarity = piece ? piece->GetQualifierValue() : 0;
  MaterialRarity = material ? material->GetQualifierValue() : 0;
  const bool isSpecial = isPacked && !piece && !material;
  return {item, isSpecial ? AssetFacade::EIconType::Special : AssetFacade::EIconType::Regular};
}

}  // namespace Quib
