#pragma once

#include <vector>

#include "source/Features/Characters/MaterialDataInfo.h"

namespace Quib {

class CharacterDataInfo;
class StoreLinkFacade;
class TuneUpsFacade;

// A material for a character's evolution, with the way to get more of it.
class MaterialRequirementModel : public MaterialDataInfo {
 public:
  using Models = std::vector<std::shared_ptr<MaterialRequirementModel>>;

  // The recipe's item stands for another one, which depends on the character. For any other item the material is
  // unknown.
  MaterialRequirementModel(const CharacterDataInfo& character, const std::string& gameItemId, int32_t requiredAmount,
                           Engine::Ref<InventoryFacade> inventoryFacade, Engine::Ref<TuneUpsFacade> tuneUpsFacade,
                           Engine::Ref<StoreLinkFacade> storeLinkFacade, const GameItemFacade& gameItemFacade);

  const std::string& Id() const { return MaterialId; }
  std::string AmountLabel() const;  // includes what the player has, unless the top bar shows that
  void FindMaterial() const;
  static void FindMaterials(const Models& requirements);

 private:
  bool IsGold() const;
  bool IsAdvancedTuneUpMaterial() const;

  Engine::Ref<InventoryFacade> _inventoryFacade;
  Engine::Ref<TuneUpsFacade> _tuneUpsFacade;
  Engine::Ref<StoreLinkFacade> _storeLinkFacade;
};

}  // namespace Quib
