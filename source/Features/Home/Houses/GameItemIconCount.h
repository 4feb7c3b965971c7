#pragma once

#include "source/Common/ViewModels/ViewModelOf.h"
#include "source/Game/Catalogue/Models/GIModel.h"

namespace Quib {

struct InventoryItemsMessage;

// A row below a house's sign: the player's amount of an item that the battles of this house cost.
class GameItemIconCount : public ViewModelOf<GIBaseItem> {
 public:
  using Items = std::vector<std::shared_ptr<GIBaseItem>>;

  PropertyBinding<std::shared_ptr<GIBaseItem>> ItemIcon;
  PropertyBinding<std::string> ItemCountText;  // for energies also the maximum to which they refill

  void Initialize() override;
  void OnShow() override;
  void OnHide() override;

  // The items that the catalogue has for these ids, without duplicates, and at most `maximum`.
  static Items FindDistinct(const std::vector<std::string>& itemIds, size_t maximum);

 private:
  void UpdateItemAmount();
  void HandleInventory(const InventoryItemsMessage& message);
  DESCRIBED(GameItemIconCount)
};

}  // namespace Quib
