// Ranks and evolutions of characters. Pieces that a fully upgraded character no longer needs become atoms of its
// region.

#include <algorithm>

#include "app/samples/server/Catalogue.h"
#include "app/samples/server/Inventory.h"
#include "protocol/envelope.h"
#include "protocol/player_characters.h"
#include "protocol/recipe_requests.h"
#include "protocol/recipe_responses.h"
#include "protocol/tune_ups.h"

namespace Quib::Samples {

using namespace Client;
using enum TECustomErrorType;

static constexpr int16_t _atomsPerPiece = 2;
static constexpr int32_t _lastQuality = 29;

static const TListModelsResponse& Models(Visit& visit) { return visit.World.Of<Catalogue>().Models; }

static TPlayerCharacter& Character(Visit& visit, const std::string& id) {
  auto& characters = visit.Player().Of<Inventory>().Items.PlayerCharacterListResponse->PlayerCharacterList;
  const auto character = std::ranges::find_if(characters, [&](const auto& one) { return one.ItemId == id; });
  if (character == characters.end()) Visit::Refuse(ERROR_RECIPE_PLAYER_ITEM_NOT_FOUND, id);
  return *character;
}
static void Tell(Visit& visit, const TPlayerCharacter& character) {
  visit.Changes.ModifiedPlayerModels->PlayerCharacterListResponse->PlayerCharacterList = {character};
}

static void RaiseQuality(const TUpgradeCharacterQualityRecipeRequest& asked, Visit& visit) {
  const auto& recipe =
      RecipeFor(Models(visit).UpgradeCharacterQualityRecipeListResponse->UpgradeCharacterQualityRecipeList,
                asked.RecipeId, asked.CharacterId);
  TPlayerCharacter& character = Character(visit, asked.CharacterId);
  if (character.Quality < recipe.StartingQuality || character.Quality >= recipe.TargetQuality) {
    Visit::Refuse(ERROR_RECIPE_NOT_APPLICABLE, asked.RecipeId);
  }
  Pay(visit, recipe.Ingredients, "piece_" + asked.CharacterId);
  character.Quality = recipe.TargetQuality;
  Tell(visit, character);
}
static const Answer _quality("/recipe/processUpgradeCharacterQualityRecipe", &RaiseQuality);

// Returns the item that a generic item stands for. It may differ by character.
static std::string ItemFor(Visit& visit, const std::string& genericItem, const std::string& characterId) {
  for (const TGenericItem& item : Models(visit).GenericItemListResponse->GenericItemList) {
    if (item.Id != genericItem) continue;
    for (const auto& own : item.GenericItemOverrideList) {
      const std::vector<std::string>& characters = own.ApplicableToReferences;
      if (std::ranges::count(characters, characterId) > 0) return own.OverrideItemReference;
    }
    return item.DefaultItemReference;
  }
  Visit::Refuse(ERROR_RECIPE_ITEM_NOT_FOUND, genericItem);
}

// Evolves a character. The first evolution unlocks the feature of advanced tune-ups.
static void Evolve(const TUpgradeCharacterEvolutionRecipeRequest& asked, TProcessRecipeResponse& told, Visit& visit) {
  const auto& recipe =
      RecipeFor(Models(visit).UpgradeCharacterEvolutionRecipeListResponse->UpgradeCharacterEvolutionRecipeList,
                asked.RecipeId, asked.CharacterId);
  TPlayerCharacter& character = Character(visit, asked.CharacterId);
  const SortedMap<int32_t, std::vector<TGenericIngredient>>& prices = recipe.EvolutionIngredientMap;
  const auto price = prices.find(character.Evolution + 1);
  if (price == prices.end()) Visit::Refuse(ERROR_RECIPE_NOT_APPLICABLE, asked.CharacterId);
  std::vector<TRecipeIngredient> parts;
  for (const auto& part : price->second) {
    TRecipeIngredient& item = parts.emplace_back();
    item.ItemId = ItemFor(visit, part.GenericItemReference, asked.CharacterId);
    item.Amount = part.GenericItemAmount;
  }
  Pay(visit, parts);
  character.Evolution = character.Evolution + 1;
  Tell(visit, character);
  if (character.Evolution == 2) told.ItemDrops.emplace_back().ItemId = AdvancedTuneUps;
}
static const Answer _evolve("/recipe/processUpgradeCharacterEvolutionRecipe", &Evolve);

// ---- Atoms

static void TellConfig(TGetAdvancedTuneUpsConfigResponse& told, Visit& visit) {
  told.MinEvolution = int16_t(2);
  told.AtomMaterials = {"atom_north", "atom_south"};
  for (const TCharacterPiece& piece : Models(visit).CharacterPieceListResponse->CharacterPieceList) {
    told.AtomMultipliersPerCharacterPiece[piece.Id] = _atomsPerPiece;
  }
}
static const Answer _config("/advancedTuneUps/getConfig", &TellConfig);

static void CollectAtoms(Visit& visit) {
  bool isCollected = false;
  for (const TCharacter& character : Models(visit).CharacterListResponse->CharacterList) {
    const std::string piece = "piece_" + character.Id;
    const int32_t pieces = AmountOf(visit, piece);
    const auto& owned = visit.Player().Of<Inventory>().Items.PlayerCharacterListResponse->PlayerCharacterList;
    const bool isDone = std::ranges::any_of(
        owned, [&](const auto& one) { return one.ItemId == character.Id && one.Quality >= _lastQuality; });
    if (!isDone || pieces == 0) continue;
    Take(visit, piece, pieces);
    const std::vector<std::string>& regions = character.RelatedRegionList;
    Give(visit, "atom_" + regions.at(0).substr(std::string("region_").size()), pieces * _atomsPerPiece);
    isCollected = true;
  }
  if (!isCollected) Visit::Refuse(TECustomErrorType::ERROR_ADVANCED_TUNE_UPS_NOT_ENOUGH_CHARACTER_PIECES);
}
static const Answer _collect("/advancedTuneUps/collectAtoms", &CollectAtoms);

}  // namespace Quib::Samples
