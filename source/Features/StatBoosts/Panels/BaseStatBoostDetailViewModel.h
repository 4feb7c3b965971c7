#pragma once

#include "engine/core/Routine.h"
#include "source/Features/StatBoosts/Table/StatBoostPart.h"

namespace Quib {

// A panel beside the table, about the item that the player has tapped there. After a tap on another item it moves out
// and comes back with that one.
class BaseStatBoostDetailViewModel : public StatBoostPart {
 public:
  void ResetData(const Engine::Any& data) override;
  void OnHide() override;
  void ReturnToStatBoostMainMenu();

 private:
  Engine::Routine ChangeItem();

  std::string _showTrigger = "right_in", _hideTrigger = "right_out";
  StatBoostItem _nextItem;
  Engine::RoutineHandle _change;
  DESCRIBED(BaseStatBoostDetailViewModel)
};

}  // namespace Quib
