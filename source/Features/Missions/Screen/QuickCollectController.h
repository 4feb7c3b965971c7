#pragma once

#include <memory>
#include <string>

#include "source/Common/Util/Held.h"
#include "source/Game/Catalogue/Models/GIQuantifiedGameItemReference.h"

namespace Quib {

class GIModel;
class IdleMission;

// What it costs to collect at once, and whether the player has it. The bar on top shows how much he has, as long as this
// lives.
struct QuickCollectController {
  explicit QuickCollectController(const IdleMission& mission);

  bool HasQuickCollectCostCurve = false;  // the mission sells it at all
  GIQuantifiedGameItemReference CurrentCostItem;
  std::shared_ptr<GIModel> QuickCollectCostItem;  // null: the catalogue doesn't know it
  bool QuickCollectIsFree = false, CanPurchase = false;
  std::string PriceText(const std::string& text) const;  // red for who can't pay it
  std::string QuickCollectCost() const;

 private:
  Held _topBar;
};

}  // namespace Quib
