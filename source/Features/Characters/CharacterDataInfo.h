#pragma once

#include <memory>
#include <span>

#include "engine/core/Callback.h"
#include "engine/core/Type.h"
#include "source/Battle/Model/CharacterStarsData.h"
#include "source/Battle/Score/CharacterRestrictions.h"
#include "source/Game/Catalogue/Models/RecipeIngredient.h"

namespace Quib {

namespace Client {
struct TGenericIngredient;
}
class GameItemFacade;
class GICharacter;
class GICharacterAttributeData;
class GICharacterPiece;
class GIExperience;
class GIPotion;
class GIRecipeCharacterEvolution;
class GIRecipeUnlockCharacter;
class GIRecipeUpgradeCharacterQuality;
class GIRegion;
class InventoryFacade;
class MaterialRequirementModel;
class PlayerCharacterAttributeData;
class PlayerItemCharacter;
class StoreLinkFacade;
struct CharacterCollaborators;
struct CharacterProgress;

// The meaning of a new promotion for the player, depending on what the player already owns.
ENUM(ECharacterPromotionAcquisitionState, NEW = 0, UPGRADE = 1, DUPLICATE = 2);

// The price of experience on a level.
struct MultiplierAndExperience {
  int32_t ExperiencePerLevel = 0;  // experience to reach the next level
  float Multiplier = 0;            // gold for each point of experience
};

// A character from the player's point of view: its data, its progress, and what the next step takes. There is one
// object for each character of the catalogue. Its functions read the player's current items.
class CharacterDataInfo : public Engine::Object,
                          public Battle::IRestrictedCharacter,
                          public std::enable_shared_from_this<CharacterDataInfo> {
 public:
  struct UpgradeRecipesStruct {  // null or empty: the character can't do it
    std::shared_ptr<GIRecipeUnlockCharacter> Unlock;
    std::vector<std::shared_ptr<GIRecipeUpgradeCharacterQuality>> Quality;  // the lowest target first
    std::shared_ptr<GIRecipeCharacterEvolution> Evolution;
  };
  const std::shared_ptr<GICharacter> GameItem;
  std::shared_ptr<GICharacterPiece> GICharPieces;  // null: the character has no pieces
  std::shared_ptr<GIExperience> Experience;
  std::shared_ptr<GIRegion> RegionData;  // null: the character belongs to no region
  UpgradeRecipesStruct UpgradeRecipes;
  bool Flagged = false;  // recommended in the list that was filled last

  CharacterDataInfo(std::shared_ptr<GICharacter> gameItem, std::shared_ptr<const CharacterCollaborators> collaborators);

  // ---- Progress. A character that the player doesn't own is at the start

  std::shared_ptr<PlayerItemCharacter> PlayerItem() const;  // null: the player doesn't own the character
  bool Unlocked() const { return PlayerItem() != nullptr; }
  const std::string& GameItemId() const override;
  int32_t Level() const override;
  int32_t Quality() const override;  // the rank
  int32_t Evolution() const override;
  int32_t MaxEvolution() const;
  int32_t CharacterMaxLevel() const;
  bool IsUncollectableForPlayer() const;  // the player can't get the character, and it isn't listed
  bool IsSourceable() const;              // idle missions may use the character
  std::string GetFamilyName() const;      // the name of the character whose variant this one is

  // ---- Pieces, rank

  int32_t Pieces() const;
  int32_t PiecesNeeded() const;  // all that the next step takes; -1: there is no next step
  int32_t GetRemainingPieces() const { return PiecesNeeded(); }
  int32_t PiecesToUnlock() const;
  int32_t PiecesToUpgradeQuality() const;  // -1: there is no higher rank
  float GetRankUpPercentage() const;       // 1: there are enough pieces; -1: there is no higher rank
  bool CanUnlock() const;                  // false without a recipe
  bool HasEnoughPiecesToUpgrade() const;
  bool CanUpgradeQuality() const;  // the pieces suffice for the next rank, all ingredients for one of the ranks
  bool AllIngredients(std::span<const RecipeIngredient> ingredients) const;  // whether the player has them
  int32_t GoldToUpgradeQuality() const;                                      // -1: there is no higher rank
  const std::shared_ptr<GIRecipeUnlockCharacter>& GetUnlockRecipe() const { return UpgradeRecipes.Unlock; }
  bool UpgradeQuality();  // true: a request was sent. If a currency is missing, a screen shows where to get it

  // ---- Evolution

  // Returns the ingredients for reaching `evoLevel`.
  const std::vector<Client::TGenericIngredient>& GetEvolutionIngredients(int32_t evoLevel) const;
  std::vector<std::shared_ptr<MaterialRequirementModel>> GetEvolutionMaterialRequirementModels(
      int32_t evoLevel, const Engine::Ref<InventoryFacade>& inventoryFacade,
      const Engine::Ref<StoreLinkFacade>& storeLinkFacade, const Engine::Ref<GameItemFacade>& gameItemFacade) const;
  bool CanEvolve() const;
  bool Evolve();  // true: a request was sent

  // ---- Experience

  using Costs = std::vector<MultiplierAndExperience>;  // by level
  int32_t GetLevelMaxXp(int32_t level) const;          // the experience that ends the level; -1: there is no such level
  int32_t GetLevelFromExperienceAndStartingLevel(int32_t xp, int32_t level, int32_t& xpLeftOver) const;
  int32_t GetCharacterXpCap() const;
  int32_t GetCostForXpUpgrade(int32_t totalXp) const;  // gold
  static int32_t GetCostForXpUpgrade(int32_t totalXp, int32_t currentLevelXp, int32_t currentLevel, int32_t maxLevel,
                                     const Costs& costs);
  int32_t GetMaxXpUpgradeWithGold(int32_t gold, int32_t maxXp) const;
  static float ClampMultiplier(double multiplier);  // rounds up to five decimals
  // True: a request was sent; otherwise `callback` isn't called. If gold is missing, a screen shows where to get it.
  bool UseXpPotions(const std::vector<std::shared_ptr<GIPotion>>& potions,
                    Engine::Callback<void(bool isDone)> callback);

  // ---- Stars, promotions

  Battle::CharacterStarsData Stars() const;
  Battle::CharacterStarsData GetStarsFromRarity() const;  // of a character that is given as a present
  int32_t ActivePromotionLevel() const;
  int32_t PromotionOwned() const;               // the highest one
  int32_t PromotionBuffing() const;             // the active levels that count: no more than there are stars
  int32_t AvailableBuffPromotionLevel() const;  // the same for the highest promotion
  bool CanPromoteCharacter() const;
  bool IsPromotionReady() const;  // a higher promotion than the active one is owned
  void UpdateOwnedPromotionLevel(int32_t promotionLevel);
  void ActivatePromotion();
  void UpdateOldOwnedPromotionLevel();  // the player has seen the latest promotion
  ECharacterPromotionAcquisitionState GetAcquisitionState(int32_t dropLevel) const;
  int32_t GetConvertedLevel(ECharacterPromotionAcquisitionState acquisitionState, int32_t dropLevel) const;

  // ---- Strength, including boosts and gadgets

  // For an owned character, returns the same object until the server replaces the player's item.
  std::shared_ptr<GICharacterAttributeData> GetAttributes();
  std::shared_ptr<PlayerCharacterAttributeData> GetPlayerAttributes();  // null: the player doesn't own the character
  std::shared_ptr<GICharacterAttributeData> CreateCharacterAttributeData(int32_t level, int32_t quality,
                                                                         int32_t evolution,
                                                                         int32_t activePromotionLevel,
                                                                         int32_t ownedPromotionLevel) const;

 private:
  std::shared_ptr<GIRecipeUpgradeCharacterQuality> NextQuality() const;  // null: there is no higher rank
  int32_t PiecesAmong(std::span<const RecipeIngredient> ingredients, int32_t otherwise) const;
  Battle::CharacterStarsData StarsOfRank(int32_t rank) const;
  const std::vector<int32_t>& Curve() const;
  Costs ExperienceCosts() const;
  int32_t CurrentLevelExperience() const;
  void ApplyBoosts(GICharacterAttributeData& attributes) const;

  std::shared_ptr<const CharacterCollaborators> _collaborators;
  std::shared_ptr<PlayerCharacterAttributeData> _attributes;
  int32_t _ownedPromotionLevel;     // as sent by the server
  int32_t _oldOwnedPromotionLevel;  // before the latest promotion
};

}  // namespace Quib
