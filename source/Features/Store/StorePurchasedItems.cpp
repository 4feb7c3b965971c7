#include "source/Features/Store/StorePurchasedItems.h"

#include <algorithm>

#include "source/Game/Catalogue/Models/GICharacter.h"

namespace Quib {

StorePurchasedCharacterPromotionData::StorePurchasedCharacterPromotionData(std::shared_ptr<GICharacter> character,
                                                                           int32_t amount, bool isUnlocked)
    : BaseStorePurchaseCharacterData(std::move(character), amount), IsUnlocked(isUnlocked) {
  Rarity = amount > 6 ? 2 : amount > 4 ? 1 : 0;
}

StorePurchasedItemGroupData::StorePurchasedItemGroupData(std::string purchasedItemName, bool hasSpecialReveal,
                                                         CharacterList characters, MaterialList materials,
                                                         std::string rewardId, std::string rewardHashReference,
                                                         std::string productId,
                                                         MaterialList duplicatedPromotionMaterials)
    : PurchasedItemName(std::move(purchasedItemName)),
      RewardId(std::move(rewardId)),
      RewardHashReference(std::move(rewardHashReference)),
      ProductId(std::move(productId)),
      Materials(std::move(materials)),
      DuplicatedPromotionMaterials(std::move(duplicatedPromotionMaterials)),
      _characters(std::move(characters)) {
  SetSpecialReveal(hasSpecialReveal);
  RemoveDuplicateCharacters();
  std::ranges::stable_sort(_characters, {}, &BaseStorePurchaseCharacterData::Rarity);
}

void StorePurchasedItemGroupData::SetSpecialReveal(bool hasSpecialReveal) {
  for (const auto& character : _characters) character->HasSpecialReveal = hasSpecialReveal;
}

bool StorePurchasedItemGroupData::Has(GameItemType type) const {
  return std::ranges::any_of(_characters, [&](const auto& character) { return character->GameItemType() == type; });
}

// Adds up pieces of the same character that follow each other, but only in pairs.
void StorePurchasedItemGroupData::RemoveDuplicateCharacters() {
  auto areSamePieces = [](const BaseStorePurchaseCharacterData& a, const BaseStorePurchaseCharacterData& b) {
    return a.GameItemType() == GameItemType::CharacterPiece && b.GameItemType() == GameItemType::CharacterPiece &&
           a.Character && b.Character && a.Character->Id() == b.Character->Id();
  };
  for (size_t i = 0; i + 1 < _characters.size(); ++i) {
    if (!areSamePieces(*_characters[i], *_characters[i + 1])) continue;
    _characters[i]->Amount += _characters[i + 1]->Amount;
    _characters.erase(_characters.begin() + std::ptrdiff_t(i) + 1);
  }
}

}  // namespace Quib
