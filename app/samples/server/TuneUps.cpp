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

// GetConfig announces this rate and CollectAtoms pays by it, so the client's preview and the real
// yield agree.
static constexpr int16_t _atomsPerPiece = 2;
// CollectAtoms compares with >=, so this quality itself already counts as finished.
static constexpr int32_t _lastQuality = 29;

static const TListModelsResponse& Models(ServerCall& call) { return call.World.Of<Catalogue>().Models; }

// The result refers to the entry in the player's inventory, so a change made through it is stored
// without a further step. Refuse must not return here, because the end iterator would be
// dereferenced next.
static TPlayerCharacter& Character(ServerCall& call, const std::string& id) {
  auto& characters = call.Player().Of<Inventory>().Items.PlayerCharacterListResponse->PlayerCharacterList;
  const auto character = std::ranges::find_if(characters, [&](const auto& one) { return one.ItemId == id; });
  if (character == characters.end()) ServerCall::Refuse(ERROR_RECIPE_PLAYER_ITEM_NOT_FOUND, id);
  return *character;
}
// Call this after the character has its new values. The list of changes is replaced, not extended,
// so it holds this one character afterwards.
static void ReportChange(ServerCall& call, const TPlayerCharacter& character) {
  call.Changes.ModifiedPlayerModels->PlayerCharacterListResponse->PlayerCharacterList = {character};
}

static void RaiseQuality(const TUpgradeCharacterQualityRecipeRequest& request, ServerCall& call) {
  const auto& recipe =
      RecipeFor(Models(call).UpgradeCharacterQualityRecipeListResponse->UpgradeCharacterQualityRecipeList,
                request.RecipeId, request.CharacterId);
  TPlayerCharacter& character = Character(call, request.CharacterId);
  // The range includes the starting quality but not the target. A recipe from 3 to 6 accepts 3, 4
  // and 5, and refuses 2 and 6, so a recipe can't lower a quality or charge for one already
  // reached.
  if (character.Quality < recipe.StartingQuality || character.Quality >= recipe.TargetQuality) {
    ServerCall::Refuse(ERROR_RECIPE_NOT_APPLICABLE, request.RecipeId);
  }
  // Paying comes after the checks and before the change, so a recipe refused above costs nothing.
  Pay(call, recipe.Ingredients, "piece_" + request.CharacterId);
  character.Quality = recipe.TargetQuality;
  ReportChange(call, character);
}
static const Endpoint _quality("/recipe/processUpgradeCharacterQualityRecipe", &RaiseQuality);

// Returns the item that a generic item stands for. It may differ by character.
static std::string ItemFor(ServerCall& call, const std::string& genericItem, const std::string& characterId) {
  // The first entry with this id decides. An override that lists the character goes before the
  // default item.
  for (const TGenericItem& item : Models(call).GenericItemListResponse->GenericItemList) {
    if (item.Id != genericItem) continue;
    for (const auto& own : item.GenericItemOverrideList) {
      const std::vector<std::string>& characters = own.ApplicableToReferences;
      if (std::ranges::count(characters, characterId) > 0) return own.OverrideItemReference;
    }
    return item.DefaultItemReference;
  }
  // Reached when no generic item has this id. No return follows, so Refuse has to leave the method
  // by itself.
  ServerCall::Refuse(ERROR_RECIPE_ITEM_NOT_FOUND, genericItem);
}

// Evolves a character. The first evolution unlocks the feature of advanced tune-ups.
static void Evolve(const TUpgradeCharacterEvolutionRecipeRequest& request, TProcessRecipeResponse& response,
                   ServerCall& call) {
  const auto& recipe =
      RecipeFor(Models(call).UpgradeCharacterEvolutionRecipeListResponse->UpgradeCharacterEvolutionRecipeList,
                request.RecipeId, request.CharacterId);
  TPlayerCharacter& character = Character(call, request.CharacterId);
  const SortedMap<int32_t, std::vector<TGenericIngredient>>& prices = recipe.EvolutionIngredientMap;
  // Prices are filed under the evolution to be reached: a character at 1 looks up 2. Without such
  // an entry there is no further step, and the request is refused.
  const auto price = prices.find(character.Evolution + 1);
  if (price == prices.end()) ServerCall::Refuse(ERROR_RECIPE_NOT_APPLICABLE, request.CharacterId);
  std::vector<TRecipeIngredient> parts;
  for (const auto& part : price->second) {
    TRecipeIngredient& item = parts.emplace_back();
    // Recipes name generic items, so each one is replaced by the item for this character before
    // Pay sees the list.
    item.ItemId = ItemFor(call, part.GenericItemReference, request.CharacterId);
    item.Amount = part.GenericItemAmount;
  }
  Pay(call, parts);
  character.Evolution = character.Evolution + 1;
  ReportChange(call, character);
  // Tested after the increase, so it holds just for the step from 1 to 2. It has to match
  // MinEvolution in GetConfig.
  if (character.Evolution == 2) response.ItemDrops.emplace_back().ItemId = AdvancedTuneUps;
}
static const Endpoint _evolve("/recipe/processUpgradeCharacterEvolutionRecipe", &Evolve);

// ---- Atoms

static void GetConfig(TGetAdvancedTuneUpsConfigResponse& response, ServerCall& call) {
  response.MinEvolution = int16_t(2);
  response.AtomMaterials = {"atom_north", "atom_south"};
  for (const TCharacterPiece& piece : Models(call).CharacterPieceListResponse->CharacterPieceList) {
    response.AtomMultipliersPerCharacterPiece[piece.Id] = _atomsPerPiece;
  }
}
static const Endpoint _config("/advancedTuneUps/getConfig", &GetConfig);

// One call converts the pieces of all finished characters. It goes through the catalogue instead
// of the inventory, because the region is stored there.
static void CollectAtoms(ServerCall& call) {
  bool isCollected = false;
  for (const TCharacter& character : Models(call).CharacterListResponse->CharacterList) {
    const std::string piece = "piece_" + character.Id;
    const int32_t pieces = AmountOf(call, piece);
    const auto& owned = call.Player().Of<Inventory>().Items.PlayerCharacterListResponse->PlayerCharacterList;
    // Pieces of a character that the player doesn't own stay untouched, as no owned entry matches
    // its id.
    const bool isDone = std::ranges::any_of(
        owned, [&](const auto& one) { return one.ItemId == character.Id && one.Quality >= _lastQuality; });
    if (!isDone || pieces == 0) continue;
    Take(call, piece, pieces);
    const std::vector<std::string>& regions = character.RelatedRegionList;
    // The first region decides the kind of atom, so a finished character needs at least one. With
    // "region_north" and 15 pieces, the prefix is cut off and the player gets 30 of "atom_north".
    Give(call, "atom_" + regions.at(0).substr(std::string("region_").size()), pieces * _atomsPerPiece);
    isCollected = true;
  }
  if (!isCollected) ServerCall::Refuse(TECustomErrorType::ERROR_ADVANCED_TUNE_UPS_NOT_ENOUGH_CHARACTER_PIECES);
}
static const Endpoint _collect("/advancedTuneUps/collectAtoms", &CollectAtoms);

}  // namespace Quib::Samples
