#pragma once

#include <memory>

#include "source/Battle/Flow/FlowEvents.h"
#include "source/Battle/Model/VadovModel.h"

namespace Quib::Battle {

class SkillUse;
class VadovAIBehaviorController;
class VadovContext;

// Runs a battle as a chain of states. Each call runs one state and names the next one. The caller goes on with that
// only after the listeners have got all events so far; this is how a battle waits for its player.
class VadovFlow {
 public:
  explicit VadovFlow(VadovModel& vadovModel);
  ~VadovFlow();

  // Appends the events of the state; the last one names the next state. Does nothing for None and Loading.
  void ChangeState(EVadovFlowState state, FlowEventList& events);

 private:
  EVadovFlowState HandleState(EVadovFlowState flowState, VadovContext& state);
  EVadovFlowState HandleBeforeBattleStart(VadovContext& state);
  EVadovFlowState HandleBattleStart(VadovContext& state);
  EVadovFlowState HandleLateBattleStart(VadovContext& state);
  EVadovFlowState HandleTick(VadovContext& state);
  EVadovFlowState HandleTurnStart(VadovContext& state);
  EVadovFlowState HandleWaitForInput(VadovContext& state);
  EVadovFlowState HandleVadov(VadovContext& state);
  EVadovFlowState HandleTurnEnd(VadovContext& state);
  EVadovFlowState HandleBeforeBattleEnd(VadovContext& state);
  EVadovFlowState HandleBattleEnd(VadovContext& state);

  void RunMoment(EActivationMoment moment, VadovContext& state);
  void HandleScores(EVadovFlowState flowState, VadovContext& context);
  void ReportOutcomes(EVadovFlowState flowState, VadovContext& turn, VadovContext& state);
  void RunPassives(EActivationMoment moment, const VadovContext& turn, VadovContext& state);
  void ReportActiveEffects(EActiveEffectEvent tickEvent, VadovContext& state);
  void DecideForComputer(VadovContext& state, const CharacterList& validTargets);
  bool IsControlledByBehaviour(const VadovCharacter& character) const;
  void ProcessBehaviour(VadovCharacter& character);

  VadovModel& _vadovModel;
  std::unique_ptr<VadovAIBehaviorController> _aiController;
  std::unique_ptr<SkillUse> _skillUse;
  CustomFloat _maxSpeedBarFillTime, _randomTargetChance;
};

}  // namespace Quib::Battle
