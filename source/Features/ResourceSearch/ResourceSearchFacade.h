#pragma once

#include <map>
#include <optional>

#include "source/Features/ResourceSearch/ResourceSearchContexts.h"
#include "source/Features/ResourceSearch/ResourceSearchLocal.h"
#include "source/Game/Inventory/RecipeChecker.h"

namespace Quib {

class CharacterDataInfo;
class GameItemFacade;
class GICharacter;
class InventoryFacade;
struct GIQuantifiedGameItemReference;
enum class EStoreElement : int32_t;

// Shows the player where to get items that are missing.
class ResourceSearchFacade : public Engine::Object {
 public:
  ResourceSearchFacade(Engine::Ref<InventoryFacade> inventoryFacade, Engine::Ref<GameItemFacade> gameItemFacade);

  // ---- Looking for items. Those of which the player has enough are left out

  void FindResources(const FindResourcesContext& context);  // even if the player has enough
  void FindResources(const std::string& itemId, int32_t amount);
  void FindResources(const CharacterDataInfo& character);  // the pieces that the character still needs
  void FindResources(const std::vector<GIQuantifiedGameItemReference>& items);
  bool FindResources(EStoreElement storeElement, int32_t neededAmount);  // false: the element isn't an item
  void FindResourcesForGadgetSet(const std::string& gadgetSetId);
  void SearchItems(const std::vector<SearchingItem>& items);

  // ---- Places

  // Adds the places that are known at once; `found` gets the others. Returns null if `found` is empty.
  std::shared_ptr<IResourceSearchHandler> GetSources(const std::string& itemId, std::vector<ItemSource>& sources,
                                                     IResourceSearchHandler::Finished found);

  // ---- What the player is looking for

  std::optional<FindResourcesContext> GetLastFindResourcesContext() const { return _lastSearchContext; }
  // The place in the item's list to which the player comes back. A new search for the item resets it.
  int32_t GetLastFocusedItemIndex(const std::string& itemId) const;
  void SetLastFocusedItemIndex(const std::string& itemId, int32_t place) { _lastPlaces[itemId] = place; }
  bool IsInFindResourcesOrEndBattleState() const;
  bool IsLookingForItemId(const std::string& itemId) const;
  bool IsLookingForCharacter(const GICharacter& character) const;

 private:
  bool IsScrapMaterial(const std::string& itemId) const;
  void OpenOne(const FindResourcesContext& context);
  void HandleState(const std::string& previous, const std::string& next, int32_t layer, const Engine::Any& context);

  Engine::Ref<InventoryFacade> _inventoryFacade;
  Engine::Ref<GameItemFacade> _gameItemFacade;
  ResourceSearchLocal _resourceSearch;
  std::optional<FindResourcesContext> _lastSearchContext;
  std::map<std::string, int32_t> _lastPlaces;  // by item
};

}  // namespace Quib
