#pragma once

#include <deque>

#include "source/Features/BattleView/Director/TurnForecast.h"

namespace Quib {

// Foretells the next turns to the interface: from what has been seen, since the rules are some turns ahead of it.
class TurnOrderManager : public Engine::Object {
 public:
  explicit TurnOrderManager(std::shared_ptr<Battle::BattleInstance> battleInstance);
  void HandleEvent(const Battle::BaseVadovFlowEvent& flowEvent);  // each that the view has been handed

 private:
  struct Foretold {
    const Battle::BaseVadovFlowEvent* Event;  // with which it is shown
    TurnForecast Turns;
  };
  void HandleBattleEvent(Battle::BattleInstance& battle, const Battle::VadovFlowEventArgs& e);

  std::shared_ptr<Battle::BattleInstance> _battleInstance;
  TurnForecast _turns;               // as the rules stand
  std::deque<Foretold> _notSeenYet;  // the oldest first
  int32_t _turnCount = 1;            // of the turn that is seen
};

}  // namespace Quib
