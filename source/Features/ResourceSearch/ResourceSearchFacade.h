#pragma once

#include <map>
#include <optional>

#include "source/Features/ResourceSearch/RecipeChecker.h"
#include "source/Features/ResourceSearch/ResourceSearchContexts.h"
#include "source/Features/ResourceSearch/ResourceSearchLocal.h"

namespace Quib {

class CharacterDataInfo;
class GameItemFacade;
class GICharacter;
class InventoryFacade;
struct GIQuantifiedGameItemReference;
enum class EStoreElement : int32_t;

// Shows the player where he can get what he lacks.
class ResourceSearchFacade : public Engine::Object {
 public:
  using Characters = std::vector<std::shared_ptr<CharacterDataInfo>>;

  ResourceSearchFacade(Engine::Ref<InventoryFacade> inventoryFacade, Engine::Ref<GameItemFacade> gameItemFacade);

  // ---- What he has enough of isn't looked for

  void FindResources(const FindResourcesContext& context);  // whatever he has
  void FindResources(const std::string& itemId, int32_t amount);
  void FindResources(const CharacterDataInfo& character);  // the pieces that he needs
  void FindResources(const std::vector<GIQuantifiedGameItemReference>& items);
  bool FindResources(EStoreElement storeElement, int32_t neededAmount);  // false: the element is no item
  void FindResourcesForGadgetSet(const std::string& gadgetSetId);
  void SearchItems(const std::vector<SearchingItem>& items);

  // ---- Where it can be got

  // Adds those that are known; the others come with the callback. Null: nobody looks for any.
  std::shared_ptr<IResourceSearchHandler> GetSources(const std::string& itemId, std::vector<ItemSource>& sources,
                                                     IResourceSearchHandler::Finished found);
  // Who needs it for his next evolution, the strongest first.
  void FindRelatedCharacters(const GIModel& item, Characters& characters) const;

  // ---- What he looks for

  std::optional<FindResourcesContext> GetLastFindResourcesContext() const { return _lastSearchContext; }
  // The place of the list to which he comes back: each item's, until it is looked for anew.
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
