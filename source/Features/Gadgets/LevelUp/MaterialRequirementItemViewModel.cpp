#include "source/Features/Gadgets/LevelUp/MaterialRequirementItemViewModel.h"

#include "framework/UI/UIManager.h"
#include "source/Common/Util/StringUtils.h"
#include "source/Features/Characters/MaterialDataInfo.h"
#include "source/Features/ResourceSearch/ResourceSearchFacade.h"
#include "source/Features/Rewards/InfoRewardPopupData.h"
#include "source/Features/Rewards/RewardsStates.h"
#include "source/Features/Store/StoreLinkFacade.h"
#include "source/Game/Catalogue/GameItemFacade.h"
#include "source/Game/Inventory/EStoreElement.h"
#include "source/Game/Inventory/InventoryFacade.h"
#include "source/Game/Screens/UILayerConstants.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

using Morvent::UIManager;

DESCRIBE(MaterialRequirementItemViewModel, ViewModel, MaterialIcon, MaterialAmount, MaterialAvailable, MaterialClick);
DESCRIBE(GadgetLevelUpMaterialRequirementViewModel, ViewModel, MaterialIcon, MaterialAmount, HasRequiredAmount,
         ResourceItemClick, _showPlayerResources);

static std::string Short(int32_t amount) { return StringUtils::ToUnitPresentation(std::to_string(amount)); }
static std::string Amounts(int32_t owned, int32_t required) { return Short(owned) + "/" + Short(required); }

// ---- MaterialRequirementItemViewModel

void MaterialRequirementItemViewModel::SetData(const Engine::Any& data) {
  ViewModel::SetData(data);
  _data = data.TryShare<MaterialDataInfo>();
  if (!_data) return ClearBindings();
  const auto& money = The<InventoryFacade>()->Currency;
  const bool isMoney =
      (_data->MaterialId == money.GoldId && _data->RequiredQuantity > 0) || _data->MaterialId == money.GemId;
  MaterialIcon = _data->GameItem;
  MaterialAmount = isMoney ? Short(_data->RequiredQuantity) : Amounts(_data->UserQuantity(), _data->RequiredQuantity);
  MaterialAvailable = _data->HasEnough();
}

void MaterialRequirementItemViewModel::MaterialClick() {
  if (!_data || !_data->GameItem) return;
  if (_data->HasEnough()) {
    UIManager::Instance().ChangeState(RewardsStates::INFO_REWARDS_POPUP, _data->GameItem);
  } else if (_data->MaterialId == The<InventoryFacade>()->Currency.GoldId) {
    The<StoreLinkFacade>()->LinkToStore(EStoreElement::Gold, 0);
  } else {
    The<ResourceSearchFacade>()->FindResources(_data->MaterialId, _data->RequiredQuantity);
  }
}

// ---- GadgetLevelUpMaterialRequirementViewModel

void GadgetLevelUpMaterialRequirementViewModel::SetData(const Engine::Any& data) {
  ViewModel::SetData(data);
  const auto* material = data.As<GIQuantifiedGameItemReference>();
  _materialInfo = material ? *material : GIQuantifiedGameItemReference();
  if (!material) return ClearBindings();
  const int32_t owned = The<InventoryFacade>()->GetItemQuantity(material->ItemId);
  MaterialIcon = The<GameItemFacade>()->GetGameItemById(material->ItemId);
  MaterialAmount = _showPlayerResources ? Amounts(owned, material->Amount) : Short(material->Amount);
  HasRequiredAmount = owned >= material->Amount;
}

void GadgetLevelUpMaterialRequirementViewModel::ResourceItemClick() {
  if (!MaterialIcon.Value()) return;
  if (!HasRequiredAmount) return The<ResourceSearchFacade>()->FindResources(std::vector{_materialInfo});
  InfoRewardPopupData explained{.GameItem = MaterialIcon.Value()};
  explained.LayerToCloseOverride = UILayerConstants::INFO_REWARDS_SUMMARY_LAYER;
  UIManager::Instance().ChangeState(RewardsStates::INFO_REWARDS_SUMMARY, explained);
}

}  // namespace Quib
