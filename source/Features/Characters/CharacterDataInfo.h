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
class ResourceSearchFacade;
class StoreLinkFacade;
struct CharacterCollaborators;
struct CharacterProgress;

// What a promotion is to the player who gets it.
ENUM(ECharacterPromotionAcquisitionState, NEW = 0, UPGRADE = 1, DUPLICATE = 2);

// What experience costs on one level.
struct MultiplierAndExperience {
  int32_t ExperiencePerLevel = 0;  // to the next level
  float Multiplier = 0;            // gold for a point
};

// A character as the player sees him: what he is, how far he has come, and what the next step takes. There is one for
// each character of the catalogue, and all that it says is so now.
class CharacterDataInfo : public Engine::Object,
                          public Battle::IRestrictedCharacter,
                          public std::enable_shared_from_this<CharacterDataInfo> {
 public:
  struct UpgradeRecipesStruct {  // none: the character can't
    std::shared_ptr<GIRecipeUnlockCharacter> Unlock;
    std::vector<std::shared_ptr<GIRecipeUpgradeCharacterQuality>> Quality;  // the lowest target first
    std::shared_ptr<GIRecipeCharacterEvolution> Evolution;
  };
  const std::shared_ptr<GICharacter> GameItem;
  std::shared_ptr<GICharacterPiece> GICharPieces;  // none: the character has no pieces
  std::shared_ptr<GIExperience> Experience;
  std::shared_ptr<GIRegion> RegionData;  // none: the character is of no region
  UpgradeRecipesStruct UpgradeRecipes;
  bool Flagged = false;  // the list that he was put into last marks him as recommended

  CharacterDataInfo(std::shared_ptr<GICharacter> gameItem, std::shared_ptr<const CharacterCollaborators> collaborators);

  // ---- How far he has come; whom the player doesn't own is at the start

  std::shared_ptr<PlayerItemCharacter> PlayerItem() const;  // none: not owned
  bool Unlocked() const { return PlayerItem() != nullptr; }
  const std::string& GameItemId() const override;
  int32_t Level() const override;
  int32_t Quality() const override;  // his rank
  int32_t Evolution() const override;
  int32_t MaxEvolution() const;
  int32_t CharacterMaxLevel() const;
  bool IsUncollectableForPlayer() const;  // and not to be shown
  bool IsSourceable() const;              // idle missions may take him
  std::string GetFamilyName() const;      // the character of whom he is a variant

  // ---- Pieces, rank

  int32_t Pieces() const;
  int32_t PiecesNeeded() const;  // in all, for the next step; -1: there is no such step
  int32_t GetRemainingPieces() const { return PiecesNeeded(); }
  int32_t PiecesToUnlock() const;
  int32_t PiecesToUpgradeQuality() const;  // -1: he can't rise
  float GetRankUpPercentage() const;       // 1: all are there; -1: he can't rise
  bool CanUnlock() const;                  // never without a recipe
  bool HasEnoughPiecesToUpgrade() const;
  bool CanUpgradeQuality() const;
  bool AllIngredients(std::span<const RecipeIngredient> ingredients) const;  // the player has them
  int32_t GoldToUpgradeQuality() const;                                      // -1: he can't rise
  const std::shared_ptr<GIRecipeUnlockCharacter>& GetUnlockRecipe() const { return UpgradeRecipes.Unlock; }
  bool UpgradeQuality();  // whether the server is asked; else the player is led to what he lacks

  // ---- Evolution

  const std::vector<Client::TGenericIngredient>& GetEvolutionIngredients(int32_t evoLevel) const;  // to reach it
  std::vector<std::shared_ptr<MaterialRequirementModel>> GetEvolutionMaterialRequirementModels(
      int32_t evoLevel, const Engine::Ref<ResourceSearchFacade>& resourceSearchFacade,
      const Engine::Ref<InventoryFacade>& inventoryFacade, const Engine::Ref<StoreLinkFacade>& storeLinkFacade,
      const Engine::Ref<GameItemFacade>& gameItemFacade) const;
  bool CanEvolve() const;
  bool Evolve();  // whether the server is asked

  // ---- Experience

  using Costs = std::vector<MultiplierAndExperience>;  // by level
  int32_t GetLevelMaxXp(int32_t level) const;  // what a character needs to leave the level; -1: there is no such level
  int32_t GetLevelFromExperienceAndStartingLevel(int32_t xp, int32_t level, int32_t& xpLeftOver) const;
  int32_t GetCharacterXpCap() const;
  int32_t GetCostForXpUpgrade(int32_t totalXp) const;  // in gold
  static int32_t GetCostForXpUpgrade(int32_t totalXp, int32_t currentLevelXp, int32_t currentLevel, int32_t maxLevel,
                                     const Costs& costs);
  int32_t GetMaxXpUpgradeWithGold(int32_t gold, int32_t maxXp) const;
  static float ClampMultiplier(double multiplier);  // up to the next fifth decimal
  // Whether the server is asked. Else the player lacks gold, is led to the store, and nobody is called back.
  bool UseXpPotions(const std::vector<std::shared_ptr<GIPotion>>& potions,
                    Engine::Callback<void(bool isDone)> callback);

  // ---- Stars, promotions

  Battle::CharacterStarsData Stars() const;
  Battle::CharacterStarsData GetStarsFromRarity() const;  // with which the character is given away
  int32_t ActivePromotionLevel() const;
  int32_t PromotionOwned() const;               // the highest one
  int32_t PromotionBuffing() const;             // what of the active one counts: no more than he has stars
  int32_t AvailableBuffPromotionLevel() const;  // what of the highest one would
  bool CanPromoteCharacter() const;
  bool IsPromotionReady() const;  // the character owns a higher one than the active one
  void UpdateOwnedPromotionLevel(int32_t promotionLevel);
  void ActivatePromotion();
  void UpdateOldOwnedPromotionLevel();  // the player has seen what he got
  ECharacterPromotionAcquisitionState GetAcquisitionState(int32_t dropLevel) const;
  int32_t GetConvertedLevel(ECharacterPromotionAcquisitionState acquisitionState, int32_t dropLevel) const;

  // ---- Strength, with all that the player has given him

  std::shared_ptr<GICharacterAttributeData> GetAttributes();            // an owned character keeps his for good
  std::shared_ptr<PlayerCharacterAttributeData> GetPlayerAttributes();  // none: not owned
  std::shared_ptr<GICharacterAttributeData> CreateCharacterAttributeData(int32_t level, int32_t quality,
                                                                         int32_t evolution,
                                                                         int32_t activePromotionLevel,
                                                                         int32_t ownedPromotionLevel) const;

 private:
  std::shared_ptr<GIRecipeUpgradeCharacterQuality> NextQuality() const;  // none: the character can't rise
  int32_t PiecesAmong(std::span<const RecipeIngredient> ingredients, int32_t otherwise) const;
  Battle::CharacterStarsData StarsOfRank(int32_t rank) const;
  const std::vector<int32_t>& Curve() const;
  Costs ExperienceCosts() const;
  int32_t CurrentLevelExperience() const;
  void ApplyBoosts(GICharacterAttributeData& attributes) const;

  std::shared_ptr<const CharacterCollaborators> _collaborators;
  std::shared_ptr<PlayerCharacterAttributeData> _attributes;
  int32_t _ownedPromotionLevel;     // as far as the server has told
  int32_t _oldOwnedPromotionLevel;  // before the player got the latest one
};

}  // namespace Quib
