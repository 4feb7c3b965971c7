#pragma once

#include <optional>

#include "engine/core/Error.h"
#include "source/Features/ResourceSearch/IResourceSearchHandler.h"
#include "source/Features/ResourceSearch/ResourceSearchContexts.h"
#include "source/Features/ResourceSearch/SearchingItem.h"

namespace Quib {

class CharacterDataInfo;
class GICharacter;
struct GIQuantifiedGameItemReference;
enum class EStoreElement : int32_t;

// Shows the player where he can get what he lacks.
class ResourceSearchFacade : public Engine::Object {
 public:
  using Characters = std::vector<Engine::Ref<CharacterDataInfo>>;

  void FindResources(const FindResourcesContext& /*context*/) {
    Engine::NotBuilt("ResourceSearchFacade::FindResources");
  }
  void FindResources(const std::string& /*itemId*/, int32_t /*amount*/) {
    Engine::NotBuilt("ResourceSearchFacade::FindResources");
  }
  void FindResources(const CharacterDataInfo& /*character*/) {  // the pieces that he needs
    Engine::NotBuilt("ResourceSearchFacade::FindResources");
  }
  void FindResources(const std::vector<GIQuantifiedGameItemReference>& /*items*/) {  // those that are missing
    Engine::NotBuilt("ResourceSearchFacade::FindResources");
  }
  bool FindResources(EStoreElement /*storeElement*/, int32_t /*neededAmount*/) {  // false: it is no item
    Engine::NotBuilt("ResourceSearchFacade::FindResources");
  }
  void FindResourcesForGadgetSet(const std::string& /*gadgetSetId*/) {
    Engine::NotBuilt("ResourceSearchFacade::FindResourcesForGadgetSet");
  }
  void SearchItems(const std::vector<SearchingItem>& /*items*/) {
    Engine::NotBuilt("ResourceSearchFacade::SearchItems");
  }
  // Adds those that are known; the others come with the callback. Null: nobody looks for any.
  std::shared_ptr<IResourceSearchHandler> GetSources(const std::string& /*itemId*/,
                                                     std::vector<ItemSource>& /*sources*/,
                                                     IResourceSearchHandler::Finished /*found*/) {
    Engine::NotBuilt("ResourceSearchFacade::GetSources");
  }
  void FindRelatedCharacters(const GIModel& /*item*/, Characters& /*characters*/) const {  // the strongest first
    Engine::NotBuilt("ResourceSearchFacade::FindRelatedCharacters");
  }
  std::optional<FindResourcesContext> GetLastFindResourcesContext() const {
    Engine::NotBuilt("ResourceSearchFacade::GetLastFindResourcesContext");
  }
  bool IsInFindResourcesOrEndBattleState() const {
    Engine::NotBuilt("ResourceSearchFacade::IsInFindResourcesOrEndBattleState");
  }
  bool IsLookingForItemId(const std::string& /*itemId*/) const {
    Engine::NotBuilt("ResourceSearchFacade::IsLookingForItemId");
  }
  bool IsLookingForCharacter(const GICharacter& /*character*/) const {
    Engine::NotBuilt("ResourceSearchFacade::IsLookingForCharacter");
  }

 protected:
  ResourceSearchFacade() = default;
};

}  // namespace Quib
