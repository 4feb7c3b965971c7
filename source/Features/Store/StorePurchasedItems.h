#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/core/Callback.h"
#include "source/Game/Catalogue/Models/GameItemEnumerations.h"

namespace Engine {
struct SceneObject;
}

// What a purchase or a claim has brought, in the form in which it is shown to the player.
namespace Quib {

class GICharacter;
class GIModel;
class PlayerItemDropAsync;

// A character of whom the player has received something.
class BaseStorePurchaseCharacterData : public Engine::Object {
 public:
  int32_t Rarity = 0;  // less rare ones come first
  bool HasSpecialReveal = false;
  Engine::Event<> RevealSkipped;
  // Raised with the character's figure, to which the view moves.
  Engine::Event<Engine::Ref<Engine::SceneObject>> CharacterRevealing;
  const std::shared_ptr<GICharacter> Character;
  int32_t Amount = 0;  // of pieces, or the level of the promotion

  virtual Quib::GameItemType GameItemType() const = 0;
  void OnSkip() { RevealSkipped.Raise(); }
  void OnCharacterRevealing(Engine::Ref<Engine::SceneObject> lookupObject) { CharacterRevealing.Raise(lookupObject); }

 protected:
  BaseStorePurchaseCharacterData(std::shared_ptr<GICharacter> character, int32_t amount)
      : Character(std::move(character)), Amount(amount) {}
};

// The player's progress with the pieces of a character.
struct CharacterPiecesProgress {
  std::string CharacterName;
  int32_t PiecesOwned = 0, PiecesRequired = 0;                 // PiecesRequired: for the character's next step
  std::string PiecesRequiredMessage, UnlockOrActivateMessage;  // "": there are not enough pieces yet
  int32_t StartCount = -1, EndCount = -1;  // the screen counts from the one to the other; -1: use the amounts above

  bool HasStartCountPieces() const { return StartCount >= 0; }
  bool HasEndCountPieces() const { return EndCount >= 0; }
  int32_t EndCountPieces() const { return HasEndCountPieces() ? EndCount : PiecesOwned; }
};

class StorePurchasedCharacterData : public BaseStorePurchaseCharacterData, public CharacterPiecesProgress {
 public:
  StorePurchasedCharacterData(std::shared_ptr<GICharacter> character, int32_t amount)
      : BaseStorePurchaseCharacterData(std::move(character), amount) {}
  Quib::GameItemType GameItemType() const override { return Quib::GameItemType::CharacterPiece; }
  int32_t StartCountPieces() const { return HasStartCountPieces() ? StartCount : Amount; }
};

class StorePurchasedCharacterPromotionData : public BaseStorePurchaseCharacterData {
 public:
  const bool IsUnlocked;  // the player has the character

  StorePurchasedCharacterPromotionData(std::shared_ptr<GICharacter> character, int32_t amount, bool isUnlocked);
  Quib::GameItemType GameItemType() const override { return Quib::GameItemType::CharacterPromotion; }
};

class StorePurchasedMaterialData : public Engine::Object {
 public:
  Engine::Event<> MaterialRevealing;
  const std::shared_ptr<GIModel> MaterialGameItem;
  const int32_t Amount;
  const bool IgnoreQuantityCap;
  const std::shared_ptr<Quib::PlayerItemDropAsync> PlayerItemDropAsync;  // only for a gadget

  StorePurchasedMaterialData(std::shared_ptr<GIModel> item, int32_t amount, bool ignoreQuantityCap,
                             std::shared_ptr<Quib::PlayerItemDropAsync> playerItemDropAsync = nullptr)
      : MaterialGameItem(std::move(item)),
        Amount(amount),
        IgnoreQuantityCap(ignoreQuantityCap),
        PlayerItemDropAsync(std::move(playerItemDropAsync)) {}
  void OnMaterialRevealing() { MaterialRevealing.Raise(); }
};

class StorePurchasedItemGroupData : public Engine::Object {
 public:
  using CharacterList = std::vector<std::shared_ptr<BaseStorePurchaseCharacterData>>;
  using MaterialList = std::vector<std::shared_ptr<StorePurchasedMaterialData>>;

  const std::string PurchasedItemName;  // the title, in the player's language
  const std::string RewardId, RewardHashReference, ProductId;
  MaterialList Materials;
  MaterialList DuplicatedPromotionMaterials;  // what the player gets instead of promotions that the player already had

  StorePurchasedItemGroupData(std::string purchasedItemName, bool hasSpecialReveal, CharacterList characters,
                              MaterialList materials, std::string rewardId, std::string rewardHashReference,
                              std::string productId, MaterialList duplicatedPromotionMaterials);
  const CharacterList& Characters() const { return _characters; }  // less rare ones first
  bool HasCharacterPromotions() const { return Has(GameItemType::CharacterPromotion); }
  bool HasCharacterPieces() const { return Has(GameItemType::CharacterPiece); }
  void SetSpecialReveal(bool hasSpecialReveal);

 private:
  void RemoveDuplicateCharacters();
  bool Has(GameItemType type) const;

  CharacterList _characters;
};

struct StorePurchasedItemGroupDataAndCallback {
  std::shared_ptr<StorePurchasedItemGroupData> StorePurchasedCharacterData;
  Engine::Callback<void()> RewardsProcessed;  // called as soon as the player has seen the goods
};

}  // namespace Quib
