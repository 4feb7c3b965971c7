#pragma once

#include <deque>

#include "engine/core/Routine.h"
#include "source/Features/BattleView/Director/TurnOrderManager.h"

namespace Quib {

namespace Battle {
struct StateChangeVadovFlowEvent;
}
struct IVadovView;

// The director of a battle. The rules play whole turns at once; the director passes their events to the view one by
// one, and the player's choices to the rules.
class VadovMaestro : public Engine::Object {
 public:
  const std::shared_ptr<Battle::BattleInstance> BattleInstance;

  VadovMaestro(std::shared_ptr<Battle::BattleInstance> battleInstance, IVadovView& vadovView);

  void StartBattle();  // waits until the view is idle and BattleFacade::ReadyForBattleStart is true
  void SurrenderBattle();
  bool IsVadovReady() const { return _isVadovReady; }  // the loading screen can go

 private:
  using FlowEvent = std::shared_ptr<const Battle::BaseVadovFlowEvent>;

  Engine::Routine Start();
  void HandleBattleEvent(Battle::BattleInstance& battle, const Battle::VadovFlowEventArgs& e);
  void MergeReactions();
  void HandleIdle();
  void ProcessEvents();
  void Show(const FlowEvent& flowEvent);
  void RequestInput(const FlowEvent& flowEvent);
  void HandleInput(Battle::VadovCharacter& target, const std::string& skillId);
  void HandleStateChange(const Battle::StateChangeVadovFlowEvent& change);

  // Constructed first, so that it gets the rules' events before the director, which may show an event at once.
  TurnOrderManager _turnOrder;
  const Engine::Ref<IVadovView> _vadovView;
  std::deque<FlowEvent> _eventQueue;  // not shown yet, the oldest first
  FlowEvent _inputRequest;            // the request for input that the player hasn't answered yet
  bool _isProcessing = false;
  bool _needsReset = false;  // as soon as the view is idle
  bool _isVadovReady = false;
  bool _isOver = false;  // only the end remains to be shown
};

}  // namespace Quib
