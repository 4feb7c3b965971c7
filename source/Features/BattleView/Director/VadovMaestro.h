#pragma once

#include <deque>

#include "engine/core/Routine.h"
#include "source/Features/BattleView/Director/TurnOrderManager.h"

namespace Quib {

enum class EAutoPlayBehavior : int32_t;
struct IVadovView;

// The director of a battle. The rules play whole turns at once; he hands what has happened to the view, one event after
// the other, and the player's choices to the rules.
class VadovMaestro : public Engine::Object {
 public:
  const std::shared_ptr<Battle::BattleInstance> BattleInstance;

  VadovMaestro(std::shared_ptr<Battle::BattleInstance> battleInstance, IVadovView& vadovView);

  void StartBattle();  // once the view has built itself and the server knows of the battle
  void SurrenderBattle();
  EAutoPlayBehavior GetAutoPlayBehavior() const;
  bool IsVadovReady() const { return _isVadovReady; }  // the loading screen goes

 private:
  using FlowEvent = std::shared_ptr<const Battle::BaseVadovFlowEvent>;

  Engine::Routine Start();
  void HandleBattleEvent(Battle::BattleInstance& battle, const Battle::VadovFlowEventArgs& e);
  void HandleIdle();
  void ProcessEvents();
  void Show(const FlowEvent& flowEvent);
  void Ask(const FlowEvent& question);
  void HandleInput(Battle::VadovCharacter& target, const std::string& skillId);
  void HandleStateChange(const Battle::StateChangeVadovFlowEvent& change);

  TurnOrderManager _turnOrder;  // hears the rules before the director, who may show an event at once
  const Engine::Ref<IVadovView> _vadovView;
  std::deque<FlowEvent> _eventQueue;  // not seen yet, the oldest first
  FlowEvent _question;                // that the player has not answered
  bool _isProcessing = false;
  bool _needsReset = false;  // once the view is idle
  bool _isVadovReady = false;
  bool _isOver = false;  // only its end is left to be seen
};

}  // namespace Quib
