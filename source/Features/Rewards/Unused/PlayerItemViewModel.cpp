#include "source/Features/Rewards/Unused/PlayerItemViewModel.h"

#include "source/Game/Catalogue/GameItemFacade.h"
#include "source/Game/Catalogue/Models/GICharacter.h"
#include "source/Game/Inventory/InventoryFacade.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

DESCRIBE(PlayerItemViewModel, GIModelIconViewModel);

// ---- An item of the player's

void PlayerItemViewModel::SetData(const Engine::Any& data) {
  const auto item = data.TryShare<PlayerItem>();
  if (!item) return;
  _playerItem = item;
  GIModelIconViewModel::SetData(The<GameItemFacade>()->GetModelById(item->ItemId));
}
void PlayerItemViewModel::OnShow() {
  GIModelIconViewModel::OnShow();
  if (_playerItem && _playerItem->Quantity > 1) Text = std::to_string(_playerItem->Quantity);
}

}  // namespace Quib
