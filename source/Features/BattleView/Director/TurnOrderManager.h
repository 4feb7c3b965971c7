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

// Sends forecasts of the next turns to the interface. The rules are some turns ahead of the view, so each forecast is
// held back until the view shows the event with which it was made.
class TurnOrderManager : public Engine::Object {
 public:
  explicit TurnOrderManager(std::shared_ptr<Battle::BattleInstance> battleInstance);
  void HandleEvent(const Battle::BaseVadovFlowEvent& flowEvent);  // call it with each event that the view receives

 private:
  struct Predicted {
    const Battle::BaseVadovFlowEvent* Event;  // the forecast is shown together with it
    TurnForecast Turns;
  };
  void HandleBattleEvent(Battle::BattleInstance& battle, const Battle::VadovFlowEventArgs& e);

  std::shared_ptr<Battle::BattleInstance> _battleInstance;
  TurnForecast _turns;                // as the rules know it now
  std::deque<Predicted> _notSeenYet;  // the oldest first
  int32_t _turnCount = 1;             // of the turn that the view shows
};

}  // namespace Quib
