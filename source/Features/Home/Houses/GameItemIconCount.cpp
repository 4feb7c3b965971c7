#include "source/Features/Home/Houses/GameItemIconCount.h"

#include <algorithm>

#include "source/Common/Util/StringUtils.h"
#include "source/Common/ViewModels/ListenWhileShown.h"
#include "source/Game/Catalogue/GameItemFacade.h"
#include "source/Game/Catalogue/Models/GIGameEnergy.h"
#include "source/Game/Inventory/GameEnergyService.h"
#include "source/Game/Inventory/InventoryFacade.h"
#include "source/Game/Inventory/InventoryItemsMessage.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

DESCRIBE(GameItemIconCount, ViewModel, ItemIcon, ItemCountText);

void GameItemIconCount::Initialize() { ListenWhileShown<&GameItemIconCount::HandleInventory>(this); }

void GameItemIconCount::OnShow() {
  ViewModelOf::OnShow();
  ItemIcon = _data;
  if (!_data) return;
  UpdateItemAmount();
  The<GameEnergyService>()->AddListenerToEnergyUpdate(_data->Id(),
                                                      Engine::Bind<&GameItemIconCount::UpdateItemAmount>(this));
}
void GameItemIconCount::OnHide() {
  const auto energies = The<GameEnergyService>();
  if (_data && energies) {
    energies->RemoveListenerToEnergyUpdate(_data->Id(), Engine::Bind<&GameItemIconCount::UpdateItemAmount>(this));
  }
  ViewModelOf::OnHide();
}

void GameItemIconCount::UpdateItemAmount() {
  const int32_t amount = The<InventoryFacade>()->GetItemQuantity(_data->Id());
  const auto energy = std::dynamic_pointer_cast<GIGameEnergy>(_data);
  const int32_t cap = energy ? energy->RechargeCap() : 0;
  ItemCountText = StringUtils::TryFormat(cap < 1 ? "{0:N0}" : "{0}/{1}", amount, cap);
}
void GameItemIconCount::HandleInventory(const InventoryItemsMessage& message) {
  const auto isShown = [&](const auto& item) { return item->ItemId == _data->Id(); };
  if (_data && std::ranges::any_of(message.Items, isShown)) UpdateItemAmount();
}

GameItemIconCount::Items GameItemIconCount::FindDistinct(const std::vector<std::string>& itemIds, size_t maximum) {
  Items found;
  for (const std::string& id : itemIds) {
    if (found.size() == maximum) break;
    const auto item = The<GameItemFacade>()->GetGameItemById<GIBaseItem>(id);
    if (item && std::ranges::find(found, item) == found.end()) found.push_back(item);
  }
  return found;
}

}  // namespace Quib
