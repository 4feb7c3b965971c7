#include "source/Features/Characters/MaterialRequirementModel.h"

#include <algorithm>

#include "protocol/tune_ups.h"
#include "source/Common/Util/StringUtils.h"
#include "source/Features/Characters/CharacterDataInfo.h"
#include "source/Features/StatBoosts/TuneUpsFacade.h"
#include "source/Features/Store/StoreLinkFacade.h"
#include "source/Game/Catalogue/GameItemFacade.h"
#include "source/Game/Catalogue/Models/GICharacter.h"
#include "source/Game/Catalogue/Models/GIGenericItem.h"
#include "source/Game/Catalogue/Models/GIQuantifiedGameItemReference.h"
#include "source/Game/Inventory/EStoreElement.h"
#include "source/Game/Inventory/InventoryFacade.h"
#include "source/Game/Inventory/MissingItems.h"

namespace Quib {

static std::shared_ptr<GIBaseItem> MaterialFor(const CharacterDataInfo& character, const std::string& gameItemId,
                                               const GameItemFacade& catalogue) {
  const auto generic = catalogue.GetGameItemById<GIGenericItem>(gameItemId);
  return generic ? catalogue.GetGameItemById(generic->GetOverrideForItem(character.GameItem->Id())) : nullptr;
}

MaterialRequirementModel::MaterialRequirementModel(const CharacterDataInfo& character, const std::string& gameItemId,
                                                   int32_t requiredAmount, Engine::Ref<InventoryFacade> inventoryFacade,
                                                   Engine::Ref<TuneUpsFacade> tuneUpsFacade,
                                                   Engine::Ref<StoreLinkFacade> storeLinkFacade,
                                                   const GameItemFacade& gameItemFacade)
    : MaterialDataInfo(MaterialFor(character, gameItemId, gameItemFacade), requiredAmount, inventoryFacade),
      _inventoryFacade(std::move(inventoryFacade)),
      _tuneUpsFacade(std::move(tuneUpsFacade)),
      _storeLinkFacade(std::move(storeLinkFacade)) {}

bool MaterialRequirementModel::IsGold() const { return GameItem && Id() == _inventoryFacade->Currency.GoldId; }

bool MaterialRequirementModel::IsAdvancedTuneUpMaterial() const {
  const auto& config = _tuneUpsFacade->AdvancedTuneUpsConfig();
  if (!config.IsReady) return false;
  const auto names = [this](const std::vector<std::string>& materials) {
    return std::ranges::find(materials, Id()) != materials.end();
  };
  return names(config.Config->OtherMaterials) || names(config.Config->AtomMaterials);
}

std::string MaterialRequirementModel::AmountLabel() const {
  if (IsGold() || IsAdvancedTuneUpMaterial()) return std::to_string(RequiredQuantity);
  return StringUtils::TryFormat("{0}/{1}", UserQuantity(), RequiredQuantity);
}

void MaterialRequirementModel::FindMaterial() const {
  if (IsGold()) return _storeLinkFacade->LinkToStore(EStoreElement::Gold, 0);
  if (GameItem) MissingItems::Find(Id(), RequiredQuantity);
}

void MaterialRequirementModel::FindMaterials(const Models& requirements) {
  std::vector<GIQuantifiedGameItemReference> materials;
  for (const auto& requirement : requirements) {
    if (requirement->GameItem) materials.emplace_back(requirement->Id(), requirement->RequiredQuantity);
  }
  MissingItems::Find(materials);
}

}  // namespace Quib
