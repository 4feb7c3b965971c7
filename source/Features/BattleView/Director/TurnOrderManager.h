#pragma once

#include <deque>
#include <memory>

#include "engine/core/Object.h"
#include "source/Features/BattleView/Director/TurnForecast.h"

namespace Quib {

namespace Battle {
struct BaseVadovFlowEvent;
struct VadovFlowEventArgs;
}  // namespace Battle

// Foretells the next turns to the interface. The rules are some turns ahead of the view, so each forecast waits until
// the view shows the event with which it was made.
class TurnOrderManager : public Engine::Object {
 public:
  explicit TurnOrderManager(std::shared_ptr<Battle::BattleInstance> battleInstance);
  void HandleEvent(const Battle::BaseVadovFlowEvent& flowEvent);  // called with each event that the view has been given

 private:
  struct Foretold {
    const Battle::BaseVadovFlowEvent* Event;  // the forecast is shown with it
    TurnForecast Turns;
  };
  void HandleBattleEvent(Battle::BattleInstance& battle, const Battle::VadovFlowEventArgs& e);

  std::shared_ptr<Battle::BattleInstance> _battleInstance;
  TurnForecast _turns;               // as the rules know it now
  std::deque<Foretold> _notSeenYet;  // the oldest first
  int32_t _turnCount = 1;            // of the turn that is seen
};

}  // namespace Quib
