#include "source/Battle/Flow/VadovFlow.h"

#include "engine/core/Error.h"
#include "source/Battle/Behaviors/VadovAIBehaviorController.h"
#include "source/Battle/Flow/SkillUse.h"

namespace Quib::Battle {

VadovFlow::VadovFlow(VadovModel& vadovModel)
    : _vadovModel(vadovModel),
      _aiController(std::make_unique<VadovAIBehaviorController>(vadovModel)),
      _skillUse(std::make_unique<SkillUse>(vadovModel)),
      _maxSpeedBarFillTime(vadovModel.GlobalDataProvider()[EGlobalVadovVariable::MaxSpeedBarFillTime]),
      _speedMultiplier(vadovModel.GlobalDataProvider()[EGlobalVadovVariable::SpeedMultiplier]) {}

VadovFlow::~VadovFlow() = default;

void VadovFlow::ChangeState(EVadovFlowState state, FlowEventList& events) {
  Engine::NotBuilt("VadovFlow::ChangeState");
}
EVadovFlowState VadovFlow::HandleBeforeBattleStart(FlowEventList& events) {
  Engine::NotBuilt("VadovFlow::HandleBeforeBattleStart");
}
EVadovFlowState VadovFlow::HandleBattleStart(FlowEventList& events) {
  Engine::NotBuilt("VadovFlow::HandleBattleStart");
}
EVadovFlowState VadovFlow::HandleLateBattleStart(FlowEventList& events) {
  Engine::NotBuilt("VadovFlow::HandleLateBattleStart");
}
EVadovFlowState VadovFlow::HandleTick(FlowEventList& events) { Engine::NotBuilt("VadovFlow::HandleTick"); }
EVadovFlowState VadovFlow::HandleTurnStart(FlowEventList& events) { Engine::NotBuilt("VadovFlow::HandleTurnStart"); }
EVadovFlowState VadovFlow::HandleWaitForInput(FlowEventList& events) {
  Engine::NotBuilt("VadovFlow::HandleWaitForInput");
}
EVadovFlowState VadovFlow::HandleVadov(FlowEventList& events) { Engine::NotBuilt("VadovFlow::HandleVadov"); }
EVadovFlowState VadovFlow::HandleTurnEnd(FlowEventList& events) { Engine::NotBuilt("VadovFlow::HandleTurnEnd"); }
EVadovFlowState VadovFlow::HandleBeforeBattleEnd(FlowEventList& events) {
  Engine::NotBuilt("VadovFlow::HandleBeforeBattleEnd");
}
EVadovFlowState VadovFlow::HandleBattleEnd(FlowEventList& events) { Engine::NotBuilt("VadovFlow::HandleBattleEnd"); }

}  // namespace Quib::Battle
