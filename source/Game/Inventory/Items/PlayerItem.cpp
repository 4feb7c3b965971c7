#include "source/Game/Inventory/Items/PlayerItem.h"

#include "framework/Locator/ServiceFactory.h"
#include "source/Common/Util/StringUtils.h"
#include "source/Game/Catalogue/GameItemFacade.h"
#include "source/Game/Catalogue/Models/GIModel.h"

namespace Quib {

const std::shared_ptr<GIModel>& PlayerModel::GameModel() const {
  if (!_gameModel) {
    _gameModel =
        Glidan::ServiceFactory::Instance().Resolve<GameItemFacade>()->GetModelById(ItemId, GameItemType::Unknown);
  }
  return _gameModel;
}

std::string PlayerModel::ToString() const {
  return StringUtils::TryFormat("[PlayerModel: ItemId={0}, PlayerItemId={1}, Type={2}]", ItemId, PlayerItemId, Type);
}

void PlayerItem::Copy(const PlayerModel& newItem) {
  if (auto* item = dynamic_cast<const PlayerItem*>(&newItem)) *this = *item;
}

std::string PlayerItem::ToString() const {
  return StringUtils::TryFormat("[PlayerItem: Quantity={0}, ClientData={1}, Base={2}]", Quantity, ClientData,
                                PlayerModel::ToString());
}

float PlayerItem::GetItemQuantityPercent(const GIBaseCappedItem& cappedItem) const {
  return cappedItem.QuantityCap() < 1 ? 0 : float(Quantity) / float(cappedItem.QuantityCap());
}

bool PlayerItem::IsItemMaxedOut(const GIBaseCappedItem& cappedItem) const {
  return cappedItem.QuantityCap() >= 1 && Quantity >= cappedItem.QuantityCap();
}

}  // namespace Quib
