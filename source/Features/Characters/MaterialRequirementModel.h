#pragma once

#include <vector>

#include "source/Features/Characters/MaterialDataInfo.h"

namespace Quib {

class CharacterDataInfo;
class ResourceSearchFacade;
class StoreLinkFacade;
class TuneUpsFacade;

// A material that a character's evolution takes, and the way to more of it.
class MaterialRequirementModel : public MaterialDataInfo {
 public:
  using Models = std::vector<std::shared_ptr<MaterialRequirementModel>>;

  // The item of the recipe stands for another one, which depends on the character. Any other item: it is unknown.
  MaterialRequirementModel(const CharacterDataInfo& character, const std::string& gameItemId, int32_t requiredAmount,
                           Engine::Ref<ResourceSearchFacade> resourceSearchFacade,
                           Engine::Ref<InventoryFacade> inventoryFacade, Engine::Ref<TuneUpsFacade> tuneUpsFacade,
                           Engine::Ref<StoreLinkFacade> storeLinkFacade, const GameItemFacade& gameItemFacade);

  const std::string& Id() const { return MaterialId; }
  std::string AmountLabel() const;  // what the player has of it, too, unless other screens tell that
  void FindMaterial() const;
  static void FindMaterials(const Models& requirements, ResourceSearchFacade& resourceSearchFacade);

 private:
  bool IsGold() const;
  bool IsAdvancedTuneUpMaterial() const;

  Engine::Ref<ResourceSearchFacade> _resourceSearchFacade;
  Engine::Ref<InventoryFacade> _inventoryFacade;
  Engine::Ref<TuneUpsFacade> _tuneUpsFacade;
  Engine::Ref<StoreLinkFacade> _storeLinkFacade;
};

}  // namespace Quib
