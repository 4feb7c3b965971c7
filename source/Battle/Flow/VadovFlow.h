#pragma once

#include <memory>

#include "source/Battle/Flow/FlowEvents.h"
#include "source/Battle/Model/VadovModel.h"

namespace Quib::Battle {

class SkillUse;
class VadovAIBehaviorController;

// The battle as a chain of states. Each call plays one state and names the next; whoever holds the flow goes on with
// it when the events before it have been heard, which is how a battle waits for its player.
class VadovFlow {
 public:
  explicit VadovFlow(VadovModel& vadovModel);
  ~VadovFlow();

  // Appends what happened, the change of state last. Nothing for None and Loading.
  void ChangeState(EVadovFlowState state, FlowEventList& events);

 private:
  EVadovFlowState HandleBeforeBattleStart(FlowEventList& events);
  EVadovFlowState HandleBattleStart(FlowEventList& events);
  EVadovFlowState HandleLateBattleStart(FlowEventList& events);
  EVadovFlowState HandleTick(FlowEventList& events);
  EVadovFlowState HandleTurnStart(FlowEventList& events);
  EVadovFlowState HandleWaitForInput(FlowEventList& events);
  EVadovFlowState HandleVadov(FlowEventList& events);
  EVadovFlowState HandleTurnEnd(FlowEventList& events);
  EVadovFlowState HandleBeforeBattleEnd(FlowEventList& events);
  EVadovFlowState HandleBattleEnd(FlowEventList& events);

  VadovModel& _vadovModel;
  std::unique_ptr<VadovAIBehaviorController> _aiController;
  std::unique_ptr<SkillUse> _skillUse;
  CustomFloat _maxSpeedBarFillTime, _speedMultiplier;
};

}  // namespace Quib::Battle
