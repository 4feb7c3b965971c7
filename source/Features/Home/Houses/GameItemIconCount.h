#pragma once

#include "source/Common/ViewModels/ViewModelOf.h"
#include "source/Game/Catalogue/Models/GIModel.h"

namespace Quib {

struct InventoryItemsMessage;

// How much the player has of an item that a house's battles take: a row below the sign.
class GameItemIconCount : public ViewModelOf<GIBaseItem> {
 public:
  using Items = std::vector<std::shared_ptr<GIBaseItem>>;

  PropertyBinding<std::shared_ptr<GIBaseItem>> ItemIcon;
  PropertyBinding<std::string> ItemCountText;  // energies with what they refill up to

  void Initialize() override;
  void OnShow() override;
  void OnHide() override;

  // What the catalogue knows of these, each once and at most so many.
  static Items FindDistinct(const std::vector<std::string>& itemIds, size_t most);

 private:
  void UpdateItemAmount();
  void HandleInventory(const InventoryItemsMessage& message);
  DESCRIBED(GameItemIconCount)
};

}  // namespace Quib
