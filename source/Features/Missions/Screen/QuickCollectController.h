#pragma once

#include <memory>
#include <string>

#include "source/Common/Util/SharedGuard.h"
#include "source/Game/Catalogue/Models/GIQuantifiedGameItemReference.h"

namespace Quib {

class GIModel;
class IdleMission;

// What a quick claim costs, and whether the player can pay it. As long as this object lives, the bar on top shows how
// much the player has.
struct QuickCollectController {
  explicit QuickCollectController(const IdleMission& mission);

  bool HasQuickCollectCostCurve = false;  // false: the mission has no quick claims
  GIQuantifiedGameItemReference CurrentCostItem;
  std::shared_ptr<GIModel> QuickCollectCostItem;  // null: the catalogue doesn't know it
  bool QuickCollectIsFree = false, CanPurchase = false;
  std::string PriceText(const std::string& text) const;  // red if the player can't pay
  std::string QuickCollectCost() const;

 private:
  SharedGuard _topBar;
};

}  // namespace Quib
